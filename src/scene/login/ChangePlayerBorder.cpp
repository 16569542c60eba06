#include "scene/login/ChangePlayerBorder.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"
#include "game/login/RoleHandler.h"
#include "sample/role/Player.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<ChangePlayerBorder> changePlayerBorder("ChangePlayerBorder");

constexpr int listPlace = 2; // nodes of change_player_border.ccbi

// Nodes of a row, playerinfoitem.ccbi
constexpr int headPlace = 1;
constexpr int nameLabel = 2;
constexpr int levelLabel = 3;
constexpr int menu = 4;
constexpr int caption = 5;

} // namespace

void ChangePlayerBorder::open(Object*)
{
    if (!FormScreen::init("change_player_border.ccbi"))
        return;
    Node* place = root().getChildByTag(listPlace);
    place->addChild(BuildScrollView::create(place->getContentSize(), Global::playersInfo, this, 10));
    show(ZOrder::panes - 1);
}

Ref<Node> ChangePlayerBorder::createInfoNode(Object* item)
{
    auto& role = *as<TempPlayer>(item);
    const Player& player = *Global::player;
    bool isPlayed = role.playerId == player.getId();
    Ref<Node> row = LayoutReader::read("playerinfoitem.ccbi").root;
    row->getChildByTag(headPlace)->addChild(Player::createRoleHeadNode(
        isPlayed ? player.getCurrHeadSid() : role.headSid, isPlayed ? player.getCurrFrameSid() : role.frameSid, { 90, 90 }));
    auto* name = row->getChildByTag<Label>(nameLabel);
    name->setString(isPlayed ? player.getName() : role.name);
    constexpr float roomForName = 212; // points between the name's left edge and the button
    fit(*name, roomForName);
    setLabel(*row, levelLabel, "Lv." + std::to_string(isPlayed ? player.getLevel() : role.level));
    auto* text = row->getChildByTag<Label>(caption);
    text->setString(Global::translate(isPlayed ? "current_player" : "change_player"));
    if (isPlayed)
        text->setColor(Global::globalOrange);
    auto* button = row->getChildByPath<MenuItem>({ menu, 1 });
    button->setVisible(!isPlayed);
    button->setHandler([id = role.playerId](Object*) { make<RoleHandler>()->switchTo(id); });
    return row;
}
