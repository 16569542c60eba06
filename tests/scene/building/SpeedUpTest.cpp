/*
 * Checks against a practice server what it costs to finish a running job with gems, when the offer
 * disappears and how much is really taken. A table describes the kinds of job, and several tests
 * walk through it with the same steps: begin() prepares the server and logs in, open() shows the
 * screen, press() taps the button for gems, wait() lets time pass and leave() clears the screen.
 * begin() has to come first, because showFleet() and wait() depend on the duration it stores. Two
 * tests call SpeedUp directly instead, with a time or a price that they control.
 */
#include "scene/building/SpeedUp.h"
#include "client/ClientHelpers.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/building/BuildingSite.h"
#include "game/building/ProduceHandler.h"
#include "game/core/Openable.h"
#include "game/fleet/MultFleetChoicer.h"
#include "game/map/AttackHandle.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/port/ProsperousScene.h"
#include "server/RealmState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/crossserver/CrownState.h"
#include "server/sea/Sea.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"

#include <regex>

using engine::make;

namespace {

constexpr int tradeHouse = 1, shipyard = 10; // sites of buildings
constexpr int smallestShip = 10001;
constexpr engine::Point buttonOfFirstOrder { 511, 766 };

// Anna has a job of each kind running at the same time, and gems to finish them all.
class SpeedUpTest : public FightStage<PlayerStage> {
protected:
    struct Kind {
        const char* name;
        void (SpeedUpTest::*show)();
        const char* button; // null for the button of the first order, which has no text
        const char* yes;
        SpeedUp::Kind question = SpeedUp::NoKind; // the kind of question that players can switch off
    };
    // The bound is left open here; it comes from the definition below the class, which the loops
    // of the tests can already see.
    static const Kind kinds[];

    // Bob has to exist before begin() runs, because begin() looks him up by name and uses the
    // result at once.
    SpeedUpTest() { game.server.addAccount("bob", "bob", { "Bob" }); }
    // Works in two edits with a login after each. The second edit fetches Anna's Leviathan with
    // at(), which needs an existing entry, so the first one makes its visit due and logs in before
    // that.
    void begin(int seconds)
    {
        game.server.edit("anna", [](practice::PlayerState& anna) {
            anna.level = 25;
            anna.ships = { { smallestShip, 1000 } };
            anna.part<practice::HauntedState>().nextAt = 0;
        });
        logInAnew();
        game.server.edit("anna", [seconds](practice::PlayerState& anna) {
            // One moment serves for the building, the order, the arena, the crown and the
            // Leviathan. A voyage doesn't exist yet, so showFleet() sets its end later, and
            // prosperity has no end at all, so wait() moves it by hand.
            const int end = client::currentTimeSeconds() + seconds;
            const std::vector<practice::FleetState> fleets { { smallestShip, 50, 0 } };
            anna.resources[practice::PlayerState::Gems] = 5000;
            anna.prosperity = anna.mostProsperity - mostMissing;
            anna.buildings[tradeHouse].seconds = seconds;
            anna.buildings[tradeHouse].endsAt = end;
            anna.buildings[shipyard].orders = { { smallestShip, 1, seconds, end } };
            anna.part<practice::ArenaState>().fleets = fleets;
            anna.part<practice::ArenaState>().waitsUntil = anna.part<practice::CrownFighterState>().waitsUntil = end;
            const int bob = anna.realm->find("Bob")->id;
            anna.realm->part<practice::ArenaRankingState>().places = { bob, anna.id };
            anna.realm->part<practice::CrownState>().king = bob;
            anna.realm->part<practice::CrownState>().fleets = fleets;
            // The wait before the next strike is kept with the Leviathan under the player's id,
            // not in Anna's own state.
            practice::HunterState& hunter
                = anna.realm->part<practice::LeviathansState>().all.at(anna.part<practice::HauntedState>().leviathan).hunters[anna.id];
            hunter.fleets = fleets;
            hunter.waitsUntil = end;
        });
        m_seconds = seconds;
        logInAnew();
    }
    // toldPrice() takes the first price it finds among the texts, so a screen left over from one
    // kind could answer for the next.
    void leave()
    {
        scene = engine::Scene::create();
        director.replaceScene(scene);
        settle();
    }
    // Lets the clock run, and brings prosperity to where it would be by then.
    void wait(int seconds)
    {
        constexpr int silence = 5; // seconds; after a much longer silence, the game would give up the connection
        // Moves in whole steps: wait(60) makes 12 of them and wait(45) makes 9, while a number
        // that 5 doesn't divide is rounded up, so that 7 would become 10.
        for (; seconds > 0; seconds -= silence) {
            client::advanceClock(1000LL * silence);
            hearNews();
        }
        game.server.edit("anna", [this](practice::PlayerState& anna) {
            // After begin(345), half of the missing 40 points have come back, so the price falls
            // but stays above 0. After begin(40), nothing is missing any more and the offer has to
            // go.
            anna.prosperity = anna.mostProsperity - (m_seconds > 60 ? mostMissing / 2 : 0);
            anna.news.prosperity = true;
        });
        hearNews();
        pass(0.1f);
    }
    using PlayerStage::open;
    // Without the using declaration above, this overload would hide those of the base class, which
    // showArena() and openSite() call.
    void open(const Kind& kind)
    {
        (this->*kind.show)();
        settle();
    }
    void press(const Kind& kind)
    {
        kind.button ? tapOn(kind.button) : tap(buttonOfFirstOrder);
        settle();
    }
    // The price in the question, or beside the time that is left; 0 if the screen shows no price.
    int toldPrice() const
    {
        // Only the digits are captured: "for 12 gems" gives 12, and so does ", 12 gems". A number
        // of gems without "for" or a comma before it doesn't count as a price.
        static const std::regex price(R"((?:for|,)\s(\d+)\sgems?)");
        for (const std::string& text : texts())
            if (std::smatch found; std::regex_search(text, found, price))
                return std::stoi(found[1]);
        return 0;
    }

    void showBuilding() { openSite("ResourceScene", tradeHouse, 5); }
    // A failed ASSERT leaves only this helper, not the test that called it, so the test's own
    // checks still run afterwards.
    void showShips()
    {
        make<ProduceHandler>(shipyard)->requestHelp(smallestShip); // the row offers the button for gems only after friends were asked
        ASSERT_TRUE(runUntil([] { return player().getPropIsRequest(shipyard); }));
        openSite("ChuanWuScene", shipyard, 6);
        choose("Orders");
    }
    void showFleet()
    {
        constexpr int oilIsland = 201;
        int target = player().getIsLandIndex() + 1;
        while (practice::Sea::islandOn(target) != oilIsland)
            ++target;
        FleetChoicer fleet;
        fleet.flashTroopCache();
        fleet.setChoiceFleet(4, smallestShip, 5);
        make<AttackHandle>()->attack(target, fleet, AttackHandle::Attack, 100);
        // The edit below changes the first voyage in the list, so the fleet must be on its way
        // before that.
        ASSERT_TRUE(runUntil([] { return !player().getIsland()->getActionFleet().empty(); }));
        // The voyage has a duration of its own. It is replaced by that of begin(), so that the
        // fleet is as far from its goal as the other jobs, and the new login tells the client.
        game.server.edit(
            "anna", [this](practice::PlayerState& anna) { anna.voyages.front().endsAt = client::currentTimeSeconds() + m_seconds; });
        logInAnew();
        director.getRunningScene()->addChild(DefenceFleetSetting::create<FleetSetting::DispatchTab>(nullptr));
    }
    void showArena()
    {
        open("ChallengeScene");
        choose("Opponents");
    }
    void showCrown() { openScreen("KingOfServerChallengeScene"); }
    void showBoss()
    {
        make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo();
        ASSERT_TRUE(waitFor("The Leviathan"));
    }
    void showProsperity() { director.getRunningScene()->addChild(ProsperousScene::create()); }

private:
    static constexpr int mostMissing = 40;

    void openSite(const char* screen, int site, int type)
    {
        auto which = make<BuildingSite>(site, type);
        open(screen, which.get());
    }

    int m_seconds = 0;
};

const SpeedUpTest::Kind SpeedUpTest::kinds[] {
    { "a building", &SpeedUpTest::showBuilding, "Speed up", "Skip", SpeedUp::Buildings },
    { "an order of ships", &SpeedUpTest::showShips, nullptr, "Skip", SpeedUp::Ships },
    { "a fleet", &SpeedUpTest::showFleet, "@BuildScrollView", "Skip", SpeedUp::Fleets },
    { "the arena", &SpeedUpTest::showArena, "Skip", "Confirm" },
    { "the crown", &SpeedUpTest::showCrown, "Skip", "Confirm" },
    { "the port's prosperity", &SpeedUpTest::showProsperity, "Restore", "Confirm" },
    { "the Leviathan", &SpeedUpTest::showBoss, "Strike now", "Confirm" },
};

} // namespace

TEST_F(SpeedUpTest, WhatIsToldIsTakenHoweverLongThePlayerThinks)
{
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.name);
        begin(345);
        open(kind);
        press(kind);
        const int first = toldPrice();
        wait(60);
        const int last = toldPrice();
        EXPECT_LT(last, first);
        ASSERT_GT(last, 0);
        // Read after the wait and just before the tap, so that the difference is the payment
        // alone.
        const std::int64_t gems = player().getGemNum();
        tapOn(kind.yes);
        EXPECT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
        EXPECT_EQ(player().getGemNum(), gems - last);
        // Some of these payments can lead straight into a battle, which has to be seen to its end
        // before the screen is cleared.
        if (Global::isFighting)
            watch();
        leave();
    }
}

TEST_F(SpeedUpTest, TheQuestionGoesWithTheWait)
{
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.name);
        begin(40);
        open(kind);
        press(kind);
        EXPECT_GT(toldPrice(), 0);
        const std::int64_t gems = player().getGemNum();
        wait(45);
        EXPECT_EQ(toldPrice(), 0);
        EXPECT_EQ(player().getGemNum(), gems);
        leave();
    }
}

TEST_F(SpeedUpTest, WithoutAQuestionThePageTellsThePrice)
{
    for (const Kind& kind : kinds) {
        if (kind.question == SpeedUp::NoKind)
            continue;
        SCOPED_TRACE(kind.name);
        begin(345);
        open(kind);
        EXPECT_EQ(toldPrice(), 0);
        // Despite its name, true switches the question off: from here on, press() alone pays,
        // without a tap on kind.yes.
        Global::setNeedPrompt(kind.question, true);
        pass(1.1f);
        const int price = toldPrice();
        const std::int64_t gems = player().getGemNum();
        press(kind);
        EXPECT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
        EXPECT_EQ(player().getGemNum(), gems - price);
        leave();
    }
}

// After a tap on "Ask friends", the button for gems takes the place of that button.
TEST_F(SpeedUpTest, WhoTapsTwiceToAskFriendsPaysNothing)
{
    begin(345);
    // With the question switched off, a tap on the button for gems pays at once, so a second tap
    // that got through would show in the gems.
    Global::setNeedPrompt(SpeedUp::Ships, true);
    auto yard = make<BuildingSite>(shipyard, 6);
    open("ChuanWuScene", yard.get());
    choose("Orders");
    const std::int64_t gems = player().getGemNum();
    tap(buttonOfFirstOrder);
    ASSERT_TRUE(runUntil([] { return player().getPropIsRequest(shipyard); }));
    tap(buttonOfFirstOrder);
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems);
    // After this pause the same tap does pay, which shows that the second one hit the right spot
    // and was ignored only because it came so soon.
    pass(1.3f);
    tap(buttonOfFirstOrder);
    EXPECT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
}

// On a slow connection, the server may have ended the job already.
TEST_F(SpeedUpTest, TheLastSecondsOfAJobArentForSale)
{
    // The question reads this variable through the lambda, so the test can shorten the wait while
    // the question is open.
    int left = 65;
    auto ask = [&] { SpeedUp::ask([&] { return left; }, SpeedUp::Buildings, [] { FAIL() << "paid"; }); };
    ask();
    settle();
    EXPECT_EQ(toldPrice(), 4);
    // The offer has to end before the time does: with 3 seconds left there is no price any more,
    // and a new request gets a message instead of a payment.
    left = 3;
    settle();
    EXPECT_EQ(toldPrice(), 0);
    Global::setNeedPrompt(SpeedUp::Buildings, true);
    ask();
    EXPECT_TRUE(waitFor("That's already done."));
}

TEST_F(SpeedUpTest, APriceThatRisesWhileItIsReadIsAskedAboutAgain)
{
    int price = 4, paid = 0;
    SpeedUp::askForNow([&] { return price; }, "prosperous_buy_tip", "confirm", SpeedUp::AtOnce, [&] { paid += price; });
    settle();
    price = 40;
    tap({ 145, 382 }); // "Don't ask again"
    // The first tap agrees to 4 gems while the price is 40 already, so nothing is paid and the
    // question returns, even though it was told not to. The second tap agrees to 40.
    for (int expected : { 0, 40 }) {
        choose("Confirm");
        EXPECT_EQ(paid, expected);
    }
}

TEST_F(SpeedUpTest, TheQuestionRemindsOfItemsThatSaveTheGems)
{
    auto hasReminder = [this] {
        return std::ranges::any_of(texts(), [](const std::string& text) { return text.find("see Items") != std::string::npos; });
    };
    constexpr int forShips = 2044, forBuildings = 2018;
    for (int item : { forShips, forBuildings }) {
        begin(345);
        game.server.edit("anna", [item](practice::PlayerState& anna) { anna.props = { { item, 1 } }; });
        logInAnew();
        open(kinds[0]);
        press(kinds[0]);
        EXPECT_EQ(hasReminder(), item == forBuildings);
        const int price = toldPrice();
        // The price in the open question changes meanwhile, and the reminder has to survive that,
        // or stay absent for the item that is only for ships.
        wait(60);
        EXPECT_LT(toldPrice(), price);
        EXPECT_EQ(hasReminder(), item == forBuildings);
        leave();
    }
}
