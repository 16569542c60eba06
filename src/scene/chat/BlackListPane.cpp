/*
 * Lists the blocked players of Global::player, each with a red name and a button to unblock him,
 * and builds the list anew whenever SocialHandler reports a block or its end.
 */
#include "scene/chat/BlackListPane.h"

#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRow.h"

using namespace engine;

bool BlackListPane::init()
{
    if (!PlayerListPane::init("black_list", "social_black_list_null"))
        return false;
    flush();
    return true;
}

Ref<Node> BlackListPane::createInfoNode(Object* player)
{
    const auto& one = *as<FriendInfo>(player);
    auto row = PlayerRow::create(one.getHeadSid(), one.getFrameSid(), one.getName());
    row->setNameColor(Global::globalRed);
    // Copies the name, so the button doesn't depend on the FriendInfo after this call.
    row->addButton("ty_54.png", Global::translate("social_unblock"), [name = one.getName()] { PlayerMessageInfoScene::unblock(name); });
    return row;
}

void BlackListPane::flush() { list(Global::player->getBlackList(), "social_blocked_room"); }

void BlackListPane::changeO(Object*, int code, Object*)
{
    if (code == SocialHandler::eventBlocked || code == SocialHandler::eventUnblocked)
        flush();
}
