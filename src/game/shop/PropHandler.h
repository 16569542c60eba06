#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <string>

class UserPropHandle;

// Buys or uses one kind of prop:
//   make<PropHandler>(sid)->useProp(3);
class PropHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventResult = 1033; // an AwardList, or the prop that was bought
    static constexpr int eventBatchResult = 1034; // an AwardList of several uses
    static constexpr int eventGuide = 1125; // one was used, while the tutorial runs
    static constexpr int eventBought = 1172; // the prop
    static constexpr int eventUsed = 1331;
    static constexpr int eventJobsDone = 2067; // arrays of sids, and of the sites that worked on them

    explicit PropHandler(int sid)
        : m_sid(sid)
    {
    }
    void buyProp();
    void buyDisountProp();
    void buyAndUseProp();
    // Does what this prop is for: not every one is used up by an order.
    void useProp(int count);
    // The order itself
    void useSend(int count);
    // Where to send a real prize
    void sendPlayerInfo(const std::string& name, const std::string& phone, const std::string& address);

    // Why it would bring nothing, such as a foreman without a mine or with a full store. Empty where nothing speaks against its use.
    std::string getObjection() const;

    // What each shop says after a purchase
    static std::string boughtText(int sid, int count = 1);

    int getPropSid() const { return m_sid; }
    void action(client::ActionEvent& event) override;

private:
    engine::Ref<UserPropHandle> getUseHandle() const;
    void send(int command, int action);
    void bought(client::IoBuffer& reply);
    void used(client::IoBuffer& reply);
    std::string usedText() const;

    int m_sid;
    int m_count = 0; // of the use under way
};
