#pragma once

#include "game/core/OrderSender.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/PlayerPart.h"

#include <set>
#include <string>

// Ids of the recommended players whom the player has invited since he got the recommendations
class AskedCommended : public PlayerPart {
public:
    static AskedCommended& instance() { return ofPlayer<AskedCommended>(); }
    std::set<int> FriCommendPlayerSids;
};

// One order about other players as friends:
//   make<SocialHandler>()->addToFriendList(name);
class SocialHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventAsked = 1185; // this event and the next three come by changeO, with the name of the player concerned
    static constexpr int eventParted = 1186;
    static constexpr int eventBlocked = 1187;
    static constexpr int eventUnblocked = 1188;
    static constexpr int eventFriends = 2176; // fired when the list of friends has changed, or the greetings and hearts
    static constexpr int eventCommended = 2725;
    static constexpr int eventNobodyCommended = 2726;

    void addToFriendList(const std::string& name);
    void removeFromFriendList(const std::string& name);
    void addToBlackList(const std::string& name);
    void removeFromBlackList(const std::string& name);
    void getFriendCommend();

    // The first two answer an invitation, the others friends' requests for help.
    void agreeFriendInvatetion(const FriendEvent& invitation) { answer(invitation, true); }
    void disAgreeFriendInvatetion(const FriendEvent& invitation) { answer(invitation, false); }
    void helpFriend(const engine::Ref<FriendEvent>& request);
    void replyAllRequest();

    // Friends send each other greetings ("intimacy"). Each one taken brings hearts, which pay for drawing prizes.
    void sendIntimacy(const FriendInfo& receiver);
    void sendAllIntimacy();
    void getIntimacy(const FriendInfo& sender);
    void getAllIntimacy();
    void drawAward();
    void tenofdrawAward();

    void giveGiftToPlayer(int propSid, int price, const std::string& name);

    void action(client::ActionEvent& event) override;

private:
    struct Answer;
    static const Answer answers[];

    void answer(const FriendEvent& invitation, bool agrees);
    void sendName(int command, int action, const std::string& name);
    void takeName(client::IoBuffer& reply);
    void tell(const char* key) const;
    void fireName(int code);
    void takeCommended(client::IoBuffer& reply);
    void tellSent() const;

    std::string m_name; // the player whom the order is about
    engine::Ref<FriendEvent> m_request; // the request for help that the player answers
};
