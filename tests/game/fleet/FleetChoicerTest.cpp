/*
 * Checks how a player's ships are spread over the slots of a fleet, whose tags run from 4 to 9.
 * The fixture puts a player of a fixed level into the global, own() rewrites the ships on his
 * island, and placed() and at() read back what the slots hold. After a change of ships or level
 * the tests call flashTroopCache before they look at the slots again. One test takes random steps
 * and checks the totals after each; the others pin down single rules with small numbers.
 */
#include "game/fleet/FleetChoicer.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/island/Troop.h"
#include "stage/Assets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

using engine::make;
using testing::ElementsAre;

namespace {

constexpr int small = 10001;
constexpr int large = 10005;

class FleetChoicerTest : public testing::Test {
protected:
    FleetChoicerTest()
    {
        useGameData();
        Global::player = make<Player>();
        Global::player->setLevel(3); // on this level a fleet takes 30 ships
    }
    // The player is global and would otherwise still be there for the next test.
    ~FleetChoicerTest() override { Global::player = nullptr; }

    // Sets the number of ships of one kind instead of adding to it, as the old entries of that
    // kind are erased first. A count of 0 leaves an entry without ships in the list.
    static void own(int sid, int count)
    {
        Island& island = *Global::player->getIsland();
        std::erase_if(island.getTroopsArray(), [sid](const auto& troop) { return troop->getSid() == sid; });
        island.getTroopsArray().push_back(make<Troop>(sid, count));
    }
    // One kind may stand in several slots, so the sum goes over all of them.
    static int placed(const FleetChoicer& choicer, int sid)
    {
        int sum = 0;
        for (const auto& fleet : choicer.getAllChoiceFleet())
            sum += fleet->sid == sid ? fleet->num : 0;
        return sum;
    }
    static int at(const FleetChoicer& choicer, int tag)
    {
        ChoiceFleet* fleet = choicer.getChoiceFleetByTag(tag);
        return fleet ? fleet->num : 0;
    }

    // Members are built before the constructor's body runs, so the chooser exists before the
    // player does. The tests let it learn his ships later, through flashTroopCache.
    FleetChoicer choicer;
};

} // namespace

TEST_F(FleetChoicerTest, WhateverThePlayerDoesFreeAndPlacedShipsAddUpToHisOwn)
{
    // The fixed seed makes each run take the same steps, so the step number in a failure leads
    // back to the same state.
    std::mt19937 random(7);
    auto draw = [&](int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); };
    int owned[] { 50, 70, 12 };
    constexpr int sids[] { small, large, 10011 };
    for (int i = 0; i < 3; ++i)
        own(sids[i], owned[i]);
    // Nine small ships stand in the island's defence and not in its troop list. They count as the
    // player's own too, so the expected total is 50 + 9 = 59.
    Global::player->getIsland()->getDefenceFleet().push_back(make<Fleet>(small, 9, 0));
    owned[0] += 9;
    choicer.flashTroopCache();
    FleetPreset kept;
    for (int step = 0; step < 1000; ++step) {
        int tag = FleetChoicer::firstTag + draw(6);
        int kind = draw(3);
        switch (draw(9)) {
        case 0:
        case 1:
            // Asks for 1 to 40 ships, so some requests go beyond the 30 that a fleet takes without
            // a leader.
            choicer.setChoiceFleet(tag, sids[kind], 1 + draw(40));
            break;
        case 2:
            choicer.removeChoiceFleet(tag);
            break;
        case 3:
            choicer.exchangeFleet(tag, FleetChoicer::firstTag + draw(6));
            break;
        case 4:
            choicer.maxFire(draw(2));
            break;
        case 5:
            choicer.addLeader();
            break;
        case 6:
            choicer.removeLeader();
            break;
        case 7:
            // As long as nothing is kept, the present fleets are stored; after that they are
            // applied again, perhaps when the player has too few ships for them. The casts give
            // both branches the same type.
            kept.empty() ? void(kept = choicer.getFleets()) : void(choicer.applyPreset(kept));
            break;
        case 8: // the test gives the player ships, or takes some away
            // Changes the number by -10 to 10. Small ships can't fall below the 9 in the defence,
            // which own() doesn't touch, so these are subtracted again in the call below.
            owned[kind] = std::max(kind == 0 ? 9 : 0, owned[kind] + draw(21) - 10);
            own(sids[kind], owned[kind] - (kind == 0 ? 9 : 0));
            choicer.flashTroopCache();
        }
        for (int i = 0; i < 3; ++i) {
            ASSERT_EQ(choicer.getFreeNum(sids[i]) + placed(choicer, sids[i]), owned[i]) << "after step " << step;
            ASSERT_GE(choicer.getFreeNum(sids[i]), 0) << "after step " << step;
        }
        // The limit is asked for anew after each step, because leaders change it.
        for (const auto& fleet : choicer.getAllChoiceFleet())
            ASSERT_LE(fleet->num, choicer.getLimit()) << "after step " << step;
    }
}

TEST_F(FleetChoicerTest, TheStrongestShipsGoFirstAndFillSeveralPlaces)
{
    own(small, 7);
    own(large, 50);
    choicer.flashTroopCache();
    ASSERT_TRUE(choicer.maxFire(false));
    // The 50 large ships fill slot 4 with 30 and put the other 20 into slot 5. The small ones get
    // slot 6 for themselves, although slot 5 has room for 10 more.
    EXPECT_EQ(at(choicer, 4), 30);
    EXPECT_EQ(at(choicer, 5), 20);
    EXPECT_EQ(at(choicer, 6), 7);
    EXPECT_EQ(choicer.count(), 3);
}

TEST_F(FleetChoicerTest, OfShipsThatCarryTheSameTheSimplerGoFirst)
{
    constexpr int submarine = 10011; // carries half as much as the small ship
    own(small, 10);
    own(submarine, 20);
    choicer.flashTroopCache();
    const std::vector<FleetChoicer::FleetPower> ranked = choicer.resetFleetCarrying();
    ASSERT_EQ(ranked.size(), 2u);
    // 10 small ships carry as much as 20 submarines at half the load, so the order depends on the
    // rule for equals alone.
    EXPECT_EQ(ranked[0].power, ranked[1].power);
    EXPECT_EQ(ranked[0].sid, small);
}

TEST_F(FleetChoicerTest, APresetIsTakenWholeOrNotAtAll)
{
    own(small, 45);
    choicer.flashTroopCache();
    choicer.setChoiceFleet(4, small, 10);
    // Each stack keeps to the limit of 30, but together they need 50 ships, and the player has 45.
    FleetPreset twoStacks { { 4, make<ChoiceFleet>(small, 25, 4) }, { 5, make<ChoiceFleet>(small, 25, 5) } };
    EXPECT_EQ(choicer.applyPreset(twoStacks), FleetChoicer::Fit::TooFewShips);
    EXPECT_EQ(at(choicer, 4), 10);
    // Here 45 ships would be enough for the 40; it is the limit for one fleet that forbids them.
    EXPECT_EQ(choicer.applyPreset({ { 7, make<ChoiceFleet>(small, 40, 7) } }), FleetChoicer::Fit::TooManyInOne);
    twoStacks[5]->num = 20;
    // 25 + 20 takes all 45 ships. This works because the 10 that already stand in slot 4 are
    // replaced, not added to.
    EXPECT_EQ(choicer.applyPreset(twoStacks), FleetChoicer::Fit::Fits);
    EXPECT_EQ(choicer.getFreeNum(small), 0);
}

TEST_F(FleetChoicerTest, ALeaderLetsFleetsGrowAndShrink)
{
    own(small, 36);
    own(large, 20);
    choicer.flashTroopCache();
    choicer.setChoiceFleet(4, small, 30);
    choicer.setChoiceFleet(5, large, 20);
    EXPECT_TRUE(choicer.addLeader());
    // The leader raises the limit, and the 6 free small ships join the 30 by themselves.
    EXPECT_EQ(at(choicer, 4), 36);
    EXPECT_FALSE(choicer.addLeader()); // no ship is free to fill the room that another leader would make
    EXPECT_EQ(choicer.getTempLeader(), 1);
    choicer.removeLeader();
    // The 6 ships above the old limit leave the slot, while slot 5 was below it and keeps its 20.
    EXPECT_EQ(at(choicer, 4), 30);
    EXPECT_EQ(at(choicer, 5), 20);
}

TEST_F(FleetChoicerTest, ShipsThatHadNoRoomForAMomentComeBack)
{
    own(small, 50);
    choicer.flashTroopCache();
    choicer.setChoiceFleet(4, small, 30);
    for (int level : { 2, 3 }) { // as if the player took out an officer, and then placed another
        Global::player->setLevel(level);
        choicer.flashTroopCache();
        // The slot shrinks to the lower limit of level 2 and grows back on level 3 without another
        // setChoiceFleet, so the number that the player wanted has to outlast the smaller limit.
        EXPECT_EQ(at(choicer, 4), choicer.getLimit());
    }
    EXPECT_EQ(at(choicer, 4), 30);
}

TEST_F(FleetChoicerTest, ShipsThatThePlayerTakesOutDontMoveToAnotherSlot)
{
    own(small, 50);
    choicer.flashTroopCache();
    choicer.setChoiceFleet(4, small, 30);
    choicer.setChoiceFleet(5, small, 20);
    own(small, 40); // some are lost
    choicer.flashTroopCache();
    // This frees 30 ships. Slot 5 had 20 before the loss and must not grow back to that, since the
    // player has just taken these ships out.
    choicer.removeChoiceFleet(4);
    choicer.flashTroopCache();
    EXPECT_EQ(at(choicer, 5), 10);
}

TEST_F(FleetChoicerTest, FleetsAreToldByTheServersPlaces)
{
    own(small, 60);
    choicer.flashTroopCache();
    for (int tag : { 4, 7, 9 })
        choicer.setChoiceFleet(tag, small, tag);
    client::IoBuffer buffer;
    choicer.writeFleets(buffer);
    EXPECT_EQ(buffer.readByte(), 0);
    EXPECT_EQ(buffer.readByte(), 3);
    std::vector<int> told;
    for (int i = 0; i < 3; ++i) {
        told.push_back(buffer.readByte());
        EXPECT_EQ(buffer.readShort(), small);
        told.push_back(buffer.readShort());
    }
    // The fleets come from the last slot to the first, and places count from 0: tag 9 is place 5,
    // tag 7 is place 3 and tag 4 is place 0. Each slot holds as many ships as its tag says, so a
    // mixed-up pair would show.
    EXPECT_THAT(told, ElementsAre(5, 9, 3, 7, 0, 4));
    // Both conversions answer -1 one step beyond their range, which is 4 to 9 for tags and 0 to 5
    // for places.
    EXPECT_EQ(FleetChoicer::tag2index(10), -1);
    EXPECT_EQ(FleetChoicer::index2tag(6), -1);
}
