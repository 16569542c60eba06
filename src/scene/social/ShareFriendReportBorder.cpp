/*
 * Lists the player's friends and hands the name of the one he picks to the callback given to
 * choose. A tap on a row's button first goes through PromptDialogLayer::askIfAstray, and the
 * callback runs from the handler passed there. Nothing in that path closes the panel.
 */
#include "scene/social/ShareFriendReportBorder.h"

#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/social/AskingFriends.h"
#include "sample/role/Player.h"
#include "scene/social/PlayerRow.h"
#include "ui/Anywhere.h"

using namespace engine;

bool ShareFriendReportBorder::choose(Share share)
{
    if (!canAskFriends())
        return false;
    createNode<ShareFriendReportBorder>(std::move(share))->show(zOnTop());
    return true;
}

bool ShareFriendReportBorder::init(Share share)
{
    m_share = std::move(share);
    if (!PlayerListPane::init("share_with_friend", "social_friend_list_null"))
        return false;
    addChild(createAnywhere(getContentSize(), { this, &ShareFriendReportBorder::close }), -1);
    flush();
    return true;
}

void ShareFriendReportBorder::flush() { list(Global::player->getFriendList(), "social_friends_room"); }

Ref<Node> ShareFriendReportBorder::createInfoNode(Object* player)
{
    // The item must be a FriendInfo, because the cast is dereferenced at once. The handlers below
    // keep their own copy of the name and so don't depend on the row's data.
    const auto& one = *as<FriendInfo>(player);
    auto row = PlayerRow::create(one.getHeadSid(), one.getFrameSid(), one.getName());
    row->addButton("ty_91.png", Global::translate("share_send"), [this, name = one.getName()] {
        PromptDialogLayer::askIfAstray(
            Global::translate("share_sure", name), "share_send", { this, [this, name](Object*) { m_share(name); } });
    });
    return row;
}
