#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/MapGrid.h"
#include "common/ServerPort.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/MainScene.h"
#include "scene/map/WorldScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/boss/SeaBosses.h"
#include "stage/Device.h"
#include "stage/MainScreenStage.h"

using engine::Ref;
using testing::Contains;

namespace {

// Anna looks at the world map while Bob, on a device of his own, plays beside her.
class MapTest : public MainScreenStage {
protected:
    MapTest()
    {
        game.server.addAccount("bob", "bob", { "Bob" });
        logIn();
        auto& main = *engine::as<MainScene>(director.getRunningScene()->getChildren().front());
        main.openWorldPanel();
        world = engine::as<WorldScene>(main.getTheWorldScene());
        EXPECT_TRUE(runUntil([&] { return shows(home()); }));
        settle();
    }

    int home() const { return Global::player->getIsLandIndex(); }
    bool shows(int cell) const { return world->getCells().hasIsland(cell); }
    void tapCell(int cell)
    {
        tap(world->getMapView()->getContainer()->toWorld(WorldScene::centreOf(cell)));
        settle();
    }
    // An empty cell beside Anna's home
    int openWater() const
    {
        for (int row = -2; row <= 2; ++row)
            for (int column : { -1, 1 })
                if (int cell = home() + row * MapGrid::columns + column; !shows(cell))
                    return cell;
        return -1;
    }

    WorldScene* world = nullptr;
};

} // namespace

TEST_F(MapTest, NeighboursSeeWhatTheOtherDoes)
{
    // Both players would share the game's connection to one address. By another name of the server, Bob has his own.
    Device bob(str_kit::replace(game.server.gameAddress(), "127.0.0.1", "localhost"));
    ASSERT_GT(bob.logIn("bob", "bob"), 0);
    int water = openWater();
    ASSERT_EQ(bob.ask(ServerPort::move, { char(3), water })->failure, "");
    ASSERT_TRUE(runUntil([&] { return shows(water); }));
    EXPECT_EQ(bob.ask(ServerPort::move, { char(3), home() })->failure, "island_place_taken");

    // Five ships of the smallest kind sail to Anna.
    constexpr char ship[] { 10001 >> 8, 10001 & 255 };
    auto attack = bob.ask(
        ServerPort::fleet, { char(3), home(), char(0), char(1), char(0), ship[0], ship[1], char(0), char(5), char(0), char(100) });
    ASSERT_EQ(attack->failure, "");
    ASSERT_TRUE(waitFor("Bob's fleet is on its way to attack you!"));
    ASSERT_TRUE(runUntil([&] { return world->getFleets().getLines().size() == 1; }));
    fire(AttackedShortcutNode::eventOpen);
    settle();
    EXPECT_THAT(texts(), Contains("Bob"));
    EXPECT_EQ(bob.ask(ServerPort::move, { char(3), openWater() })->failure, "randomMoveIslandError1");

    logInAnew([this] {
        client::advanceClock(400 * 1000); // meanwhile the fleet arrives
        game.server.dropConnections(); // the connection may survive the clock's leap if news were still on their way
    });
    hearNews();

    pressBack();
    choose("Mail");
    choose("Reports");
    ASSERT_TRUE(runUntil([] { return !EmailPort::reportEmailArray.empty(); })); // the report can come before the login or after it
    EXPECT_EQ(EmailPort::reportEmailArray.front()->getFightType(), 3); // a report on an attack against the player
    tap({ 320, 815 });
    ASSERT_TRUE(waitFor("Battle report"));
    settle();
    EXPECT_THAT(texts(), Contains("The defender's officers")); // officers stand in Anna's fleet
    tap({ 200, 48 }); // leads from the report to the attacker
    settle();
    pass(2);
    EXPECT_EQ(texts().back(), "Send a spy"); // the panel with the attacker's port lies in front
    tapOn("Attack");
    pass(2);
    settle();
    EXPECT_THAT(texts(), Contains("Strongest"));
}

TEST_F(MapTest, AScoutCostsMoneyAndHisReportOpens)
{
    int island = -1;
    for (int cell = home() - 1; cell <= home() + 1 && island < 0; ++cell)
        for (int row = -2; row <= 2; ++row)
            if (int other = cell + row * MapGrid::columns; other != home() && shows(other))
                island = other;
    ASSERT_GE(island, 0);
    std::int64_t money = Global::player->getMoney();
    tapCell(island);
    choose("Scout");
    tapOn("Confirm");
    ASSERT_TRUE(waitFor("Scout report"));
    // the player can have more than before, since his trade house goes on earning
    EXPECT_TRUE(runUntil([&] { return Global::player->getMoney() != money; }));
}

TEST_F(MapTest, ABossBesideTheHomeIsStruckOnceAndThenTheFleetsRest)
{
    constexpr int weakest = 801, pushIsland = 23;
    int water = openWater();
    game.server.edit("anna", [water](practice::PlayerState& state) {
        state.ships = { { 10009, 1000 } };
        state.news.troops = true;
        practice::SeaBossState boss { .sid = weakest, .cell = water, .changesAt = client::currentTimeSeconds() + 3600 };
        boss.ships = { 20, 20, 20, 20, 20, 20 };
        state.realm->part<practice::SeaBossesState>().all = { boss };
        state.realm->pushToAll(practice::pushOf(
            ClientPort::news, pushIsland, [&](client::IoBuffer& push) { practice::writeWildIsland(push, *state.realm, water); }));
    });
    ASSERT_TRUE(runUntil([&] { return shows(water); }));
    tapCell(water);
    ASSERT_TRUE(waitFor("Captain Barnacle (Lv.10)"));
    EXPECT_THAT(texts(), Contains("Afloat: 10%"));
    choose("Attack");
    tapOn("Strongest");
    tapOn("Attack");
    ASSERT_TRUE(runUntil([&] { return world->getFleets().getLines().size() == 1; }));
    settle();
    tapCell(water);
    ASSERT_TRUE(waitFor("Captain Barnacle (Lv.10)"));
    EXPECT_THAT(texts(), Contains(testing::StartsWith("Your fleets need a rest")));
}
