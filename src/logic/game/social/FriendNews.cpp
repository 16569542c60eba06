/*
 * Compares the ids of the friends' events with those kept on the device. noteSeen() stores the
 * present ones, and isUnseen() is true as soon as one event's id isn't among them: with 5 stored
 * and 5 and 7 present, 7 is unseen.
 */
#include "game/social/FriendNews.h"

#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"

#include <algorithm>

using engine::Ref;

static const RoleStore seenNews("seen_friend_news");

bool FriendNews::isUnseen()
{
    const std::vector<Ref<FriendEvent>> news = Global::player->getFriendChange();
    if (news.empty())
        return false;
    const std::vector<RoleStore::Entry> seen = seenNews.read();
    return std::ranges::any_of(news, [&seen](const Ref<FriendEvent>& event) {
        return std::ranges::find(seen, event->getEventId(), &RoleStore::Entry::sid) == seen.end();
    });
}

// Notes that the player has seen the present news, and forgets older ones.
void FriendNews::noteSeen()
{
    std::vector<RoleStore::Entry> seen;
    for (const Ref<FriendEvent>& event : Global::player->getFriendChange())
        seen.push_back({ event->getEventId(), event->getType() });
    // Entries are compared whole and in order, so an unchanged list costs no write.
    if (seen != seenNews.read())
        seenNews.write(seen);
}
