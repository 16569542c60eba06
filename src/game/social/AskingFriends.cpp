/*
 * Checks the current player's friend list; an empty one gives a short message and false.
 */
#include "game/social/AskingFriends.h"

#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "sample/role/Player.h"

bool canAskFriends()
{
    if (!Global::player->getFriendList().empty())
        return true;
    PromptManager::instance()->addMsgInstance(Global::translate("social_friend_list_null"));
    return false;
}
