/*
 * Builds the tips for a ship: the player's own, one in the alliance's pool, or one that another
 * player has shared. The three differ in where the bonuses and the count come from; makeHead(),
 * makeValue() and show() are common to them. Bonuses travel as a ShipBonuses list with one entry
 * per element of shipAttributes, in the same order, because show() pairs them by index. The base
 * values come from the ship's sample in all three cases.
 */
#include "dialogs/TipPanel.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/fleet/OwnedShips.h"
#include "game/fleet/ShipBonuses.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/ShareMenu.h"
#include "scene/ShowTips.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum HeadPart { ShipPicture = 1, OwnedShips, ShareMenuTag = 9, AttackTypeSign = 14, AttackTypeName }; // nodes of ship_head.ccbi
enum ValuePart { AttributeSign = 1, AttributeName, BaseValue, AddedValue }; // nodes of ship_value_row.ccbi

constexpr int noAttackType = 9;

// Rates are cut to whole percents toward zero, so 7.9 becomes "+7%". Other attributes show the
// gain over the base with two decimals, such as "+12.50". An amount of 0 gives an empty text,
// which includes a rate of 0.9 after the cut.
std::string textOf(const ShipAttribute& attribute, const ShipBonus& bonus, int base)
{
    double amount = attribute.isRate ? std::trunc(bonus.percent() + bonus.fixed) : bonus.of(base);
    if (amount == 0)
        return {};
    return formatText(attribute.isRate ? "%+.0f%%" : "%+.2f", amount);
}

// In his own port, the player also sees what prosperity adds to a ship's attack. Players with whom he shares the ship don't.
ShipBonuses ownBonusesAtHome(const Ship& ship)
{
    // A copy with one entry changed, so the prosperity part appears only in this tip.
    ShipBonuses bonuses = ownBonuses(ship);
    bonuses.front().general += Player::getBoomFightBuffValue(Global::player->getBoomValue()); // the first attribute is the attack
    return bonuses;
}

// The bonuses of ships in the alliance's pool: these ships get nothing from the player's skills, only from the alliance's.
ShipBonuses allianceBonuses(const Ship& ship)
{
    // The skills with these ids are left out of the table and so don't show up in the tip.
    constexpr int helpElsewhere[] { 509, 510 };
    // The skills add their changes to this table, which is then read per ship type and attribute.
    // Without an alliance nothing is added to it.
    AttrAdjustment table;
    if (const Alliance* alliance = Alliance::own())
        for (const Ref<AllianceSkill>& skill : alliance->getSkillArray())
            if (std::ranges::find(helpElsewhere, skill->getSid()) == std::end(helpElsewhere))
                skill->setChangeValue(table);
    ShipBonuses bonuses;
    for (const ShipAttribute& attribute : shipAttributes)
        bonuses.push_back({ .general = table.getPercent(ship.getType(), attribute.id) });
    return bonuses;
}

// Reads a bonus from the text that another player has shared. Numbers that are missing count as 0.
ShipBonus readBonus(const ShipAttribute& attribute, const std::vector<std::string>& groups, int base)
{
    ShipBonus bonus;
    for (const std::string& group : groups) {
        // The group is read twice: as whole numbers for the id and the first two bonuses, and as
        // fractions for values that may have decimals. "3:10:5:2.5" gives attribute 3 a general
        // bonus of 10, 5 from equipment and 2.5 from the laboratory.
        std::vector<int> numbers;
        std::vector<float> fractions;
        str_kit::setIntArrayContent(numbers, group, ":");
        str_kit::setFloatArrayContent(fractions, group, ":");
        // The first group with the attribute's id wins; later ones are not looked at.
        if (numbers.empty() || numbers[0] != attribute.id)
            continue;
        // With two numbers, the attribute's id is followed by the ship's value with all bonuses included.
        if (numbers.size() == 2) {
            // Only the difference is a bonus: "1:130.5" with a base of 100 gives 30.5. An
            // attribute that isn't a rate and has a base of 0 gets no bonus, whatever the text
            // says.
            bonus.fixed = base == 0 && !attribute.isRate ? 0 : static_cast<double>(fractions[1]) - base;
            return bonus;
        }
        // Resizing fills up with zeros, so "3:10:5" is read with a laboratory bonus of 0 and the
        // accesses below stay in range.
        numbers.resize(3);
        fractions.resize(4);
        bonus.general = numbers[1];
        bonus.equipment = numbers[2];
        bonus.laboratory = fractions[3];
        return bonus;
    }
    return bonus;
}

Ref<Node> makeHead(const Ship& ship, const std::string& count)
{
    Ref<Node> head = LayoutReader::read("ship_head.ccbi").root;
    auto* icon = head->getChildByTag<Sprite>(ShipPicture);
    icon->setSpriteFrame(ship.getIcon());
    // Scales pictures of different sizes to a width of 120: one of 240 gets 0.5. The new frame
    // must be set first, since the width is taken from it.
    icon->setScale(120 / icon->getContentSize().width);
    setLabel(*head, OwnedShips, count);
    bool hasType = ship.getAttackType() != noAttackType;
    // Type 9 stands for none. The sign is hidden, and the early return keeps a picture and a name
    // from being looked up for it.
    head->getChildByTag(AttackTypeSign)->setVisible(hasType);
    if (!hasType)
        return head;
    // One string serves twice: type 2 gives the text key "pro_ship_attacktype_2" and, with ".png",
    // the name of the picture.
    std::string type = "pro_ship_attacktype_" + std::to_string(ship.getAttackType());
    head->getChildByTag<Sprite>(AttackTypeSign)->setSpriteFrame(type + ".png");
    setLabel(*head, AttackTypeName, Global::translate(type));
    return head;
}

Ref<Node> makeValue(const ShipAttribute& attribute, const Ship& ship, const ShipBonus& bonus)
{
    Ref<Node> row = LayoutReader::read("ship_value_row.ccbi").root;
    // The attribute holds a pointer to the getter of Ship that returns its base value.
    int base = (ship.*attribute.base)();
    row->getChildByTag<Sprite>(AttributeSign)->setSpriteFrame(std::string(attribute.name) + ".png");
    setLabel(*row, AttributeName, Global::translate(attribute.name));
    auto* value = row->getChildByTag<Label>(BaseValue);
    value->setString(std::to_string(base) + (attribute.isRate ? "%" : ""));
    auto* added = row->getChildByTag<Label>(AddedValue);
    added->setString(textOf(attribute, bonus, base));
    // Comes after both texts are set, because their widths are final only then.
    placeBehind(*added, *value);
    return row;
}

// The bonuses need at least as many entries as shipAttributes, since the loop reads them by the
// same index without a check.
Ref<Node> show(const Ship& ship, const Ref<Node>& head, const ShipBonuses& bonuses, Node* pane)
{
    TipPanel panel(Global::translate(ship.getName()));
    panel.add(head);
    panel.tell(Global::translate(ship.getDescription()));
    // The first row keeps the usual distance from the description; the rows after it stand closer
    // together, at 4.
    float gap = TipPanel::usualGap;
    for (std::size_t i = 0; i < std::size(shipAttributes); ++i) {
        panel.add(makeValue(shipAttributes[i], ship, bonuses[i]), gap);
        gap = 4;
    }
    return panel.show(pane);
}

// Null when the item carries no number or no ship has this id; the callers then show no tip.
const Ship* findShip(const TipItem& item)
{
    auto* sid = item.getParam<Integer>();
    return sid ? PropFactory::instance()->getSample<Ship>(sid->value) : nullptr;
}

} // namespace

Ref<Node> ShowTips::createShipTip(const TipItem& item, Node* pane)
{
    const Ship* ship = findShip(item);
    if (!ship)
        return nullptr;
    int count = Global::player->getIsland()->getFleetNumBySid(ship->getSid());
    Ref<Node> head = makeHead(*ship, ownedShips(ship->getSid()));
    auto* share = head->getChildByPath<MenuItem>({ ShareMenuTag, 1 });
    // The share button appears only if the player has at least one such ship.
    share->setVisible(count > 0);
    // The handler keeps just the id and shares it as an Integer, so it doesn't depend on the ship
    // object.
    share->setHandler(
        [sid = ship->getSid()](Object* button) { ShareMenu::open(*as<MenuItem>(button), ShareMenu::Ship, make<Integer>(sid)); });
    return show(*ship, head, ownBonusesAtHome(*ship), pane);
}

Ref<Node> ShowTips::createAllianceShipTip(const TipItem& item, Node* pane)
{
    const Ship* ship = findShip(item);
    if (!ship)
        return nullptr;
    Alliance* alliance = Alliance::own();
    // Without an alliance the tip still opens, with a count of 0.
    int count = alliance ? alliance->getFight().getAllianceFleetNum(ship->getSid()) : 0;
    return show(*ship, makeHead(*ship, Global::translate("currentNum") + std::to_string(count)), allianceBonuses(*ship), pane);
}

Ref<Node> ShowTips::createShareShipInfoTip(const TipItem& item, Node* pane)
{
    auto* text = item.getParam<String>();
    // The groups are separated by "-": in "1001-1:130-2:10:5:0", the ship's id 1001 comes first
    // and one group per attribute follows.
    std::vector<std::string> groups = str_kit::split(text ? text->value : "", "-");
    // atoi() turns a group that doesn't start with a number into 0, so the check below decides
    // whether such a ship exists.
    const auto* ship = groups.empty() ? nullptr : PropFactory::instance()->getSample<Ship>(std::atoi(groups.front().c_str()));
    if (!ship)
        return nullptr;
    // The id must go before the bonuses are read. Otherwise a ship with id 3 would pass for
    // attribute 3 without any bonuses and hide the real group.
    groups.erase(groups.begin());
    ShipBonuses bonuses;
    for (const ShipAttribute& attribute : shipAttributes)
        bonuses.push_back(readBonus(attribute, groups, (ship->*attribute.base)()));
    return show(*ship, makeHead(*ship, {}), bonuses, pane);
}
