/*
 * Checks how a gain's three numbers become text: with 16 as the third, 50 reads +0.5% under 117
 * but +50% under 112, and brief() can give a word instead.
 */
#include "game/ship/EquipmentGain.h"

#include "stage/Assets.h"

#include <gtest/gtest.h>

TEST(EquipmentGain, SkillsOfStealthShipsAreToldInHundredths)
{
    useGameTexts();
    struct Case {
        EquipmentGain gain;
        const char* value;
        const char* brief;
    };
    for (const auto& [gain, value, brief] : { Case { { 100, 12, 1 }, "+12%", "+12%" }, { { 114, 3, 1 }, "+3", "+3" },
             { { 117, 50, 16 }, "+0.5%", "Approach" }, { { 118, 0, 16 }, "+0%", "Vanish" }, { { 112, 50, 16 }, "+50%", "+50%" } }) {
        EXPECT_EQ(gain.value(), value);
        EXPECT_EQ(gain.brief(), brief);
    }
}
