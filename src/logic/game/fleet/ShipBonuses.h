#pragma once

#include "common/AttributeId.h"
#include "sample/prop/Ship.h"

#include <string>
#include <vector>

inline constexpr struct ShipAttribute {
    int id;
    int ofAllShips; // id of a bonus to this attribute that all ships get, whatever their type; 0 if there is none
    const char* name; // key of the attribute's name, and the name of its picture without ".png"
    int (Ship::*base)() const;
    bool isRate;
} shipAttributes[] = { { AttributeId::Attack, AttributeId::attackOfAll, "officer_attack", &Ship::getAttack, false },
    { AttributeId::Defence, 0, "officer_defence", &Ship::getDefence, false },
    { AttributeId::Life, AttributeId::lifeOfAll, "officer_life", &Ship::getLife, false },
    { AttributeId::Accuracy, 0, "officer_accuracy", &Ship::getAccurate, true },
    { AttributeId::Evasion, 0, "officer_evasion", &Ship::getAvoid, true },
    { AttributeId::Critical, 0, "officer_critical", &Ship::getCritical, true },
    { AttributeId::Steadiness, 0, "officer_steadiness", &Ship::getDecritical, true } };

// What the player's or alliance's bonuses add to one attribute of a ship
struct ShipBonus {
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
using ShipBonuses = std::vector<ShipBonus>; // one bonus for each entry of `shipAttributes`

ShipBonuses ownBonuses(const Ship& ship);

// Writes down what the player's bonuses add to a ship, for the tip "share_ship_info.ccbi" that other players open.
std::string getStringOfShipAttr(int sid);
