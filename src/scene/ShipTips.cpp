#include "common/AttributeId.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/fleet/OwnedShips.h"
#include "kit/str_kit.h"
#include "parser/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/ShareMenu.h"
#include "scene/ShowTips.h"
#include "scene/TipPanel.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum HeadPart { ShipPicture = 1, OwnedShips, ShareMenuTag = 9, AttackTypeSign = 14, AttackTypeName }; // nodes of ship_head.ccbi
enum ValuePart { AttributeSign = 1, AttributeName, BaseValue, AddedValue }; // nodes of ship_value_row.ccbi

constexpr int noAttackType = 9;

constexpr struct Attribute {
    int id;
    int ofAllShips; // id of a bonus to this attribute that all ships get, whatever their type; 0 if there is none
    const char* name; // key of the attribute's name, and the name of its picture without ".png"
    int (Ship::*base)() const;
    bool isRate;
} attributes[] = { { AttributeId::Attack, AttributeId::attackOfAll, "officer_attack", &Ship::getAttack, false },
    { AttributeId::Defence, 0, "officer_defence", &Ship::getDefence, false },
    { AttributeId::Life, AttributeId::lifeOfAll, "officer_life", &Ship::getLife, false },
    { AttributeId::Accuracy, 0, "officer_accuracy", &Ship::getAccurate, true },
    { AttributeId::Evasion, 0, "officer_evasion", &Ship::getAvoid, true },
    { AttributeId::Critical, 0, "officer_critical", &Ship::getCritical, true },
    { AttributeId::Steadiness, 0, "officer_steadiness", &Ship::getDecritical, true } };

// What the player's or alliance's bonuses add to one attribute of a ship
struct Bonus {
    int general = 0; // general and equipment are percentages
    int equipment = 0;
    double laboratory = 0;
    double fixed = 0;

    double percent() const { return static_cast<double>(general) + equipment; }
    double of(int base) const
    {
        return (base + laboratory) * general / 100 + laboratory + static_cast<double>(equipment) * base / 100 + fixed;
    }
};
using Bonuses = std::vector<Bonus>; // one bonus for each entry of `attributes`

std::string textOf(const Attribute& attribute, const Bonus& bonus, int base)
{
    double amount = attribute.isRate ? std::trunc(bonus.percent() + bonus.fixed) : bonus.of(base);
    if (amount == 0)
        return {};
    return formatText(attribute.isRate ? "%+.0f%%" : "%+.2f", amount);
}

Bonuses ownBonuses(const Ship& ship)
{
    const Player& player = *Global::player;
    Ref<AttrAdjustment> equipment = player.getEquipAttrAdjustment();
    Bonuses bonuses;
    for (const Attribute& attribute : attributes) {
        Bonus bonus;
        bonus.general = player.getAttrAdjustment()->getPercent(ship.getType(), attribute.id)
            + (attribute.ofAllShips ? player.getAttrAdjustment()->getPercent(attribute.ofAllShips) : 0);
        if (attribute.id != AttributeId::Defence)
            bonus.equipment = equipment->getPercent(ship.getType(), attribute.id);
        if (attribute.id == AttributeId::Attack)
            bonus.laboratory = player.getLabSkillAttackBySid(ship.getLabSkillSid());
        if (attribute.id == AttributeId::Life)
            bonus.laboratory = player.getLabSkillLifeBySid(ship.getLabSkillSid());
        bonuses.push_back(bonus);
    }
    return bonuses;
}

// In his own port, the player also sees what prosperity adds to a ship's attack. Players with whom he shares the ship don't.
Bonuses ownBonusesAtHome(const Ship& ship)
{
    Bonuses bonuses = ownBonuses(ship);
    bonuses.front().general += Player::getBoomFightBuffValue(Global::player->getBoomValue()); // the first attribute is the attack
    return bonuses;
}

// The bonuses of ships in the alliance's pool: these ships get nothing from the player's skills, only from the alliance's.
Bonuses allianceBonuses(const Ship& ship)
{
    constexpr int helpElsewhere[] { 509, 510 };
    AttrAdjustment table;
    if (const Alliance* alliance = Alliance::own())
        for (const Ref<AllianceSkill>& skill : alliance->getSkillArray())
            if (std::ranges::find(helpElsewhere, skill->getSid()) == std::end(helpElsewhere))
                skill->setChangeValue(table);
    Bonuses bonuses;
    for (const Attribute& attribute : attributes)
        bonuses.push_back({ .general = table.getPercent(ship.getType(), attribute.id) });
    return bonuses;
}

// Reads a bonus from the text that another player has shared. Numbers that are missing count as 0.
Bonus readBonus(const Attribute& attribute, const std::vector<std::string>& groups, int base)
{
    Bonus bonus;
    for (const std::string& group : groups) {
        std::vector<int> numbers;
        std::vector<float> fractions;
        str_kit::setIntArrayContent(numbers, group, ":");
        str_kit::setFloatArrayContent(fractions, group, ":");
        if (numbers.empty() || numbers[0] != attribute.id)
            continue;
        // With two numbers, the attribute's id is followed by the ship's value with all bonuses included.
        if (numbers.size() == 2) {
            bonus.fixed = base == 0 && !attribute.isRate ? 0 : static_cast<double>(fractions[1]) - base;
            return bonus;
        }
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
    icon->setScale(120 / icon->getContentSize().width);
    setLabel(*head, OwnedShips, count);
    bool hasType = ship.getAttackType() != noAttackType;
    head->getChildByTag(AttackTypeSign)->setVisible(hasType);
    if (!hasType)
        return head;
    std::string type = "pro_ship_attacktype_" + std::to_string(ship.getAttackType());
    head->getChildByTag<Sprite>(AttackTypeSign)->setSpriteFrame(type + ".png");
    setLabel(*head, AttackTypeName, Global::translate(type));
    return head;
}

Ref<Node> makeValue(const Attribute& attribute, const Ship& ship, const Bonus& bonus)
{
    Ref<Node> row = LayoutReader::read("ship_value_row.ccbi").root;
    int base = (ship.*attribute.base)();
    row->getChildByTag<Sprite>(AttributeSign)->setSpriteFrame(std::string(attribute.name) + ".png");
    setLabel(*row, AttributeName, Global::translate(attribute.name));
    auto* value = row->getChildByTag<Label>(BaseValue);
    value->setString(std::to_string(base) + (attribute.isRate ? "%" : ""));
    auto* added = row->getChildByTag<Label>(AddedValue);
    added->setString(textOf(attribute, bonus, base));
    placeBehind(*added, *value);
    return row;
}

Ref<Node> show(const Ship& ship, const Ref<Node>& head, const Bonuses& bonuses, Node* pane)
{
    TipPanel panel(Global::translate(ship.getName()));
    panel.add(head);
    panel.tell(Global::translate(ship.getDescription()));
    float gap = TipPanel::usualGap;
    for (std::size_t i = 0; i < std::size(attributes); ++i) {
        panel.add(makeValue(attributes[i], ship, bonuses[i]), gap);
        gap = 4;
    }
    return panel.show(pane);
}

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
    share->setVisible(count > 0);
    share->setHandler(
        [sid = ship->getSid()](Object* button) { ShareMenu::toggle(*as<MenuItem>(button), ShareMenu::Ship, make<Integer>(sid)); });
    return show(*ship, head, ownBonusesAtHome(*ship), pane);
}

Ref<Node> ShowTips::createAllianceShipTip(const TipItem& item, Node* pane)
{
    const Ship* ship = findShip(item);
    if (!ship)
        return nullptr;
    Alliance* alliance = Alliance::own();
    int count = alliance ? alliance->getFight().getAllianceFleetNum(ship->getSid()) : 0;
    return show(*ship, makeHead(*ship, Global::translate("currentNum") + std::to_string(count)), allianceBonuses(*ship), pane);
}

Ref<Node> ShowTips::createShareShipInfoTip(const TipItem& item, Node* pane)
{
    auto* text = item.getParam<String>();
    std::vector<std::string> groups = str_kit::split(text ? text->value : "", "-");
    const auto* ship = groups.empty() ? nullptr : PropFactory::instance()->getSample<Ship>(std::atoi(groups.front().c_str()));
    if (!ship)
        return nullptr;
    groups.erase(groups.begin());
    Bonuses bonuses;
    for (const Attribute& attribute : attributes)
        bonuses.push_back(readBonus(attribute, groups, (ship->*attribute.base)()));
    return show(*ship, makeHead(*ship, {}), bonuses, pane);
}

std::string ShowTips::getStringOfShipAttr(int sid)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    if (!ship)
        return {};
    std::string text = std::to_string(sid);
    Bonuses bonuses = ownBonuses(*ship);
    for (std::size_t i = 0; i < std::size(attributes); ++i) {
        text += formatText("-%d:%d:%d", attributes[i].id, bonuses[i].general, bonuses[i].equipment);
        if (attributes[i].id == AttributeId::Attack || attributes[i].id == AttributeId::Life)
            text += ":" + str_kit::ftoa(static_cast<float>(bonuses[i].laboratory), 2);
    }
    return text;
}
