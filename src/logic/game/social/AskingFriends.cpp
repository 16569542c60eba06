/*
 * Lets a request to friends go ahead only when the friend list isn't empty.
 */
#include "game/social/AskingFriends.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

bool canAskFriends()
{
    if (!Global::player->getFriendList().empty())
        return true;
    toast("social_friend_list_null");
    return false;
}
