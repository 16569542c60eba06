/*
 * Sends two lists of challengers to one tournament and checks their order: more wins go first, and
 * among equals the later arrival.
 */
#include "game/crossserver/CrossServerTournament.h"
#include "stage/Block.h"

#include <gmock/gmock.h>

TEST(CrossServerTournamentTest, AmongEqualsWhoCameLaterStandsFirst)
{
    auto tournament = engine::make<CrossServerTournament>();
    auto tell = [&](std::initializer_list<std::pair<int, int>> captains) {
        Block block;
        block.s(static_cast<int>(captains.size()));
        for (auto [id, won] : captains)
            block.i(id).t("").t("").t("").t("").i(0, won);
        tournament->readChallengers(block.buffer);
        std::vector<int> ids;
        for (const CrossServerChallenger& challenger : tournament->getChallengersArray())
            ids.push_back(challenger.id);
        return ids;
    };
    // Of the three with one win, 3 came last and so stands before 9 and 5.
    EXPECT_THAT(tell({ { 5, 1 }, { 9, 1 }, { 2, 2 }, { 3, 1 } }), testing::ElementsAre(2, 3, 9, 5));
    // The second message names only 5; the others stay from the first.
    EXPECT_THAT(tell({ { 5, 2 } }), testing::ElementsAre(2, 5, 3, 9)) << "he keeps his place";
}
