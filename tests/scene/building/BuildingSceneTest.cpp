/*
 * Builds, produces, researches and cancels on a practice server, partly by taps on the building
 * screens and partly by direct calls to the handlers, and checks the player's buildings, queues,
 * ships and gems. A request is sent first; the test then waits until the answer or news from the
 * server have changed the island, and compares. Many tests let logins, lost or late answers and
 * finished jobs fall at awkward moments, to show that nothing is paid, delivered or cancelled
 * twice. Buildings and orders can be replaced by other objects meanwhile, so at and queue look
 * them up anew at each call.
 */
#include "scene/building/BuildingScene.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "common/ServiceSid.h"
#include "dialogs/AnimationLayer.h"
#include "engine/scene/Director.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingSite.h"
#include "game/building/ProduceHandler.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/building/BuildingConvertScene.h"
#include "scene/building/JobQuestions.h"
#include "scene/building/SpeedUp.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::Director;
using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int tradeHouse = 1; // sites of buildings
constexpr int researchCentre = 2;
constexpr int shipyard = 10;
// The tests also use the next number, smallestShip + 1, as a second kind of ship.
constexpr int smallestShip = 10001;

class BuildingSceneTest : public PlayerStage {
protected:
    // Gives null for a site without a building, which ANewMineClosesItsOffer relies on.
    Ref<Building> at(int site) const { return Ref<Building>(player().getIsland()->getBuildingByIndex(site)); }
    // Works for sites whose building produces something; for others the cast to a reference
    // throws. The result refers into the building itself, so use it at once and don't keep it over
    // a login or over news.
    const std::vector<Ref<Product>>& queue(int site) const { return dynamic_cast<Produce&>(*at(site)).getProduceQueue(); }
    // Site and type are different numbers: the shipyard stands on site 10 and has type 6. A free
    // site is opened with type 0. The second that passes gives the screen time to appear.
    void openScreenOf(const char* name, int site, int type)
    {
        auto which = make<BuildingSite>(site, type);
        openScreen(name, which.get());
        pass(1);
    }
};

} // namespace

TEST_F(BuildingSceneTest, ABuildingGrowsAndIsFinishedForGems)
{
    openScreenOf("ResourceScene", tradeHouse, 5);
    int level = at(tradeHouse)->getLevel();
    std::int64_t experience = player().getExp();
    // Read before the upgrade, because this is the amount that the finished step has to add to the
    // player's experience.
    int promised = at(tradeHouse)->getExpReward();
    EXPECT_THAT(texts(), Contains(Global::translate("building_experience", promised)));
    tapOn("Upgrade");
    ASSERT_TRUE(runUntil([&] { return at(tradeHouse)->isUpgrading(); }));
    hearNews();
    pass(1);
    std::int64_t gems = player().getGemNum();
    tapOn("Speed up");
    pass(0.5f);
    tapOn("Skip");
    // Waits for level and gems together, since the server can tell the gems that are left in news
    // of their own.
    ASSERT_TRUE(runUntil([&] { return at(tradeHouse)->getLevel() == level + 1 && player().getGemNum() < gems; }));
    EXPECT_FALSE(at(tradeHouse)->isUpgrading());
    EXPECT_EQ(player().getExp(), experience + promised);
    // Compares what the client has worked out for itself with what the server sends at a fresh
    // login.
    expectSameAfterNewLogin();
}

TEST_F(BuildingSceneTest, WhoGoesOnTappingOnUpgradeIsAskedBeforeHePays)
{
    // Switches the question before paying on, so that a stray tap on "Speed up" can at most open
    // it.
    Global::setNeedPrompt(SpeedUp::Buildings, true);
    openScreenOf("ResourceScene", tradeHouse, 5);
    const std::int64_t gems = player().getGemNum();
    for (int taps = 0; taps < 6; ++taps) { // meanwhile "Speed up" takes the place of "Upgrade"
        // Taps a fixed point and not a label, because the button under the finger changes. The
        // first tap starts the upgrade, and the later ones must not cost gems.
        tap({ 320, 60 });
        pass(0.7f);
    }
    hearNews();
    EXPECT_TRUE(at(tradeHouse)->isUpgrading());
    EXPECT_EQ(player().getGemNum(), gems);
    tapOn("Skip");
    EXPECT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
}

TEST_F(BuildingSceneTest, TheScreenTellsTheUsualTimeOnceABonusHasEnded)
{
    // The bonus ends ten seconds from now on the server's clock. The client hears of it at the new
    // login.
    game.server.edit("anna", [](practice::PlayerState& state) { state.services[ServiceSid::masterBuilder] = state.clock + 10; });
    logInAnew();
    openScreenOf("ResourceScene", tradeHouse, 5);
    const int shortened = at(tradeHouse)->getUpgradeTime(&player(), false);
    EXPECT_TRUE(isShown(str_kit::getTimeString(shortened)));
    // One second more than the bonus lasts. The screen has to change its text by itself, as
    // nothing is tapped meanwhile.
    pass(11);
    const int usual = at(tradeHouse)->getUpgradeTime(&player(), false);
    // Makes sure that the two times differ; otherwise the last check could pass with the old text
    // still on the screen.
    EXPECT_GT(usual, shortened);
    EXPECT_TRUE(isShown(str_kit::getTimeString(usual)));
}

TEST_F(BuildingSceneTest, WhatHasNoPlaceYetTellsFromWhichLevelOn)
{
    openScreenOf("AdvancedBuildingScene", 13, 15); // a daily task can open the screen of a yard whose site is still closed
    EXPECT_THAT(texts(), Contains("Lv.15"));
    EXPECT_THAT(texts(), Contains("Lv." + std::to_string(player().getIsland()->getCommandLevel())));
    tapOn(Global::translate("startBuild")); // the button is grey, but a tap tells why
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Needs Command Centre Lv.15"));
    // The level needed depends on the type of building: the refit yard asks for 5, the yard above
    // for 15.
    constexpr int opensAt = 5;
    EXPECT_EQ(player().getIsland()->levelRequireType(Building::RefitYard), opensAt);
}

TEST_F(BuildingSceneTest, ATechnologyIsResearchedFromItsRow)
{
    openScreenOf("TechnologyScene", researchCentre, 8);
    tapOn("Research"); // opens the page with technologies
    pass(1);
    tapOn("Double Entry");
    pass(1);
    // The same label as before, but now it belongs to the chosen technology and places the order.
    tapOn("Research");
    EXPECT_TRUE(runUntil([&] { return queue(researchCentre).size() == 1; }));
}

TEST_F(BuildingSceneTest, TheWorkshopMakesOnePieceUnlessMoreAreWanted)
{
    constexpr int workshop = 5;
    game.server.edit("anna", [&](practice::PlayerState& state) {
        // The workshop has to be put on its site first, and full stores keep the price from
        // getting in the way.
        state.buildings[workshop] = { .sid = 9, .level = 3 };
        state.resources.fill(1'000'000);
    });
    logInAnew();
    openScreenOf("PropBuildingScene", workshop, 9);
    tapOn(Global::translate("startProduceProp"));
    pass(1);
    tapOn(Global::translate("sample_prop_name_2001"));
    pass(1);
    tapOn(Global::translate("synthese"));
    ASSERT_TRUE(runUntil([&] { return queue(workshop).size() == 1; }));
    // No amount was chosen, so the order must be for one piece.
    EXPECT_EQ(queue(workshop).front()->count, 1);
}

TEST_F(BuildingSceneTest, ShipsAreOrderedOnceAndAnOrderThatIsDoneIsNotPaidFor)
{
    openScreenOf("ChuanWuScene", shipyard, 6);
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 3);
    // Sent before the first request is answered, as by a double tap. It must not count: the queue
    // ends with one order of 3, not with two orders or with 6 ships.
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 3);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    EXPECT_EQ(queue(shipyard).front()->count, 3);
    expectSameAfterNewLogin();

    std::int64_t gems = player().getGemNum();
    // The Ref keeps the order alive after the queue has dropped it, so that it can still be handed
    // to the handler.
    Ref<Product> order = queue(shipyard).front();
    make<ProduceHandler>(shipyard)->cancelProduce(order);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).empty(); }));
    make<ProduceHandler>(shipyard)->produceGemConsumer(order);
    // No change is expected, so there is nothing to wait for; the second just gives a wrong
    // payment time to show.
    pass(1);
    EXPECT_EQ(player().getGemNum(), gems);
}

TEST_F(BuildingSceneTest, ACancelledOrderGoesAlsoWhereEarlierNewsHaveReplacedIt)
{
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 3);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    make<ProduceHandler>(shipyard)->cancelProduce(queue(shipyard).front());
    // Refers to the place in the queue itself, so the next line swaps the order there for an equal
    // copy. The handler still holds the old object and must recognise the order by its content,
    // not by its address.
    Ref<Product>& order = dynamic_cast<Produce&>(*at(shipyard)).getProduceQueue().front();
    order = make<Product>(*order); // as news do that the server has written before it reads the request
    ASSERT_TRUE(runUntil([&] { return countEvents(ProduceHandler::eventCancelled) > 0; }));
    EXPECT_TRUE(queue(shipyard).empty());
}

TEST_F(BuildingSceneTest, AsAnOrderEndsNoOtherIsCancelledInItsPlace)
{
    // The amounts 1 and 2 tell the orders apart later. Waiting for each one fixes their sequence
    // in the queue.
    for (int count = 1; count <= 2; ++count) {
        make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, count);
        ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == static_cast<std::size_t>(count); }));
    }
    const Ref<Product> first = queue(shipyard).front();
    // finishTime is in seconds, the clock moves in milliseconds: 60 seconds left become 60000. The
    // first order is then over on the clock while the client may still list it.
    client::advanceClock((first->finishTime - client::currentTimeSeconds()) * 1000LL); // the game notes the end up to a second later
    make<ProduceHandler>(shipyard)->cancelProduce(first);
    hearNews();
    pass(1);
    ASSERT_EQ(queue(shipyard).size(), 1u);
    // The order of 2 is left. A cancellation that took whatever stands first in the queue would
    // have removed it.
    EXPECT_EQ(queue(shipyard).front()->count, 2);
}

TEST_F(BuildingSceneTest, TheQuestionAboutAnOrderGoesWithIt)
{
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 2);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    openScreenOf("ChuanWuScene", shipyard, 6);
    tapOn(Global::translate("chuanwu_scene_process"));
    pass(1);
    // The button to cancel has no text to tap on, so its position on the screen is used.
    constexpr engine::Point cancelOrder { 579, 776 };
    const std::string question = Global::translate("ship_produce_cancel_prompt");
    // While this mark is set, a tap on cancel must answer that the production is finished and ask
    // nothing.
    player().setProductionStatus(true); // another order stood here until a moment ago
    tap(cancelOrder);
    EXPECT_TRUE(waitFor(Global::translate("production_finish")));
    EXPECT_THAT(texts(), testing::Not(Contains(question)));
    pass(1);
    player().setProductionStatus(false);
    tap(cancelOrder);
    ASSERT_TRUE(waitFor(question));
    // Ends the order while the question is still open. The question has to close along with it.
    make<ProduceHandler>(shipyard)->produceGemConsumer(queue(shipyard).front());
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).empty(); }));
    EXPECT_THAT(texts(), testing::Not(Contains(question)));
}

TEST_F(BuildingSceneTest, AHurriedOrderIsDeliveredOnce)
{
    int ships = player().getIsland()->getFleetNumBySid(smallestShip);
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 5);
    ASSERT_TRUE(runUntil([&] { return !queue(shipyard).empty(); }));
    make<ProduceHandler>(shipyard)->produceGemConsumer(queue(shipyard).front());
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).empty(); }));
    // Both the news and the answer report the finished order. The pause leaves time for a second
    // delivery, which would show as ships + 10.
    pass(0.5f);
    EXPECT_EQ(player().getIsland()->getFleetNumBySid(smallestShip), ships + 5);
}

TEST_F(BuildingSceneTest, OfTwoLikeOrdersOneIsHurriedWhicheverComesFirstNewsOrAnswer)
{
    // Two orders of the same ship and amount, so neither can be told from the other by what it
    // makes.
    for (int order = 1; order <= 2; ++order) {
        make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 5);
        ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == static_cast<std::size_t>(order); }));
    }
    int ships = player().getIsland()->getFleetNumBySid(smallestShip);
    // Delays the answer alone. The news then takes the first order off the queue before the answer
    // to the same request arrives.
    game.server.misbehave(practice::Fault::DelayReply, 1, ServerPort::building);
    make<ProduceHandler>(shipyard)->produceGemConsumer(queue(shipyard).front());
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    pass(0.5f);
    // Waits for the delayed answer, which must not take another order off the queue.
    ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    EXPECT_EQ(queue(shipyard).size(), 1);
    EXPECT_EQ(player().getIsland()->getFleetNumBySid(smallestShip), ships + 5);
}

// The question for gems can still be open after the new login, with the old order.
TEST_F(BuildingSceneTest, AnOrderCanBeHurriedAfterANewLogin)
{
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 5);
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip + 1, 5);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 2; }));
    // Belongs to the time before the login, which gives the player new objects. The handler has to
    // find the matching order for it.
    Ref<Product> order = queue(shipyard).front();
    logInAnew();
    make<ProduceHandler>(shipyard)->produceGemConsumer(order);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    hearNews(); // the server tells how many gems are left
    std::int64_t gems = player().getGemNum();
    // The same order a second time: it is done already, so it must neither cost gems nor hurry the
    // other order in its place.
    make<ProduceHandler>(shipyard)->produceGemConsumer(order);
    pass(1);
    EXPECT_EQ(player().getGemNum(), gems);
    EXPECT_EQ(queue(shipyard).size(), 1);
}

TEST_F(BuildingSceneTest, WhatIsHurriedAsTheLineBreaksIsPaidOnce)
{
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 5);
    make<BuildHandler>(5, tradeHouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return !queue(shipyard).empty() && at(tradeHouse)->isUpgrading(); }));
    int ships = player().getIsland()->getFleetNumBySid(smallestShip);
    int level = at(tradeHouse)->getLevel();
    std::int64_t gems = player().getGemNum();
    // The order of 5 ships costs as much as one minute. For the building, adding 59 rounds up to
    // whole minutes: 60 seconds give 119 / 60 = 1, and 61 seconds give 120 / 60 = 2.
    int price = Global::gemConsume(1) + Global::gemConsume((at(tradeHouse)->getBuildTime() + 59) / 60);
    for (int order = 0; order < 2; ++order) {
        // The request goes out just before the new login and its answer is cut off. The server has
        // done and charged the work, but the client learns of it only by logging in. One answer is
        // cut per round, so each kind of job gets a round of its own.
        logInAnew([&] {
            game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::building);
            if (order == 0)
                make<ProduceHandler>(shipyard)->produceGemConsumer(queue(shipyard).front());
            else
                make<BuildHandler>(5, tradeHouse)->accelerateBuild();
        });
    }
    EXPECT_TRUE(queue(shipyard).empty());
    EXPECT_EQ(player().getIsland()->getFleetNumBySid(smallestShip), ships + 5);
    EXPECT_EQ(at(tradeHouse)->getLevel(), level + 1);
    // Each job is charged once. Sending either again after the login would lower the gems further.
    EXPECT_EQ(player().getGemNum(), gems - price);
}

TEST_F(BuildingSceneTest, TheGuardsOfThePortAreAsManyAsCanBeLed)
{
    openScreenOf("CityDefenceScene", shipyard, 6);
    tapOn("Ships");
    pass(1);
    EXPECT_THAT(texts(), Contains(Global::translate("currentNum") + "40/" + std::to_string(player().getTroopTakeNum())));
}

TEST_F(BuildingSceneTest, ANewMineClosesItsOffer)
{
    constexpr int freeSite = 20;
    openScreenOf("CreateBuildingScene", freeSite, 0);
    choose("Metal Mine (you have 1)");
    // Keeps the texts as they are before the mine is built, among them the number of mines and the
    // costs.
    const std::vector<std::string> offer = texts();
    make<BuildHandler>(1, freeSite)->startBuild();
    ASSERT_TRUE(runUntil([&] { return at(freeSite) != nullptr; }));
    // Tells the screen of changed resources while the offer is still closing. It must not redraw
    // itself with the figures for a further mine.
    fire(Island::eventResources);
    EXPECT_EQ(texts(), offer) << "its costs go with it as they were";
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Choose a mine")));
}

// Otherwise the player would be offered a site that is taken, or once more what he has just paid for.
TEST_F(BuildingSceneTest, TheScreenOfABuildingThatHasGoneClosesAlsoIfTheAnswerIsLost)
{
    // Being static, these can be used in the lambdas below without a capture, even where a
    // reference to them is taken.
    static constexpr int mine = 20, otherYard = 11;
    game.server.edit("anna", [](practice::PlayerState& state) {
        state.buildings[mine] = { .sid = 1, .level = 3 };
        state.buildings[otherYard] = state.buildings[shipyard];
        state.resources.fill(1'000'000);
    });
    logInAnew();
    openScreenOf("ChuanWuScene", shipyard, 6);
    // The server carries out the change, but the client gets no answer to it. The screen must
    // still close, or it would go on offering to build on this site.
    loseTheAnswer([] { make<BuildHandler>(6, shipyard)->covertBuild(14); }, ServerPort::building);
    pass(1);
    EXPECT_FALSE(isShown(Global::translate("startBuild")));

    BuildingConvertScene::openFor(mine);
    pass(1);
    // Turns the building of type 1 into one of type 3. The next step opens and removes it as type
    // 3, so these steps must stay in this order.
    loseTheAnswer([] { make<BuildHandler>(1, mine)->covertBuild(3); }, ServerPort::building);
    pass(1);
    EXPECT_FALSE(isShown(Global::translate("buildingConvert_convert")));

    openScreenOf("ResourceScene", mine, 3);
    loseTheAnswer([] { make<BuildHandler>(3, mine)->removeBuild(); }, ServerPort::building);
    pass(1);
    EXPECT_FALSE(isShown(Global::translate("startBuild")));
}

TEST_F(BuildingSceneTest, ARefusalIsTold)
{
    std::size_t ordered = 0;
    for (int technology : { 201, 202, 203, 205 }) {
        ++ordered;
        make<ProduceHandler>(researchCentre)->produce(ProduceHandler::Research, technology, 1);
        // Stops waiting as soon as the order is queued or a refusal is reported, so the loop need
        // not know how many orders fit.
        runUntil([&] { return queue(researchCentre).size() == ordered || countEvents(BuildHandler::eventQueueFull) > 0; });
    }
    // A fifth order. If one of the four before was refused already, its event has been counted and
    // the wait is met at once.
    make<ProduceHandler>(researchCentre)->produce(ProduceHandler::Research, 212, 1);
    EXPECT_TRUE(runUntil([&] { return countEvents(BuildHandler::eventQueueFull) > 0; }));
}

TEST_F(BuildingSceneTest, WhatThePlayerLooksAtStaysOpenWhenNewsCome)
{
    openScreenOf("ChuanWuScene", shipyard, 6);
    tapOn("Ships");
    pass(1);
    tapOn("Bulldog");
    pass(1);
    ASSERT_THAT(texts(), Contains("Build ships"));
    // No "1" may be visible beforehand, or finding one at the end would prove nothing about the
    // slider.
    ASSERT_THAT(texts(), Not(Contains("1")));
    touches.began(0, { 460, 346 }); // on the slider
    touches.moved(0, { 320, 346 });
    // Reports replaced buildings in the middle of the drag, with the finger still down. The page
    // must stay open and keep the slider that the finger holds, so that the next move still
    // reaches it.
    fire(BuildHandler::eventReplaced);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Build ships"));
    touches.moved(0, { 180, 346 });
    touches.ended(0, { 180, 346 });
    EXPECT_THAT(texts(), Contains("1")) << "the slider no longer follows the finger";
}

TEST_F(BuildingSceneTest, AQuestionThatOutlivesItsJobCancelsNothing)
{
    make<BuildHandler>(5, tradeHouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return at(tradeHouse)->isUpgrading(); }));
    // Opens the question whether to cancel the upgrade. The job is then finished behind it, before
    // the player answers.
    JobQuestions::cancel(tradeHouse);
    pass(0.5f);
    make<BuildHandler>(5, tradeHouse)->accelerateBuild();
    ASSERT_TRUE(runUntil([&] { return !at(tradeHouse)->isUpgrading(); }));
    pass(1);
    // Read after the upgrade has ended, so a cancellation that still went through would show as a
    // different level.
    const int level = at(tradeHouse)->getLevel();
    tapOn("Confirm");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains(Global::translate("production_finish")));
    pass(1);
    EXPECT_EQ(at(tradeHouse)->getLevel(), level);
}

// A player who presses the back key right after an order still gets what he has paid for.
TEST_F(BuildingSceneTest, AnOrderCountsWithoutItsScreen)
{
    openScreenOf("ChuanWuScene", shipyard, 6);
    make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, 2);
    // Takes the screen away before the answer can arrive. The order must reach the player's queue
    // without any screen to receive it.
    Director::instance().getRunningScene()->removeAllChildren();
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 1; }));
    expectSameAfterNewLogin();
}

TEST_F(BuildingSceneTest, FriendsCanBeAskedAgainWhenTheServerHasEndedTheJob)
{
    // Refers to the player's own list and not to a copy, so the waits below see it change.
    auto& asked = player().getRequestBuildingArray();
    make<BuildHandler>(5, tradeHouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return at(tradeHouse)->isUpgrading(); }));
    make<BuildHandler>(5, tradeHouse)->helpBuild();
    ASSERT_TRUE(runUntil([&] { return !asked.empty(); }));
    // Sets the end of the job to the present moment, so the server finishes it by itself. The
    // client must then forget that help was asked for, or the next job on this site could not get
    // any.
    game.server.edit("anna", [](practice::PlayerState& state) { state.buildings[tradeHouse].endsAt = state.clock; });
    EXPECT_TRUE(runUntil([&] { return asked.empty(); }));
}

// After he has asked his friends, a player can hurry an order, so the game remembers the request even if he has no
// friends.
TEST_F(BuildingSceneTest, WhoHasNoFriendsReadsThatAsHeAsksThem)
{
    make<BuildHandler>(5, tradeHouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return at(tradeHouse)->isUpgrading(); }));
    openScreenOf("ResourceScene", tradeHouse, 5);
    tapOn("Ask friends");
    EXPECT_TRUE(waitFor(Global::translate("you_have_no_friend")));
    EXPECT_TRUE(player().getBuildIsRequest(tradeHouse));
}

TEST_F(BuildingSceneTest, FriendsCanBeAskedForEachOrder)
{
    for (int count : { 1, 2 })
        make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, count);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 2; }));
    // Help is asked for by the number of the ship, while the client marks the request for the
    // whole site.
    make<ProduceHandler>(shipyard)->requestHelp(smallestShip);
    ASSERT_TRUE(runUntil([&] { return player().getPropIsRequest(shipyard); }));
    // Finishes the first order in the client alone, without the server. The mark must go with that
    // order, although another one of the same ship still waits.
    dynamic_cast<Produce&>(*at(shipyard)).produceFinishRightNow(&player());
    EXPECT_EQ(queue(shipyard).size(), 1u);
    EXPECT_FALSE(player().getPropIsRequest(shipyard));
}

TEST_F(BuildingSceneTest, FriendsCanBeAskedAgainWhenTheyHaveEndedAnOrder)
{
    for (int count : { 20, 21 })
        make<ProduceHandler>(shipyard)->produce(ProduceHandler::Ships, smallestShip, count);
    ASSERT_TRUE(runUntil([&] { return queue(shipyard).size() == 2; }));
    make<ProduceHandler>(shipyard)->requestHelp(smallestShip);
    ASSERT_TRUE(runUntil([&] { return player().getPropIsRequest(shipyard); }));
    // Just the first order ends here, this time on the server. The second one stays, so the mark
    // cannot vanish merely because the queue is empty.
    game.server.edit("anna", [](practice::PlayerState& state) { state.buildings[shipyard].orders.front().endsAt = state.clock; });
    EXPECT_TRUE(runUntil([&] { return !player().getPropIsRequest(shipyard); }));
}

TEST_F(BuildingSceneTest, HelpThatIsRefusedIsNotAskedForAgain)
{
    make<ProduceHandler>(shipyard)->requestHelp(smallestShip); // the server refuses, since there is no order to help with
    // The refusal leaves the site marked as asked, just as a request that went through does.
    EXPECT_TRUE(runUntil([&] { return player().getPropIsRequest(shipyard) != 0; }));
}

TEST_F(BuildingSceneTest, ShipsAreMadeOfOtherShips)
{
    constexpr int refitYard = 12;
    constexpr int advanceYard = 13;
    constexpr int bestShip = 10007;
    constexpr int flagship = 10071;
    game.server.edit("anna", [&](practice::PlayerState& state) {
        state.buildings[refitYard] = { .sid = 14, .level = 3 };
        state.buildings[advanceYard] = { .sid = 15, .level = 1 };
        // Enough for both orders with some ships to spare, so the test can see exactly how many
        // are used up.
        state.ships = { { smallestShip, 10 }, { bestShip, 6 } };
        state.resources.fill(1'000'000);
    });
    logInAnew();
    auto owned = [this](int sid) { return player().getIsland()->getFleetNumBySid(sid); };
    make<ProduceHandler>(refitYard)->produce(ProduceHandler::Refit, smallestShip + 1, 4);
    make<ProduceHandler>(advanceYard)->produce(ProduceHandler::Advance, flagship, 1);
    ASSERT_TRUE(runUntil([&] { return queue(refitYard).size() == 1 && queue(advanceYard).size() == 1; }));
    // The old ships go when the order is placed, not when it is done. Refitting 4 takes 4 of the
    // 10 and leaves 6; the flagship takes 5 of the 6 best ships and leaves 1.
    ASSERT_TRUE(runUntil([&] { return owned(smallestShip) == 6 && owned(bestShip) == 1; }));
    make<ProduceHandler>(refitYard)->produceGemConsumer(queue(refitYard).front());
    make<ProduceHandler>(advanceYard)->produceGemConsumer(queue(advanceYard).front());
    EXPECT_TRUE(runUntil([&] { return owned(smallestShip + 1) == 4 && owned(flagship) == 1; }));
}
