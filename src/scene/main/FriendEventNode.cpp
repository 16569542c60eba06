#include "scene/main/FriendEventNode.h"

#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/social/FriendNews.h"
#include "sample/role/Player.h"

using namespace engine;

void FriendEventNode::link() { openScreen("FriendEventScene"); }

void FriendEventNode::show()
{
    constexpr int bubble = 4;
    int count = Global::player->getUntreatedFriendEventNum();
    setVisible(count > 0 || FriendNews::instance().isUnseen);
    setShown(bubble, count > 0);
    getRoot()->getChildByPath<Label>({ bubble, 2 })->setString(std::to_string(count));
}
