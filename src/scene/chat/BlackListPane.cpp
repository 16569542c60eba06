#include "scene/chat/BlackListPane.h"

#include "engine/base/Format.h"
#include "engine/text/Label.h"
#include "game/social/SocialHandler.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRow.h"

using namespace engine;

namespace {
enum Part { Title = 2, Count, EmptyText, ListPlace };
constexpr std::size_t most = SocialHandler::mostNames;
} // namespace

bool BlackListPane::init()
{
    if (!PopupScreen::init("listNode.ccbi"))
        return false;
    setText(Title, Global::translate("black_list"));
    setText(EmptyText, Global::translate("social_black_list_null"));
    Node* place = part({ ListPlace });
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 3);
    place->addChild(m_list);
    flush();
    return true;
}

MenuItem::Handler BlackListPane::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &BlackListPane::close } } });
}

Ref<Node> BlackListPane::createInfoNode(Object* player)
{
    const auto& one = *as<FriendInfo>(player);
    auto row = PlayerRow::create(one.getHeadSid(), one.getFrameSid(), one.getName());
    row->setNameColor(Global::globalRed);
    row->addButton("ty_54.png", Global::translate("social_unblock"), [name = one.getName()] { PlayerMessageInfoScene::unblock(name); });
    return row;
}

void BlackListPane::flush()
{
    const auto& blocked = Global::player->getBlackList();
    m_list->reset(blocked, this);
    setShown({ EmptyText }, blocked.empty());
    auto* count = part<Label>({ Count });
    count->setString(formatText("%d/%d", blocked.size(), most));
    count->setColor(blocked.size() < most ? Color3 { 255, 255, 255 } : Global::globalRed);
}

void BlackListPane::changeO(Object*, int code, Object*)
{
    if (code == SocialHandler::eventBlocked || code == SocialHandler::eventUnblocked)
        flush();
}
