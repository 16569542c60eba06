/*
 * Checks where new players settle, and which neighbour writes to them. Homes are given as cell
 * numbers, from which column and row are worked out with Sea::columns.
 */
#include "server/sea/Sea.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Neighbours.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace practice;

TEST(SeaTest, NewcomersSettleWithinTheSpyglassOfTheWeakestNeighbour)
{
    constexpr int spyglass = 6;
    constexpr int freeIsland = 101;
    World world;
    auto settle = [&world](const std::string& name, int cell) {
        PlayerState state = PlayerState::newcomer(1'000'000'000);
        state.cell = cell;
        // Returns the cell that the role really got. With 0 as the wish, addRole chooses the home
        // itself.
        return addRole(world, world.accounts[name], 0, name, state).cell;
    };
    int weakest = settle("weakest", Sea(world, 0).findNeighbourHome());
    for (const char* name : { "practice", "ensign", "admiral", "captain", "suspect" })
        settle(name, Sea(world, 0).findNeighbourHome());
    for (const char* name : { "anna", "bob", "carl" }) {
        int home = settle(name, 0);
        // cell % columns is the column and cell / columns the row. Each may differ by at most 6,
        // so the homes lie within a square around the weakest, not a circle.
        EXPECT_LE(std::abs(home % Sea::columns - weakest % Sea::columns), spyglass) << name;
        EXPECT_LE(std::abs(home / Sea::columns - weakest / Sea::columns), spyglass) << name;
        EXPECT_EQ(Sea::islandOn(home + 1 - Sea::columns), freeIsland) << name;
    }
}

TEST(SeaTest, TheWeakestNeighbourWritesToNewcomersWhereHeLives)
{
    World world;
    for (auto [name, level] : { std::pair("admiral", 70), { "finch", 4 } }) {
        PlayerState state = PlayerState::newcomer(1'000'000'000);
        state.level = level;
        state.standingFleet = { { 10001, 8 } };
        state.cell = level * Sea::columns + 99;
        addRole(world, world.accounts[name], 0, name, state);
    }
    MailState mail = mailsOf(addNewcomer(world, world.accounts["anna"], 0, "anna")).back();
    EXPECT_EQ(mail.sender, "finch");
    // Finch lives in column 99 of row 4, and the mail counts both from one. Admiral, at level 70,
    // would give 100, 71.
    EXPECT_NE(mail.text.find("100, 5."), std::string::npos) << mail.text;
}
