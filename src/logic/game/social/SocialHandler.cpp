/*
 * Sends the player's requests about friends, blocked players, intimacy and gifts, and carries out
 * the answers. A request notes its subject in m_name or m_request and goes out with an action
 * number; action() finds that number in the answers table and runs its function, which may change
 * the player's lists and tell the screens. Lists change only after a reply, so a failure leaves
 * them as they are. The next request can overwrite the noted subject, so a handler should have one
 * request open at a time.
 */
#include "game/social/SocialHandler.h"

#include "common/FriendLimits.h"
#include "common/Prices.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerAward.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Numbers for answers that have no event of their own. Names without a value count on, so
// PowerTaken is 74 and Disagreed 1074. They share the answers table with the event numbers and
// must differ from them, since the first match is taken.
enum Action {
    PrizeDrawn = 72,
    PowerSent,
    PowerTaken,
    Agreed,
    Helped,
    HelpedAll,
    TenPrizesDrawn = 88,
    GiftGiven,
    PowerSentToAll = 1072,
    AllPowerTaken,
    Disagreed
};

using Names = std::vector<Ref<FriendInfo>>;

// Compares the name exactly, which is why some answers take the server's spelling first.
void remove(Names& names, const std::string& name)
{
    std::erase_if(names, [&name](const Ref<FriendInfo>& one) { return one->getName() == name; });
}

// Friends and blocked players have the same limit, though each list is counted alone.
bool isFull(const Names& names) { return names.size() >= FriendLimits::mostFriends; }

// Called when a draw has succeeded, so a refused one costs nothing here.
void payPower(int amount) { Global::player->setIntimacy(Global::player->getIntimacy() - amount); }

void dropRequests(const std::function<bool(const Ref<FriendEvent>&)>& isDone)
{
    std::erase_if(Global::player->getFriendEventList(), isDone);
    fire(FriendEvent::eventChanged);
}

} // namespace

// The plain function pointer allows only lambdas without captures, so each gets the handler as an
// argument.
struct SocialHandler::Answer {
    int action;
    void (*take)(SocialHandler& handler, IoBuffer& reply);
};

const SocialHandler::Answer SocialHandler::answers[] = {
    { eventAsked,
        [](SocialHandler& handler, IoBuffer& reply) {
            // Comes first, since the steps below look for the name.
            handler.takeName(reply);
            remove(Global::player->getBlackList(), handler.m_name);
            // Notes recommended players who have been asked, by id, until takeCommended() gets a
            // new list.
            for (const Ref<FriendInfo>& one : Global::player->getFrdCommendList())
                if (one->getName() == handler.m_name)
                    AskedCommended::instance().FriCommendPlayerSids.insert(one->getPlayerId());
            handler.fireName(eventAsked);
            // If the other player had invited this one, both are friends now. The server tells later that his
            // invitation is gone.
            bool isMutual = std::ranges::any_of(Global::player->getFriendEventList(), [&handler](const Ref<FriendEvent>& event) {
                return event->getType() == FriendEvent::Invitation && event->getName() == handler.m_name;
            });
            handler.tell(isMutual ? "social_add_friend_success" : "social_invite_friend_success");
        } },
    { eventParted,
        [](SocialHandler& handler, IoBuffer&) {
            // The reply isn't read here: the name is the one that sendName() noted.
            remove(Global::player->getFriendList(), handler.m_name);
            handler.fireName(eventParted);
            handler.tell("social_remove_friend_success");
        } },
    { eventBlocked,
        [](SocialHandler& handler, IoBuffer& reply) {
            // Both numbers stand before the name, so they must be read before takeName().
            int headSid = reply.readInt();
            int frameSid = reply.readInt();
            handler.takeName(reply);
            Names& blocked = Global::player->getBlackList();
            // The blocked list is among them, so that blocking someone twice leaves one entry.
            for (Names* names : { &Global::player->getFriendList(), &Global::player->getFrdCommendList(), &blocked })
                remove(*names, handler.m_name);
            // No id is read from the reply, so the entry gets 0; blocked players must be looked up
            // by name.
            blocked.push_back(make<FriendInfo>(0, handler.m_name, headSid, frameSid, false, false));
            MessagePort::dropBlocked();
            handler.fireName(eventBlocked);
            handler.tell("social_add_black_success");
        } },
    { eventUnblocked,
        [](SocialHandler& handler, IoBuffer&) {
            remove(Global::player->getBlackList(), handler.m_name);
            make<MessageHandler>()->getLatestMessages(); // brings back what the unblocked player has said
            handler.fireName(eventUnblocked);
            handler.tell("social_remove_black_success");
        } },
    { eventCommended, [](SocialHandler& handler, IoBuffer& reply) { handler.takeCommended(reply); } },
    { Agreed, [](SocialHandler& handler, IoBuffer&) { handler.tell("social_add_friend_success"); } },
    { Disagreed, [](SocialHandler& handler, IoBuffer&) { handler.tell("social_disagree_friend_invite"); } },
    { Helped,
        [](SocialHandler& handler, IoBuffer&) {
            handler.tell("help_friend_succes");
            // Only the request that helpFriend() noted goes; others of the same friend stay.
            dropRequests([&handler](const Ref<FriendEvent>& request) { return request == handler.m_request; });
        } },
    { HelpedAll,
        [](SocialHandler& handler, IoBuffer&) {
            handler.tell("help_friend_succes");
            // Requests for help with a boss stay in the list.
            dropRequests([](const Ref<FriendEvent>& request) {
                return request->getType() == FriendEvent::HelpRequest && request->getHelpType() != FriendEvent::helpWithBoss;
            });
        } },
    { PowerSent, [](SocialHandler& handler, IoBuffer&) { handler.tellSent(); } },
    { PowerSentToAll, [](SocialHandler& handler, IoBuffer&) { handler.tell("Intimate_4"); } },
    { PowerTaken, [](SocialHandler& handler, IoBuffer&) { handler.tell("social_get_intimacy_success"); } },
    { AllPowerTaken, [](SocialHandler& handler, IoBuffer&) { handler.tell("Intimate_9"); } },
    { PrizeDrawn,
        [](SocialHandler&, IoBuffer& reply) {
            payPower(Prices::friendsPrize);
            AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
            fire(eventFriends);
        } },
    { TenPrizesDrawn,
        [](SocialHandler&, IoBuffer& reply) {
            // Ten prizes cost ten times the single price, without a discount.
            payPower(10 * Prices::friendsPrize);
            openScreen("OfficerShowAwardScene", make<OfficerAward>(AwardObj::bytesReadAwards(&reply)).get());
            fire(eventFriends);
        } },
    { GiftGiven, [](SocialHandler& handler, IoBuffer&) { handler.tell("give_success_tip"); } },
};

void SocialHandler::sendName(int command, int action, const std::string& name)
{
    // Noted for the answer, which may bring no name.
    m_name = name;
    // The :: reaches the function, which the parameter of the same name hides.
    order(ServerPort::player, ::command(command).text(name), action);
}

void SocialHandler::addToFriendList(const std::string& name)
{
    // A full list ends here with a dialog, and nothing is sent.
    if (isFull(Global::player->getFriendList()))
        return showDialog("friend_count_error_friends_list");
    sendName(PlayerRequest::InviteFriend, eventAsked, name);
}

void SocialHandler::removeFromFriendList(const std::string& name) { sendName(PlayerRequest::RemoveFriend, eventParted, name); }

void SocialHandler::addToBlackList(const std::string& name)
{
    if (isFull(Global::player->getBlackList()))
        return showDialog("friend_count_error_black_list");
    sendName(PlayerRequest::Block, eventBlocked, name);
}

void SocialHandler::removeFromBlackList(const std::string& name) { sendName(PlayerRequest::Unblock, eventUnblocked, name); }

// This only asks for data, so it isn't sent as an order.
void SocialHandler::getFriendCommend()
{
    access(ServerPort::player, command(PlayerRequest::GetRecommended).text(Global::player->getName()), eventCommended);
}

void SocialHandler::answer(const FriendEvent& invitation, bool agrees)
{
    m_name = invitation.getName();
    // The choice goes into the action number as well, so the right text can be shown without
    // reading the reply.
    order(ServerPort::player, command(PlayerRequest::AnswerFriend).number(invitation.getEventId()).text(m_name).byte(agrees),
        agrees ? Agreed : Disagreed);
}

void SocialHandler::helpFriend(const Ref<FriendEvent>& request)
{
    // The Ref keeps the request alive until the answer, even if a push removes it from the list
    // meanwhile.
    m_request = request;
    order(ServerPort::building,
        command(BuildingRequest::HelpFriend).byte(request->getBuildIndex()).byte(request->getHelpType()).number(request->getPlayerId()),
        Helped);
}

void SocialHandler::replyAllRequest()
{
    if (Global::player->getFriendList().empty())
        return tell("you_have_no_friend");
    constexpr int allBuildings = 0;
    order(ServerPort::building, command(BuildingRequest::HelpAllFriends).byte(allBuildings), HelpedAll);
}

void SocialHandler::sendIntimacy(const FriendInfo& receiver)
{
    m_name = receiver.getName();
    order(ServerPort::player, command(PlayerRequest::SendPower).number(receiver.getPlayerId()), PowerSent);
}

// 0 in place of a friend's id stands for all friends; getAllIntimacy() does the same.
void SocialHandler::sendAllIntimacy() { order(ServerPort::player, command(PlayerRequest::SendPower).number(0), PowerSentToAll); }

void SocialHandler::getIntimacy(const FriendInfo& sender)
{
    m_name = sender.getName();
    order(ServerPort::player, command(PlayerRequest::TakePower).number(sender.getPlayerId()), PowerTaken);
}

void SocialHandler::getAllIntimacy() { order(ServerPort::player, command(PlayerRequest::TakePower).number(0), AllPowerTaken); }
void SocialHandler::drawAward() { order(ServerPort::player, command(PlayerRequest::DrawFriendPrize), PrizeDrawn); }
void SocialHandler::tenofdrawAward() { order(ServerPort::player, command(PlayerRequest::DrawTenFriendPrizes), TenPrizesDrawn); }

void SocialHandler::giveGiftToPlayer(int propSid, int price, const std::string& name)
{
    m_name = name;
    // The price goes before the name and propSid last, unlike the parameters.
    order(ServerPort::player, command(PlayerRequest::GiveGift).number(price).text(name).number16(propSid), GiftGiven);
}

// Takes the other player's name in its correct spelling, which some servers don't send.
void SocialHandler::takeName(IoBuffer& reply)
{
    // An empty reply leaves the name as the request had it.
    if (reply.length() > 0)
        m_name = reply.readUtf();
}

// Shows a text, with the other player's name if it has a place for one.
void SocialHandler::tell(const char* key) const { toast(key, m_name); }

void SocialHandler::tellSent() const
{
    // With a limit of 20 and a count of 6, 14 are left.
    int left = Global::player->getInterActionLimitCount() - Global::player->getInterActionCount();
    toast("social_send_intimacy_success", m_name, left);
}

// The String is released after this call unless a listener keeps its own Ref.
void SocialHandler::fireName(int code) { Global::globalListenerList->changeO(this, code, make<String>(m_name).get()); }

void SocialHandler::takeCommended(IoBuffer& reply)
{
    int count = reply.limitCount(reply.readUnsignedByte(), 13);
    // An empty answer keeps the former list, so the screens get another event.
    if (count == 0)
        return fire(eventNobodyCommended);
    Names& commended = Global::player->getFrdCommendList();
    commended.clear();
    // These notes belong to the old list and go with it.
    AskedCommended::instance().FriCommendPlayerSids.clear();
    while (count-- > 0) {
        // Read one by one into variables, as the order in which arguments are evaluated isn't
        // fixed; only the last number may be read inside the call.
        int id = reply.readInt();
        std::string name = reply.readUtf();
        int headSid = reply.readInt();
        commended.push_back(make<FriendInfo>(id, std::move(name), headSid, reply.readInt(), false, false));
    }
    fire(eventCommended);
}

void SocialHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    const auto* answer = std::ranges::find(answers, event.actionId(), &Answer::action);
    // An action number without an entry is passed over silently.
    if (answer != std::end(answers))
        answer->take(*this, *event.reply());
}
