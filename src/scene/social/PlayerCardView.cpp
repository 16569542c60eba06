/*
 * Builds a node that shows a player's card: a head of fixed height above a box with a row for each
 * requested line. The total size is set first, because addHead places the head by it, and then the
 * rows are stacked downwards in the order given. The texts are set once from the card, so the view
 * doesn't follow later changes of the player.
 */
#include "scene/social/PlayerCardView.h"

#include "decor/BalancedLines.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/main/Rank.h"
#include "sample/role/Player.h"
#include "scene/map/ProsperityLook.h"
#include "scene/social/TittleSystemScene.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float headHeight = 132;
constexpr float lineHeight = 48;
constexpr float margin = 12; // distance between the lines and the edge of their box
enum OfHead { Name = 1, Level, Badge, RankName }; // nodes of player_card.ccbi
constexpr int titlePlace = 106;
enum OfLine { Caption = 1, Value }; // nodes of player_card_line.ccbi

} // namespace

bool PlayerCardView::init(const PlayerCard& card, std::initializer_list<Line> lines)
{
    if (!Node::init())
        return false;
    // Three lines give 48 * 3 + 2 * 12 = 168 for the box and 132 + 168 = 300 for the whole view.
    float boxHeight = lineHeight * static_cast<float>(lines.size()) + 2 * margin;
    setContentSize(width, headHeight + boxHeight);
    addHead(card);
    auto box = NineSlice::createWithSpriteFrameName("ty_82.png");
    box->setContentSize(width - 14, boxHeight);
    box->setPosition(width / 2, boxHeight / 2);
    addChild(box);
    // With three lines y starts at 156 and the rows stand at 108, 60 and 12, which leaves the
    // margin free below the last one.
    float y = boxHeight - margin;
    for (Line line : lines) {
        Ref<Node> node = makeLine(card, line);
        node->setPosition(0, y -= lineHeight);
        addChild(node);
    }
    return true;
}

void PlayerCardView::addHead(const PlayerCard& card)
{
    constexpr float badgeHeight = 48;
    constexpr float gap = 16;
    Ref<Node> head = LayoutReader::read("player_card.ccbi").root;
    head->setPosition(0, getContentSize().height - headHeight);
    auto* name = head->getChildByTag<Label>(Name);
    auto* level = head->getChildByTag<Label>(Level);
    name->setString(card.name);
    level->setString("Lv." + std::to_string(card.level));
    // The level's text must be set by now, since its width decides how much room the name has. The
    // level's position counts as its right edge, so its width is taken off to find where the name
    // must end.
    fit(*name, level->getPositionX() - level->getContentSize().width - gap - name->getPositionX());
    auto* badge = head->getChildByTag<Sprite>(Badge);
    badge->setSpriteFrame(card.rankBadge());
    // Measured after the new frame is set, so that badges of different sizes come out equally
    // high: one of 96 gets the scale 0.5.
    badge->setScale(badgeHeight / std::max(badge->getContentSize().height, 1.f));
    auto* rank = head->getChildByTag<Label>(RankName);
    rank->setString(Rank::nameOf(card.rank));
    // Without a title the rank's name isn't fitted. With one, it must end 8 points before the
    // title's left edge, which lies half the title's width from its centre.
    if (Ref<Node> title = TittleSystemScene::createTittleNode(card.titleSid)) {
        title->setAnchorPoint(0.5f, 0.5f);
        title->setPosition(head->getChildByTag(titlePlace)->getPosition());
        fit(*rank, title->getPositionX() - title->getContentSize().width / 2 - gap / 2 - rank->getPositionX());
        head->addChild(title);
    }
    auto picture = Player::createRoleHeadNode(card.headSid, card.frameSid, { 100, 100 });
    picture->setPosition(124, 126); // the node draws its pictures to the lower left of its position
    head->addChild(picture);
    addChild(head);
}

Ref<Node> PlayerCardView::makeLine(const PlayerCard& card, Line line)
{
    // In the order of the enum Line, whose values are the indices here.
    static constexpr const char* captions[]
        = { "player_message_info_power", "player_message_info_alliance", "player_leader_info", "city_info_boom" };
    Ref<Node> node = LayoutReader::read("player_card_line.ccbi").root;
    setLabel(*node, Caption, Global::translate(captions[line]));
    auto* value = node->getChildByTag<Label>(Value);
    switch (line) {
    case Power:
        value->setString(std::to_string(card.power));
        break;
    case Alliance:
        value->setString(card.allianceText());
        fit(*value, width - value->getPositionX() - 2 * margin);
        break;
    case Leadership:
        value->setString(Global::translate("fightLevel", card.leaderLevel));
        break;
    case Prosperity:
        // The nodes for prosperity are part of each line's layout, but only this line switches
        // them on.
        for (int part : { ProsperityLook::Value, ProsperityLook::Limit, ProsperityLook::Track })
            node->getChildByTag(part)->setVisible(true);
        ProsperityLook::show(*node, card.prosperity, card.mostProsperity);
        break;
    }
    return node;
}
