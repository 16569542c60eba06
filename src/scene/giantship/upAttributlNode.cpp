/*
 * Shows the player's gold, the time left and one row per attribute with its level, value and the
 * cost of the next level. A tap on a row's button only makes a request; eventChanged then
 * refreshes the head and resets the list. hasNode lets the list reuse a row, and flashNode, which
 * createInfoNode calls for new rows too, writes the current state into it.
 */
#include "scene/giantship/upAttributlNode.h"

#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "scene/giantship/The_ship_of_war.h"
#include "ui/CellOf.h"
#include "ui/ListPlace.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 golden { 255, 203, 29 };

// Indexed by The_ship_of_war_player::Attribute, so the order must match that enum, and a new
// attribute needs an entry here.
constexpr struct {
    const char* name;
    const char* unit;
} looks[] { { "click_damage", "" }, { "click_Critical_Chance", "%" }, { "click_Critical_Damage_up", "%" }, { "click_Gold_Drop_up", "%" } };

enum HeadPart { Time = 1, Gold }; // nodes of The_ship_of_war_attribulte_label.ccbi

// Nodes of The_ship_of_war_attribute.ccbi
enum CellPart { Icon = 1, Name, Level, Value, Cost, Button, NextLevel, Gain, CostSign, ValueCaption, Caption };

// Places the second label right behind the first.
void follow(const Node& cell, int first, int second) { placeBehind(*cell.getChildByTag(second), *cell.getChildByTag(first)); }

} // namespace

bool upAttributlNode::init(Size size)
{
    constexpr float margin = 12;
    if (!GameScreen::init())
        return false;
    m_head = LayoutReader::read("The_ship_of_war_attribulte_label.ccbi").root;
    // The head sits at the top and the list fills the rest: in a page 600 high with a head of 100,
    // the list reaches from 12 to 500.
    const float left = (size.width - listWidth) / 2, top = size.height - m_head->getContentSize().height;
    m_head->setPosition(left, top);
    addChild(m_head);
    // The list takes objects as items, so each attribute's number is wrapped in an Integer; the
    // same objects are handed over again at each reset.
    for (int attribute = 0; attribute < The_ship_of_war_player::attributes; ++attribute)
        m_attributes.push_back(make<Integer>(attribute));
    m_list = BuildScrollView::create({ listWidth, top - margin }, m_attributes, this, 8, {}, 3);
    m_list->setPosition(left, margin);
    addChild(m_list);
    flush();
    schedule(&upAttributlNode::tick, 1);
    return true;
}

void upAttributlNode::flush()
{
    setLabel(*m_head, Gold, std::to_string(The_ship_of_war_player::instance().getGold()));
    // Fills in the time at once, without waiting a second for the schedule.
    tick();
}

void upAttributlNode::tick() { setLabel(*m_head, Time, The_ship_of_war::timeText()); }

void upAttributlNode::change(Object*, int code)
{
    if (code != The_ship_of_war_player::eventChanged)
        return;
    flush();
    m_list->reset(m_attributes, this);
}

Ref<Node> upAttributlNode::createInfoNode(Object* item)
{
    Ref<Node> cell = LayoutReader::read("The_ship_of_war_attribute.ccbi").root;
    auto* button = cell->getChildByPath<MenuItemSprite>({ Button, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    button->setHandler([attribute = as<Integer>(item)->value](Object*) { make<The_ship_of_war_handler>()->upAttribute(attribute); });
    flashNode(item, cell.get());
    return cell;
}

// Reuses an attribute's row, so that the same button stays under the finger and counts quick taps.
int upAttributlNode::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

// Has to set each state both ways, because a reused cell may have shown another level or a lack of
// gold before.
void upAttributlNode::flashNode(Object* item, Node* cell)
{
    const auto& player = The_ship_of_war_player::instance();
    const auto attribute = static_cast<The_ship_of_war_player::Attribute>(as<Integer>(item)->value);
    const int level = player.getLevel(attribute), value = player.getValue(attribute);
    const bool isAtMaximum = player.isAtMaximum(attribute), isAffordable = player.getCost(attribute) <= player.getGold();
    const std::string unit = looks[attribute].unit;
    cell->getChildByTag<Sprite>(Icon)->setSpriteFrame(formatText("BigShipWar_ability_%d.png", attribute + 1));
    setLabel(*cell, Name, Global::translate(looks[attribute].name));
    // The level is shown as one less than the stored one: level 3 appears as 2.
    setLabel(*cell, Level, Global::translate("bigShipWar_attribute_level", level - 1));
    setLabel(*cell, Value, std::to_string(value) + unit);
    setLabel(*cell, Caption, Global::translate(isAtMaximum ? "spy_equip_maxLv" : "upgradeBuild"));
    cell->getChildByTag(Caption)->setColor(isAtMaximum ? golden : white);
    auto* button = cell->getChildByPath<MenuItem>({ Button, 1 });
    button->setVisible(!isAtMaximum);
    button->setEnabled(!isAtMaximum && isAffordable);
    for (int tag : { NextLevel, Gain, Cost, CostSign })
        cell->getChildByTag(tag)->setVisible(!isAtMaximum);
    follow(*cell, ValueCaption, Value);
    // At the maximum there is no next level to look up in valuesOf, and the labels for it are
    // hidden already.
    if (isAtMaximum)
        return;
    setLabel(*cell, NextLevel, "+ 1");
    // The entry at index level belongs to the next level: if it is 30 and the present value is 20,
    // the gain reads "+ 10" with the unit behind it.
    setLabel(*cell, Gain, "+ " + std::to_string(Global::valueAtIndex(The_ship_of_war_player::valuesOf(attribute), level) - value) + unit);
    // Comes after the texts are set, since the place of the second label depends on how wide the
    // first has become.
    follow(*cell, Level, NextLevel);
    follow(*cell, Value, Gain);
    setLabel(*cell, Cost, std::to_string(player.getCost(attribute)));
    cell->getChildByTag(Cost)->setColor(isAffordable ? white : Global::globalRed);
}
