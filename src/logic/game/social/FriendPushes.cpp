/*
 * Applies the server's news about friends to the player's lists and then tells the screens by an
 * event. The table at the end leads from a kind of push to its function. Invitations and requests
 * for help share one list of events, so replaceEvents() and dropRequestsOfOthers() look at an
 * event's type before they remove it.
 */
#include "game/social/FriendPushes.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/NewName.h"
#include "game/social/SocialHandler.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Replaces all events but the requests for help. Fires eventChanged and not eventAdded, since often none of them is new: an
// invitation has been answered or taken back, or a friend looks different.
void replaceEvents(Player& player, IoBuffer& buffer)
{
    // Requests for help come in pushes of their own, so emptying the whole list would lose them.
    std::erase_if(player.getFriendEventList(), [](const Ref<FriendEvent>& event) { return event->getType() != FriendEvent::HelpRequest; });
    for (int i = buffer.limitCount(buffer.readUnsignedShort(), 14); i > 0; --i) {
        auto event = make<FriendEvent>();
        event->bytesRead(&buffer);
        player.getFriendEventList().push_back(event);
    }
    fire(FriendEvent::eventChanged);
}

// Drops the requests for help of players who aren't friends any more.
void dropRequestsOfOthers(Player& player)
{
    auto isFriend = [&player](const FriendEvent& event) {
        return std::ranges::count(
            player.getFriendList(), event.getPlayerId(), [](const Ref<FriendInfo>& one) { return one->getPlayerId(); });
    };
    if (std::erase_if(player.getFriendEventList(),
            [&](const Ref<FriendEvent>& event) { return event->getType() == FriendEvent::HelpRequest && !isFriend(*event); }))
        fire(FriendEvent::eventChanged);
}

void replaceFriends(Player& player, IoBuffer& buffer)
{
    // readFriends() changes the player's list, so the former names are kept here. They are matched
    // by id: if friend 7 was Fox and is now Wolf, Fox is replaced in mails and chats.
    const std::vector<Ref<FriendInfo>> before = player.getFriendList();
    player.readFriends(&buffer);
    // Needs the new list, since it keeps only requests whose sender is in it.
    dropRequestsOfOthers(player);
    for (const Ref<FriendInfo>& friendNow : player.getFriendList())
        for (const Ref<FriendInfo>& known : before)
            if (known->getPlayerId() == friendNow->getPlayerId())
                followNewName(known->getName(), friendNow->getName());
    fire(SocialHandler::eventFriends);
}

// For a boss it doesn't matter who asks: friends 3 and 8 asking for boss 5 count as the same.
// Otherwise player, kind of help, sid and building must all agree.
bool asksForTheSame(const FriendEvent& a, const FriendEvent& b)
{
    if (a.getHelpType() == FriendEvent::helpWithBoss && b.getHelpType() == FriendEvent::helpWithBoss && a.getBossId() == b.getBossId())
        return true;
    return a.getPlayerId() == b.getPlayerId() && a.getHelpType() == b.getHelpType() && a.getSid() == b.getSid()
        && a.getBuildIndex() == b.getBuildIndex();
}

// Puts a friend's new request for help before all others.
void addHelpRequest(Player& player, IoBuffer& buffer)
{
    auto event = make<FriendEvent>();
    event->readHelpRequest(&buffer);
    std::vector<Ref<FriendEvent>>& events = player.getFriendEventList();
    std::erase_if(events, [&event](const Ref<FriendEvent>& other) { return asksForTheSame(*other, *event); });
    const auto& boss = PersonalBossDataManager::instance();
    // A request about a boss is left out once getHelpCnt() reaches the limit, for instance at 3 of
    // 3.
    if (event->getHelpType() != FriendEvent::helpWithBoss || boss.getHelpCnt() < boss.getHelpCntLimit())
        events.push_back(event);
    // The list can be empty when the new request was left out; front() and back() need an element.
    if (!events.empty())
        std::swap(events.front(), events.back());
    fire(FriendEvent::eventAdded);
}

} // namespace

const ForePort::Pushes friendPushes {
    { NewsPush::FriendEvents, replaceEvents },
    { NewsPush::Friends, replaceFriends },
    { NewsPush::HelpRequest, addHelpRequest },
};
