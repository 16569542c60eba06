#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <string>

class UserPropHandle;

// Buys or uses one kind of prop: make<PropHandler>(sid)->useProp(3);
class PropHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventResult = 1033; // changeO: the Prop that was bought or has moved the island; after other uses, an AwardList
    static constexpr int eventBatchResult = 1034; // changeO: an AwardList with what several uses have brought
    static constexpr int eventGuide = 1125; // fired when the player has used a prop during the tutorial
    static constexpr int eventBought = 1172; // changeO: the Prop that was bought
    static constexpr int eventUsed = 1331;
    // changeOO: an Array of the sids of finished jobs, and an Array of the sites that worked on them
    static constexpr int eventJobsDone = 2067;

    explicit PropHandler(int sid)
        : m_sid(sid)
    {
    }
    void buyProp();
    void buyDisountProp();
    void buyAndUseProp();
    // Does what the prop is for. Some props open a screen instead of being used up at once.
    void useProp(int count);
    // Sends the order that uses up the props.
    void useSend(int count);
    // Tells the server where to send a real prize.
    void sendPlayerInfo(const std::string& name, const std::string& phone, const std::string& address);

    // Why the prop would bring nothing now, such as a foreman without a mine or with a full store. Empty if it is
    // useful.
    std::string getObjection() const;

    // What every shop tells the player after a purchase.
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
    int m_count = 0;
};
