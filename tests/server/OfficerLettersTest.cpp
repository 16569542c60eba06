/*
 * Opens crates and searches for officers through a player's requests, then reads his OfficersState
 * to see what came of them. The chips there count the letters for each officer, and a summon
 * request turns enough of them into a known officer. One test follows single crates up to the
 * officer, the other averages how many crates or searches complete a set.
 */
#include "common/ServerPort.h"
#include "server/officers/OfficersState.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

constexpr int summon = 3, openBox = 22, highSearch = 2;
constexpr int captainsCrate = 2, admiralsCrate = 3, sealedWarrant = 3149;

// True as soon as one officer's letters reach the number that the catalog asks for his summoning,
// and false without letters. The keys of chips are the officer's sid plus chipSid, which is taken
// off before the look into the catalog.
bool hasAllLetters(const PlayerState& player)
{
    return std::ranges::any_of(player.part<OfficersState>().chips, [](const auto& chips) {
        return chips.second >= Catalog::shipped().find("GeneralsFactory", chips.first - OfficersState::chipSid)->number("summon");
    });
}

} // namespace

TEST(OfficerLettersTest, TheDearestCrateBringsAnOfficerAndNobodyTwice)
{
    constexpr int crates = 4; // as many as there are rare officers: no crate brings one again
    ServedPlayer anna("anna", PlayerState::newcomer);
    anna.state().resources[PlayerState::Gems] = 10'000;
    for (int crate = 1; crate <= crates; ++crate) {
        anna.ask(ServerPort::officer, Block().b(openBox, admiralsCrate).buffer);
        ASSERT_EQ(anna.refusal, "");
        // With a single entry, begin() below surely names the officer whom this crate brought.
        ASSERT_EQ(anna.state().part<OfficersState>().chips.size(), 1u);
        anna.ask(ServerPort::officer, Block().b(summon).i(anna.state().part<OfficersState>().chips.begin()->first).buffer);
        EXPECT_EQ(anna.refusal, "");
        EXPECT_TRUE(anna.state().part<OfficersState>().chips.empty());
        // An officer brought twice would leave this count behind the number of crates.
        EXPECT_EQ(anna.state().part<OfficersState>().known.size(), static_cast<std::size_t>(crate));
    }
}

// Crates and searches bring letters of recommendation for the officer whose letters the player has begun to collect.
TEST(OfficerLettersTest, LettersComeTogether)
{
    constexpr int players = 200; // enough players for reliable averages
    int crates = 0, warrants = 0;
    ServedPlayer anna("anna", PlayerState::newcomer);
    for (int player = 0; player < players; ++player) {
        anna.state().resources[PlayerState::Gems] = 10'000;
        anna.state().props[sealedWarrant] = 100;
        anna.state().part<OfficersState>() = {};
        for (; !hasAllLetters(anna.state()); ++crates)
            anna.ask(ServerPort::officer, Block().b(openBox, captainsCrate).buffer);
        anna.state().part<OfficersState>() = {};
        for (; !hasAllLetters(anna.state()); ++warrants)
            anna.ask(ServerPort::officer, Block().b(highSearch, 1).buffer);
    }
    EXPECT_NEAR(static_cast<double>(crates) / players, 2.4, 0.4);
    EXPECT_NEAR(static_cast<double>(warrants) / players, 6.5, 1);
}
