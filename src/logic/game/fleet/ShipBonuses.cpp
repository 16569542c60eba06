/*
 * Gathers the player's percentages and laboratory values for a ship, and packs them into a text.
 * ownBonuses makes one entry per row of shipAttributes, in the same order, and getStringOfShipAttr
 * pairs the two lists by index, so order and length must stay equal.
 */
#include "game/fleet/ShipBonuses.h"

#include "engine/base/Format.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"

using namespace engine;

ShipBonuses ownBonuses(const Ship& ship)
{
    const Player& player = *Global::player;
    Ref<AttrAdjustment> equipment = player.getEquipAttrAdjustment();
    ShipBonuses bonuses;
    for (const ShipAttribute& attribute : shipAttributes) {
        ShipBonus bonus;
        // The bonus for the ship's type and the one for all ships add up: 10 and 5 percent give
        // 15.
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

std::string getStringOfShipAttr(int sid)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    if (!ship)
        return {};
    std::string text = std::to_string(sid);
    ShipBonuses bonuses = ownBonuses(*ship);
    for (std::size_t i = 0; i < std::size(shipAttributes); ++i) {
        // An id of 3 with 15 general and 20 equipment gives "-3:15:20". Only attack and life get a
        // further number, so a reader must tell by the id how many follow.
        text += formatText("-%d:%d:%d", shipAttributes[i].id, bonuses[i].general, bonuses[i].equipment);
        if (shipAttributes[i].id == AttributeId::Attack || shipAttributes[i].id == AttributeId::Life)
            text += ":" + str_kit::ftoa(static_cast<float>(bonuses[i].laboratory), 2);
    }
    return text;
}
