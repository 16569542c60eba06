/*
 * Applies three pushes about friends to the player's data and then tells the listeners. Events and
 * help requests share one list, but come by different pushes: one replaces the events, the other
 * adds a single request. Both also mark the news as unseen, which a new friend list doesn't.
 */
#include "game/social/FriendPushes.h"

#include "client/IoBuffer.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/core/Global.h"
#include "game/social/FriendNews.h"
#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

namespace {

void fire(int code) { Global::globalListenerList->change(nullptr, code); }

void tellNews(int code)
{
    FriendNews::instance().isUnseen = true;
    fire(code);
}

void replaceEvents(Player& player, IoBuffer& buffer)
{
    // Help requests stay, since this push brings only the other events anew.
    std::erase_if(player.getFriendEventList(), [](const Ref<FriendEvent>& event) { return event->getType() != FriendEvent::HelpRequest; });
    for (int i = buffer.limitCount(buffer.readUnsignedShort(), 14); i > 0; --i) {
        auto event = make<FriendEvent>();
        event->bytesRead(&buffer);
        player.getFriendEventList().push_back(event);
    }
    tellNews(FriendEvent::eventChanged);
}

void replaceFriends(Player& player, IoBuffer& buffer)
{
    player.readFriends(&buffer);
    fire(SocialHandler::eventFriends);
}

// Two requests for help with boss 7 are the same whoever asks; otherwise player, name, help type,
// sid and build index must all agree.
bool asksForTheSame(const FriendEvent& a, const FriendEvent& b)
{
    if (a.getHelpType() == FriendEvent::helpWithBoss && b.getHelpType() == FriendEvent::helpWithBoss && a.getBossId() == b.getBossId())
        return true;
    return a.getPlayerId() == b.getPlayerId() && a.getName() == b.getName() && a.getHelpType() == b.getHelpType()
        && a.getSid() == b.getSid() && a.getBuildIndex() == b.getBuildIndex();
}

// The newest stands first.
void addHelpRequest(Player& player, IoBuffer& buffer)
{
    auto event = make<FriendEvent>();
    event->readHelpRequest(&buffer);
    std::vector<Ref<FriendEvent>>& events = player.getFriendEventList();
    std::erase_if(events, [&event](const Ref<FriendEvent>& other) { return asksForTheSame(*other, *event); });
    const auto& boss = PersonalBossDataManager::instance();
    // Only boss requests are bound to the limit: at 3 of 3 a new one isn't added, other kinds
    // still are.
    if (event->getHelpType() != FriendEvent::helpWithBoss || boss.getHelpCnt() < boss.getHelpCntLimit())
        events.push_back(event);
    // The list can be empty if a boss request wasn't added, and front() needs an element.
    if (!events.empty())
        std::swap(events.front(), events.back());
    tellNews(FriendEvent::eventAdded);
}

} // namespace

const ForePort::Pushes friendPushes {
    { 79, replaceEvents },
    { 80, replaceFriends },
    { 82, addHelpRequest },
};
