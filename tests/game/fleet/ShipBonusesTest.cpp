#include "game/fleet/ShipBonuses.h"
#include "kit/str_kit.h"
#include "sample/prop/Ship.h"
#include "scene/ShowTips.h"
#include "server/equipment/ArmouryState.h"
#include "server/sea/Battle.h"
#include "stage/PlayerStage.h"

#include <gtest/gtest.h>

namespace {

class ShipBonusesTest : public PlayerStage { };

// The bonuses that a ship's tip tells, in percent by attribute, without those of the laboratory
std::map<int, int> onCardOf(int ship)
{
    std::map<int, int> bonuses;
    for (const std::string& group : str_kit::split(getStringOfShipAttr(ship), "-")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, group, ":");
        if (numbers.size() > 2)
            bonuses[numbers[0]] = numbers[1] + numbers[2];
    }
    return bonuses;
}

} // namespace

// A ship's tip leaves out titles, prosperity, and the officers, who help only some places of the fleet.
TEST_F(ShipBonusesTest, WhatAShipsCardTellsCountsInBattle)
{
    constexpr int attack = 100, life = 108;
    game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        for (practice::EquipmentState& piece : admiral.part<practice::ArmouryState>().pieces)
            // puts on all equipment but that of battleships, of which the admiral has several pieces for each slot
            piece.isWorn |= piece.data().number("style") > 1;
        for (int skill = 1001; skill <= 1009; ++skill)
            admiral.skills[skill] = 3;
        admiral.prosperity = admiral.mostProsperity;
    });
    logIn("admiral");
    practice::BattleSide side;
    game.server.edit("admiral", [&](practice::PlayerState& admiral) { side = practice::BattleSide::of(admiral, {}); });
    for (int ship : { 10001, 10011, 10021, 10031, 10081 }) {
        const practice::Template& data = *practice::Catalog::shipped().find("propFactory", ship);
        for (auto [attribute, percent] : onCardOf(ship)) {
            const int general = attribute == attack ? side.moreAttack - Player::getBoomFightBuffValue(player().getBoomValue())
                : attribute == life                 ? side.moreLife
                                                    : 0;
            EXPECT_EQ(percent, general + side.bonusOf(data, -1, attribute)) << attribute << " of " << ship;
        }
    }
}
