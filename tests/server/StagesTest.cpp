/*
 * Checks the stages that an alliance fights together: the ships left, the progress, and the chests
 * that the last ship opens. The fixture puts Anna into an alliance, attack() sends her best ships,
 * and countLeft() adds up what remains. Chests can be opened by hand, or sent by mail when a
 * member leaves or a new week begins.
 */
#include "server/alliancebattle/Stages.h"
#include "server/Strangers.h"
#include "server/alliance/AllianceActs.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Voyages.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace practice;

namespace {

constexpr int start = 1'000'000'000;
constexpr int stage = 12001;

// The alliance that the accounts admiral, captain and skipper share, with Anna as a member
class StagesTest : public testing::Test {
protected:
    // The alliance is looked up last, since it is found through Anna's id and she must have been
    // added before.
    StagesTest()
    {
        addStrangers(world);
        anna = &addRole(world, world.accounts["captain"], 0, "Anna", PlayerState::captain(start));
        Voyages(world, 0).settle(start + 1);
        alliance = realm.part<AlliancesState>().of(anna->id);
    }
    // Attacks the stage with as many of the best ships as the player can lead.
    Battle attack(const PlayerState& player)
    {
        constexpr int squadron = 150;
        std::vector<FleetState> fleet;
        // The ships are ordered by kind, so going backwards takes the highest kinds first. 400 of
        // one kind become squadrons of 150, 150 and 100. A fleet has at most six, and the third
        // number of each is its place, counted from 0.
        for (auto kind = player.ships.rbegin(); kind != player.ships.rend(); ++kind)
            for (int left = kind->second; left > 0 && fleet.size() < 6; left -= squadron)
                fleet.push_back({ kind->first, std::min(left, squadron), static_cast<int>(fleet.size()) });
        return attackStage(realm, *alliance, { player, stage, BattleSide::of(player, fleet) }, start);
    }
    int countLeft()
    {
        const std::vector<int>& left = shipsLeft(*alliance, stage);
        return std::accumulate(left.begin(), left.end(), 0);
    }

    World world;
    RealmState& realm = *world.realms[0];
    PlayerState* anna = nullptr;
    AllianceState* alliance = nullptr;
};

} // namespace

TEST_F(StagesTest, WhoLeavesTheAllianceGetsWhatIsInHisChests)
{
    // Called for its effect: it makes sure that the stage has an entry, which at() below needs.
    shipsLeft(*alliance, stage);
    alliance->battle.stages.at(stage).chests = { anna->id };
    const std::size_t mails = mailsOf(*anna).size();
    // The second call finds the chest already sent, so the number of mails stays at one more than
    // before.
    for (int times : { 1, 2 }) {
        SCOPED_TRACE(times);
        sendStageChests(realm, *alliance, anna->id, start);
        ASSERT_EQ(mailsOf(*anna).size(), mails + 1);
        EXPECT_FALSE(mailsOf(*anna).back().rewards.empty());
    }
}

TEST_F(StagesTest, WhatIsSunkStaysSunk)
{
    for (int fight = 0; fight < 2; ++fight) {
        int before = countLeft();
        int sunk = attack(*anna).sunk(Battle::Defender);
        // Allows between 4 and 16 percent, as the battle needn't end the same way each time.
        EXPECT_NEAR(100.0 * sunk / shipsOf(stage), 10, 6); // a player of level 25 beats a tenth of the first stage
        EXPECT_EQ(countLeft(), before - sunk);
        EXPECT_EQ(alliance->battle.stages[stage].fights.front().sunk, sunk);
    }
}

TEST_F(StagesTest, TheLastShipOpensAChestOnceForEachPlayer)
{
    StageState& state = alliance->battle.stages[stage];
    state.left = { 0, 0, 1, 0, 0, 0 };
    EXPECT_EQ(progressOf(*alliance, stage), 1);
    int exp = alliance->exp;
    EXPECT_TRUE(attack(*anna).attackerWins());
    // 0 means that the stage is beaten and Anna's chest still waits. Once she has opened it, the
    // progress for her becomes -1.
    EXPECT_EQ(progressFor(*alliance, stage, anna->id), 0);
    EXPECT_EQ(state.chests, std::set { anna->id }); // the other members are invented, and get no chests
    EXPECT_GT(alliance->exp, exp);
    EXPECT_FALSE(openStageChest(*anna, state, stage).empty());
    EXPECT_TRUE(openStageChest(*anna, state, stage).empty());
    EXPECT_EQ(progressFor(*alliance, stage, anna->id), -1);
}

TEST_F(StagesTest, ASmallAllianceBeatsTheFirstStageInAnEvening)
{
    int minutes = 0;
    // Moves on a minute at a time, and gives up after 200 so that a stage nobody beats can't keep
    // the test running.
    for (; minutes < 200 && progressOf(*alliance, stage) > 0; ++minutes)
        realm.advance(start + 60 * (minutes + 1));
    EXPECT_GT(minutes, 20); // the invented members leave a player time to take part
    EXPECT_LT(minutes, 120);
}

TEST_F(StagesTest, EachMondayTheStagesBeginAnewAndForgottenChestsAreSent)
{
    constexpr int week = 7 * 24 * 3600;
    alliance->battle.stages[stage].left = { 0, 0, 1, 0, 0, 0 };
    // Sinks the last ship, which leaves a chest that Anna doesn't open. The mails are counted
    // after this, so that one about the fight isn't taken for the chest.
    attack(*anna);
    std::size_t mails = mailsOf(*anna).size();
    realm.advance(start + week);
    // The stage was beaten, so this much progress left to make shows that its ships are back.
    EXPECT_GT(progressOf(*alliance, stage), 50);
    ASSERT_GT(mailsOf(*anna).size(), mails);
    EXPECT_FALSE(mailsOf(*anna).back().rewards.empty());
}
