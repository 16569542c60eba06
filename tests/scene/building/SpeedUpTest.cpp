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
#include "server/sea/Sea.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"

#include <regex>

using engine::make;

namespace {

constexpr int tradeHouse = 1, shipyard = 10; // sites
constexpr int smallestShip = 10001;
constexpr engine::Point buttonOfFirstOrder { 511, 766 };

// Anna waits for everything at once, and can pay for it.
class SpeedUpTest : public FightStage<PlayerStage> {
protected:
    struct Kind {
        const char* name;
        void (SpeedUpTest::*ask)();
        const char* yes;
    };
    static const Kind kinds[];

    SpeedUpTest() { game.server.addAccount("bob", "bob", { "Bob" }); }
    void begin(int seconds)
    {
        game.server.edit("anna", [](practice::PlayerState& anna) {
            anna.level = 25;
            anna.ships = { { smallestShip, 1000 } };
            anna.haunted.nextAt = 0;
        });
        logInAnew();
        game.server.edit("anna", [seconds](practice::PlayerState& anna) {
            const int end = client::currentTimeSeconds() + seconds;
            const std::vector<practice::FleetState> fleets { { smallestShip, 50, 0 } };
            anna.resources[practice::PlayerState::Gems] = 5000;
            anna.prosperity = anna.mostProsperity - mostMissing;
            anna.buildings[tradeHouse].seconds = seconds;
            anna.buildings[tradeHouse].endsAt = end;
            anna.buildings[shipyard].orders = { { smallestShip, 1, seconds, end } };
            anna.arena.fleets = fleets;
            anna.arena.waitsUntil = anna.crownFighter.waitsUntil = end;
            const int bob = anna.realm->find("Bob")->id;
            anna.realm->arena.places = { bob, anna.id };
            anna.realm->crown.king = bob;
            anna.realm->crown.fleets = fleets;
            practice::HunterState& hunter = anna.realm->leviathans.all.at(anna.haunted.leviathan).hunters[anna.id];
            hunter.fleets = fleets;
            hunter.waitsUntil = end;
        });
        m_seconds = seconds;
        logInAnew();
    }
    void leave()
    {
        scene = engine::Scene::create();
        director.replaceScene(scene);
        settle();
    }
    // Also what doesn't come by the clock alone
    void wait(int seconds)
    {
        constexpr int silence = 5; // after which the game would give up the line
        for (; seconds > 0; seconds -= silence) {
            client::advanceClock(1000LL * silence);
            hearNews();
        }
        game.server.edit("anna", [this](practice::PlayerState& anna) {
            anna.prosperity = anna.mostProsperity - (m_seconds > 60 ? mostMissing / 2 : 0);
            anna.news.prosperity = true;
        });
        hearNews();
        pass(0.1f);
    }
    // By the question; 0 without one
    int toldPrice() const
    {
        static const std::regex price(R"(for\s(\d+)\sgems?)");
        for (const std::string& text : texts())
            if (std::smatch found; std::regex_search(text, found, price))
                return std::stoi(found[1]);
        return 0;
    }

    void askForBuilding()
    {
        openSite("ResourceScene", tradeHouse, 5);
        tapOn("Speed up");
    }
    void askForShips()
    {
        make<ProduceHandler>(shipyard)->requestHelp(smallestShip); // which the button offers first
        ASSERT_TRUE(runUntil([] { return player().getPropIsRequest(shipyard); }));
        openSite("ChuanWuScene", shipyard, 6);
        choose("Orders");
        tap(buttonOfFirstOrder);
    }
    void askForFleet()
    {
        constexpr int oilIsland = 201;
        int target = player().getIsLandIndex() + 1;
        while (practice::Sea::islandOn(target) != oilIsland)
            ++target;
        FleetChoicer fleet;
        fleet.flashTroopCache();
        fleet.setChoiceFleet(4, smallestShip, 5);
        make<AttackHandle>()->attack(target, fleet, AttackHandle::Attack, 100);
        ASSERT_TRUE(runUntil([] { return !player().getIsland()->getActionFleet().empty(); }));
        game.server.edit(
            "anna", [this](practice::PlayerState& anna) { anna.voyages.front().endsAt = client::currentTimeSeconds() + m_seconds; });
        logInAnew();
        director.getRunningScene()->addChild(DefenceFleetSetting::create<FleetSetting::DispatchTab>(nullptr));
        settle();
        tapOn("@BuildScrollView");
    }
    void askForArena()
    {
        openScreen("ChallengeScene");
        settle();
        choose("Opponents");
        tapOn("Skip");
    }
    void askForCrown()
    {
        openScreen("KingOfServerChallengeScene");
        settle();
        tapOn("Skip");
    }
    void askForBoss()
    {
        make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo();
        ASSERT_TRUE(waitFor("The Leviathan"));
        settle();
        tapOn("Strike now");
    }
    void askForProsperity()
    {
        director.getRunningScene()->addChild(ProsperousScene::create());
        settle();
        tapOn("Restore");
    }

private:
    static constexpr int mostMissing = 40;

    void openSite(const char* screen, int site, int type)
    {
        auto which = make<BuildingSite>(site, type);
        openScreen(screen, which.get());
        settle();
    }

    int m_seconds = 0;
};

const SpeedUpTest::Kind SpeedUpTest::kinds[] {
    { "a building", &SpeedUpTest::askForBuilding, "Skip" },
    { "an order of ships", &SpeedUpTest::askForShips, "Skip" },
    { "a fleet", &SpeedUpTest::askForFleet, "Skip" },
    { "the arena", &SpeedUpTest::askForArena, "Confirm" },
    { "the crown", &SpeedUpTest::askForCrown, "Confirm" },
    { "the port's prosperity", &SpeedUpTest::askForProsperity, "Confirm" },
    { "the Leviathan", &SpeedUpTest::askForBoss, "Confirm" },
};

} // namespace

TEST_F(SpeedUpTest, WhatIsToldIsTakenHoweverLongThePlayerThinks)
{
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.name);
        begin(345);
        (this->*kind.ask)();
        settle();
        const int first = toldPrice();
        wait(60);
        const int last = toldPrice();
        EXPECT_LT(last, first);
        ASSERT_GT(last, 0);
        const std::int64_t gems = player().getGemNum();
        tapOn(kind.yes);
        EXPECT_TRUE(runUntil([&] { return player().getGemNum() < gems; }));
        EXPECT_EQ(player().getGemNum(), gems - last);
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
        (this->*kind.ask)();
        settle();
        EXPECT_GT(toldPrice(), 0);
        const std::int64_t gems = player().getGemNum();
        wait(45);
        EXPECT_EQ(toldPrice(), 0);
        EXPECT_EQ(player().getGemNum(), gems);
        leave();
    }
}
