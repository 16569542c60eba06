/*
 * Tests the yard that builds and repairs ships, on an account whose refit yard has been taken
 * away. Orders go out through the handlers or through taps on the open screen, and the island's
 * numbers show when an answer has arrived. Fleets are sent to sea to see that the list follows
 * them and that losses end up among the repairs. New logins confirm that building and repairing
 * were also kept by the server.
 */
#include "dialogs/AnimationLayer.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/fleet/FleetHandler.h"
#include "game/map/AttackHandle.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/DamageShip.h"
#include "sample/island/Island.h"
#include "server/PlayerState.h"
#include "server/sea/Sea.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int refitYard = 12; // number of a building site
constexpr int smallest = 10081;
constexpr int locked = 10084; // sid of a ship that needs a refit yard

class NewShipProduceSceneTest : public PlayerStage {
protected:
    NewShipProduceSceneTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
        // The building has to go before the login, so that the client learns of an island without
        // it. That is why the account is set up here by hand.
        game.server.edit("admiral", [](practice::PlayerState& state) { state.buildings.erase(refitYard); });
        logIn("admiral");
        openScreen("NewShipProduceScene");
        pass(1);
    }
    static Island& island() { return *player().getIsland(); }
    // Counts ships, not entries, as one entry stands for several ships of a kind.
    static int damaged()
    {
        int sum = 0;
        for (const Ref<DamageShip>& ship : island().getDamageNewShipLish())
            sum += ship->getNum();
        return sum;
    }
};

} // namespace

TEST_F(NewShipProduceSceneTest, ShipsAreBuiltAtOnceAndPaidOnce)
{
    int ships = island().getFleetNumBySid(smallest);
    make<FleetHandler>()->buildStealthShips(smallest, 3);
    // The same order goes out twice before any answer can be heard. Three ships must arrive, not
    // six, and the later checks leave time for a second batch to show up.
    make<FleetHandler>()->buildStealthShips(smallest, 3);
    ASSERT_TRUE(runUntil([&] { return island().getFleetNumBySid(smallest) > ships; }));
    hearNews();
    pass(1);
    EXPECT_EQ(island().getFleetNumBySid(smallest), ships + 3);
    logInAnew();
    EXPECT_EQ(island().getFleetNumBySid(smallest), ships + 3);
}

TEST_F(NewShipProduceSceneTest, AQuickDoubleTapBuildsOnce)
{
    const int ships = island().getFleetNumBySid(smallest);
    tapOn("Ships");
    // The line with the number of ships is used to find the entry of this ship, so the number has
    // to be read before the tap.
    tapOn("You have: " + std::to_string(ships));
    pass(1);
    tapOn("Build ships");
    // Hears the answer without drawing frames, since on a busy machine these could part the two taps.
    ASSERT_TRUE(pumpUntil([&] { return island().getFleetNumBySid(smallest) > ships && !AnimationLayer::instance()->isVisible(); }));
    // Just a moment passes, so the next tap comes as quickly after the answer as the second half
    // of a double tap.
    pass(0.1f);
    const int built = island().getFleetNumBySid(smallest);
    tapOn("Build ships");
    settle();
    EXPECT_EQ(island().getFleetNumBySid(smallest), built);
}

TEST_F(NewShipProduceSceneTest, WhatIsStillLockedSaysWhy)
{
    tapOn("Ships");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains(HasSubstr("Needs: Refit Yard Lv.20")));
    // Goes past the screen, which wouldn't offer this ship, so the order itself has to fail.
    make<FleetHandler>()->buildStealthShips(locked, 1);
    pass(1);
    EXPECT_EQ(island().getFleetNumBySid(locked), 0);
}

TEST_F(NewShipProduceSceneTest, TheListFollowsWhoSailsAndComesHome)
{
    constexpr int oilIsland = 201;
    tapOn("Ships");
    FleetChoicer fleet;
    fleet.flashTroopCache();
    fleet.setChoiceFleet(4, smallest, 5);
    // Stored before the fleet leaves. The same text has to come back at the end, when all five
    // ships are home.
    const std::string atHome = "You have: " + std::to_string(island().getFleetNumBySid(smallest));
    int target = player().getIsLandIndex() + 1;
    // Looks onward from the player's own island until the map gives the wanted kind.
    while (practice::Sea::islandOn(target) != oilIsland)
        ++target;
    make<AttackHandle>()->attack(target, fleet, AttackHandle::Attack, 100);
    auto hurry = [] { make<FleetHandler>()->hurry(island().getActionFleet().front()->getId()); };
    // Checks for an empty list first, as front() needs an element and the fleet may not have left
    // yet or may already be home.
    auto does = [](int type) { return !island().getActionFleet().empty() && island().getActionFleet().front()->getType() == type; };
    ASSERT_TRUE(runUntil([&] { return does(PlayerEvent::Travel); }));
    // The number at home has dropped by the five that sail, and these are named separately. With
    // 20 ships it would read 15 (+5 at sea).
    EXPECT_TRUE(waitFor("You have: " + std::to_string(island().getFleetNumBySid(smallest)) + " (+5 at sea)"));
    hurry();
    ASSERT_TRUE(runUntil([&] { return does(PlayerEvent::Stay); }));
    // The fleet is called back once it stays at the island. The trip home is a new event, so it
    // needs a second hurry.
    make<FleetHandler>()->recall(island().getActionFleet().front()->getId());
    ASSERT_TRUE(runUntil([&] { return does(PlayerEvent::Return); }));
    hurry();
    ASSERT_TRUE(runUntil([] { return island().getActionFleet().empty(); }));
    EXPECT_TRUE(waitFor(atHome));
}

TEST_F(NewShipProduceSceneTest, ShipsLostAtSeaWaitForThisYard)
{
    FleetChoicer fleet;
    fleet.flashTroopCache();
    fleet.setChoiceFleet(4, smallest, 10);
    int target = player().getIsLandIndex() + 1;
    // The order of the two conditions matters: the garrison is asked for just where the first
    // number is at most 600. Five or more entries in it make losses likely to show.
    while (practice::Sea::islandOn(target) > 600 || practice::Sea::garrisonOf(target).size() < 5)
        ++target;
    int broken = damaged();
    // There are two lists of damaged ships. The losses have to appear in the one that damaged()
    // sums up, while this one keeps its size.
    std::size_t usual = island().getDamageShipList().size();
    make<AttackHandle>()->attack(target, fleet, AttackHandle::Attack, 100);
    ASSERT_TRUE(runUntil([] { return !island().getActionFleet().empty(); }));
    make<FleetHandler>()->hurry(island().getActionFleet().front()->getId());
    ASSERT_TRUE(runUntil([&] { return damaged() > broken; }));
    EXPECT_EQ(island().getDamageShipList().size(), usual);
}

TEST_F(NewShipProduceSceneTest, RepairsCostGemsAndAllCanBeTakenBack)
{
    int ships = island().getShipsNumBySid(smallest);
    int broken = damaged();
    // The account already has damaged ships at the start. Without them, the repair would have
    // nothing to prove.
    ASSERT_GT(broken, 0);
    std::int64_t gems = player().getGemNum();
    tapOn("Repairs");
    tapOn("All");
    // The second tap takes the whole choice back, so Repair has nothing to do and no gems may go.
    tapOn("All");
    tapOn("Repair");
    pass(0.5f);
    EXPECT_EQ(player().getGemNum(), gems) << "nothing was chosen";
    std::int64_t price = 0;
    // The price is worked out from the full number of each entry, since everything is going to be
    // chosen.
    for (const Ref<DamageShip>& ship : island().getDamageNewShipLish())
        price += ship->getRepairGembyNum(ship->getNum());
    tapOn("All");
    fire(Island::eventTroops); // the chosen repairs stay chosen when another ship is built
    tapOn("Repair");
    pass(0.5f);
    // The first tap on Repair asks for confirmation and this one gives it.
    tapOn("Repair");
    // Waits for both changes, as the ships and the gems needn't arrive at the same moment.
    ASSERT_TRUE(runUntil([&] { return damaged() == 0 && player().getGemNum() < gems; }));
    EXPECT_EQ(player().getGemNum(), gems - price);
    EXPECT_EQ(island().getShipsNumBySid(smallest), ships + broken);
    EXPECT_TRUE(waitFor("All your ships are in perfect shape."));
    logInAnew();
    EXPECT_EQ(damaged(), 0);
}
