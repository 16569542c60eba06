/*
 * Plays the sea map and the screens around it against a practice server. The fixture puts a
 * WorldScene on the running scene and waits until the player's home is drawn. A test then changes
 * the server's state with edit or push, acts by taps, events or a new login, and waits with
 * runUntil or waitFor for the outcome. Global::player is shared with the game, so a test logs in
 * anew when it must prove that the server, and not just the client, has kept a change.
 */
#include "scene/map/WorldScene.h"
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/touch/TextInput.h"
#include "game/alliance/Alliance.h"
#include "game/boss/WorldBossHandler.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailPort.h"
#include "game/map/BookMarkHandler.h"
#include "game/map/IslandBlock.h"
#include "game/map/ScoutHandler.h"
#include "game/port/IslandPushes.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "scene/map/CollectScene.h"
#include "scene/map/HomeArrow.h"
#include "scene/map/WorldSearchScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "server/boss/SeaBosses.h"
#include "server/sea/BookmarksState.h"
#include "server/sea/Sea.h"
#include "stage/Block.h"
#include "stage/CutLine.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <array>
#include <set>

using engine::make;
using engine::Point;
using engine::Ref;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

class WorldSceneTest : public PlayerStage {
protected:
    // Bob gets his account before the map is made, because several tests look for his island. The
    // last check is an EXPECT since an ASSERT expands to a return that a constructor cannot hold.
    WorldSceneTest()
    {
        game.server.addAccount("bob", "bob", { "Bob" });
        world = WorldScene::create();
        director.getRunningScene()->addChild(world);
        world->createLocationArrow();
        world->setLocationArrowVisible(true);
        EXPECT_TRUE(shows(home()));
    }

    // The count is never set back, so a test takes a reading first and looks at the difference.
    void changeO(engine::Object*, int code, engine::Object*) override { toldOfBosses += code == WorldBossHandler::eventBosses; }
    int home() const { return Global::player->getIsLandIndex(); }
    bool shows(int cell)
    {
        return runUntil([&] { return world->getCells().hasIsland(cell); });
    }
    // The centre is a point of the map's content and is turned into a point of the screen, so the
    // cell must already be in view for the tap to reach it.
    void tapCell(int cell) { tap(world->getMapView()->getContainer()->toWorld(WorldScene::centreOf(cell))); }
    void dragFrom(Point from, Point to)
    {
        drag(from, to, 30);
        // Looked at before settle, so the coordinates must be on the screen while the map may
        // still be gliding.
        EXPECT_THAT(texts(), Contains(testing::StartsWith("X: ")));
        settle();
    }
    // Returns whether the player's list has the place.
    [[nodiscard]] bool note(int cell, const std::string& name)
    {
        make<BookMarkHandler>(BookMarkHandler::Own)->add(cell, name, BookMark::Favourite);
        auto& list = Global::player->getBookMarkArray();
        // Waiting until the new bookmark is the last of the list lets several calls in a row build
        // a list in a known order. noteFourPlaces relies on this to get 100, 200, 300, 400.
        return runUntil([&] { return !list.empty() && list.back()->getIndex() == cell; });
    }
    [[nodiscard]] bool noteFourPlaces()
    {
        return std::ranges::all_of(std::array { 100, 200, 300, 400 }, [this](int cell) { return note(cell, std::to_string(cell)); });
    }
    // Opens the list with a bookmark that the player has marked as hostile without saving it.
    Ref<CollectScene> openPlacesWithAChange()
    {
        EXPECT_TRUE(note(100, "Anvil"));
        Ref<CollectScene> places = CollectScene::create();
        director.getRunningScene()->addChild(places, 100);
        // Only the temporary type changes, from Favourite to Favourite | Hostile. Closing the list
        // is what sets off the saving in the tests that use this.
        for (const Ref<BookMark>& place : Global::player->getBookMarkArray())
            place->revertTempType(BookMark::Hostile);
        return places;
    }
    // Closes the list with an unsaved change while the server is stopped, then lets it start again
    // and expects the change to be saved after the login. The seconds decide whether the order has
    // gone unanswered for too long by the second press of the back key: at 15 the player is told
    // that saving waits, at 0 he is not.
    void closePlacesWhileTheServerIsAway(int seconds)
    {
        Ref<CollectScene> places = openPlacesWithAChange();
        auto letTheGameNotice = [this] {
            // The condition counts its own calls and holds at the 61st, which gives the game that
            // many rounds to see the lost line or the moved clock.
            int frames = 0;
            runUntil([&] { return ++frames > 60; });
        };
        logInAnew([&] {
            game.server.stop();
            letTheGameNotice();
            places->keyBackSingleClicked();
            client::advanceClock(seconds * 1000LL);
            letTheGameNotice();
            places->keyBackSingleClicked();
            EXPECT_EQ(isShown(Global::translate("collect_scene_save_waits")), seconds > 10);
            game.server.start();
        });
        hearNews();
        EXPECT_THAT(
            texts(), AllOf(Contains(Global::translate("collect_scene_save_ok")), Not(Contains(Global::translate("not_logged_in")))));
        // Another login loads the bookmarks from the server again, so the mark below cannot be a
        // leftover of the client's own temporary type.
        logInAnew();
        EXPECT_EQ(Global::player->getBookMarkArray().front()->getTempType(), BookMark::Favourite | BookMark::Hostile);
    }

    Ref<WorldScene> world;
    int toldOfBosses = 0;
};

} // namespace

TEST_F(WorldSceneTest, AScoutTellsWhetherAnEnemyHoldsTheIslandAndWhatStrengthensHim)
{
    constexpr int moreMetal = 1, strongerAttack = 207, hour = 3600, ship = 10001;
    // One column to the right and one row up, since a row is MapGrid::columns cells long.
    const int island = home() + 1 - MapGrid::columns;
    game.server.edit("bob", [=](practice::PlayerState& bob) {
        const int now = bob.clock;
        bob.services = { { moreMetal, now + hour }, { strongerAttack, now + hour } };
        // A fleet that stays at its target makes Bob the holder of the island. Of his two services
        // only the one for attack is expected in the report, as metal does not strengthen him.
        bob.voyages = { { .id = 1,
            .stays = true,
            .startsAt = now,
            .target = island,
            .source = bob.cell,
            .islandSid = practice::Sea::islandOn(island),
            .fleets = { { ship, 5, 0 } } } };
        // The Sharks are founded first because their id is needed for the enemies of the Gulls.
        // Anna leads the Gulls, so the report must mark Bob's alliance as hostile.
        const int sharks = practice::found(*bob.realm, { .name = "Sharks", .leader = bob.id }, now).id;
        practice::found(*bob.realm, { .name = "Gulls", .leader = bob.realm->find("Anna")->id }, now).enemies = { sharks };
    });
    make<ScoutHandler>()->scout(island);
    EXPECT_TRUE(waitFor("Held by: Bob (Sharks) Battle Drill:10%"));
    EXPECT_TRUE(EmailPort::reportEmailArray.front()->getIsAllianceEnemy());
}

TEST_F(WorldSceneTest, CellsCountFromTheUpperLeftAndKeepTheirPlaces)
{
    int cell = MapGrid::indexOf(12, 3);
    // Three full rows of 600 cells and 12 more make 1812.
    EXPECT_EQ(cell, 1812);
    // Rows count downwards but points count upwards: row 3 has its middle 3.5 rows below the top,
    // which is 596.5 rows of height 100 above the bottom.
    EXPECT_EQ(WorldScene::centreOf(cell), (Point { 12.5f * 160, 596.5f * 100 }));
    // The corners test the edges of the map, where the centre may be off by up to 2 columns and 4
    // rows. A column of -1 must end at column 0.
    for (auto [column, row] : { std::pair(337, 214), { 0, 0 }, { 599, 599 }, { 599, 0 }, { -1, 300 } }) {
        world->focus(column, row);
        int shown = world->getCentre();
        EXPECT_NEAR(MapGrid::getColByindex(shown), std::max(column, 0), 2);
        EXPECT_NEAR(MapGrid::getRowByindex(shown), row, 4);
    }
}

TEST_F(WorldSceneTest, AsksForWhatADragBringsIntoSightAndForNothingAtRest)
{
    int before = world->getCentre();
    // Four drags of 540 at 160 a cell make about 13 columns, so asking for 8 leaves room for what
    // a drag loses.
    for (int i = 0; i < 4; ++i)
        dragFrom({ 600, 500 }, { 60, 500 });
    EXPECT_GE(MapGrid::getColByindex(world->getCentre()), MapGrid::getColByindex(before) + 8);
    EXPECT_TRUE(runUntil([&] { return world->getCells().count() > 45; }));
    pass(1);
    int asked = getIslandInfoRequestIndex;
    std::size_t drawn = world->getCells().count();
    EXPECT_LT(drawn, 400u);
    // The pause before the count was taken lets late requests go out. From here more than a
    // hundred frames and three seconds pass without a touch, and the request index must stand
    // still.
    runUntil([&, frames = 0]() mutable { return ++frames > 100; });
    pass(3);
    EXPECT_EQ(getIslandInfoRequestIndex, asked);
    EXPECT_TRUE(director.getRunningScene()->getChildByTag(HomeArrow::tag)->isVisible());

    // The arrow that points home shows only while home is out of sight, so the jump back must hide
    // it.
    Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, home());
    EXPECT_TRUE(shows(home()));
    EXPECT_FALSE(director.getRunningScene()->getChildByTag(HomeArrow::tag)->isVisible());
}

TEST_F(WorldSceneTest, IslandsComeBackAfterTheLineWasCutDuringADrag)
{
    touches.began(0, { 500, 500 });
    touches.moved(0, { 300, 520 });
    touches.moved(0, { 60, 540 });
    // The login falls between the moves and the end of one touch, so the drag begins on one
    // connection and ends on another. The map must fill again all the same, take its waiting sign
    // away and then stop asking.
    logInAnew();
    touches.ended(0, { 60, 540 });
    EXPECT_TRUE(runUntil([&] { return world->getCells().count() > 45; }));
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    pass(1);
    int asked = getIslandInfoRequestIndex;
    runUntil([frames = 0]() mutable { return ++frames > 100; });
    pass(3);
    EXPECT_EQ(getIslandInfoRequestIndex, asked);
    tap({ 596, 270 });
    EXPECT_TRUE(waitFor("Bob")); // the search screen shows Bob's island
}

TEST_F(WorldSceneTest, AMapWhoseAnswerWasLostComesBackByItself)
{
    const Player* before = Global::player.get();
    game.server.misbehave(practice::Fault::LoseReply);
    Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, MapGrid::indexOf(300, 300));
    // Twelve seconds are longer than a request may take, so the lost answer has turned into a time
    // out that the player sees.
    pass(12);
    EXPECT_THAT(texts(), Contains(Global::translate("time out")));
    auto isAnythingThere = [this] {
        // Walks 5 columns and 9 rows around the target: cell 0 is column 298, row 296, and cell 44
        // is column 302, row 304. One island is enough, as not every cell holds one.
        for (int cell = 0; cell < 45; ++cell)
            if (world->getCells().hasIsland(MapGrid::indexOf(298 + cell % 5, 296 + cell / 5)))
                return true;
        return false;
    };
    EXPECT_FALSE(isAnythingThere());
    pass(3);
    EXPECT_TRUE(runUntil(isAnythingThere));
    // It is still the same Player object, so the map has asked again without a new login.
    EXPECT_EQ(Global::player.get(), before);
}

TEST_F(WorldSceneTest, AMapThatThePlayerHasLeftAsksForNothing)
{
    game.server.misbehave(practice::Fault::Refuse);
    Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, MapGrid::indexOf(300, 300));
    ASSERT_TRUE(waitFor(Global::translate("connect server error")));
    // A map in view would ask again by itself after the refusal, as
    // AMapWhoseAnswerWasLostComesBackByItself shows. Once it is hidden, no request of any kind may
    // start in four seconds.
    world->setVisible(false);
    const int asked = countEvents(DataAccessAtReturnHandle::eventStarted);
    pass(4);
    EXPECT_EQ(countEvents(DataAccessAtReturnHandle::eventStarted), asked);
}

TEST_F(WorldSceneTest, WhoLeavesHisAllianceSeesAtOnceWhoIsNoAllyAnyMore)
{
    // Lowering the content's offset by (30, 20) moves the middle of the view by as much the other
    // way, so this is where the view will be after the next line. It no longer sits where the map
    // had put it, and a refresh that centred the map anew would be noticed.
    const Point view = world->getMapView()->getVisibleContent().centre() + Point { 30, 20 };
    world->getMapView()->setContentOffset(world->getMapView()->getContentOffset() - Point { 30, 20 });
    settle();
    director.getRunningScene()->addChild(engine::createNode<engine::Layer>(), ZOrder::battle); // the view stays during a battle, too
    for (auto [code, cell] :
        { std::pair(Alliance::eventLeft, -1), { LoginHandle::eventLoaded, -1 }, { Alliance::eventEnemyAdded, home() } }) {
        // A cell of -1 stands for an event that carries no cell. The check that follows must come
        // before any waiting, because the old picture has to vanish at once and a new one would
        // soon take its place.
        cell < 0 ? fire(code) : Global::globalListenerList->changeI(nullptr, code, cell);
        EXPECT_FALSE(world->getCells().hasIsland(home())) << code; // the old picture of the island is gone
        EXPECT_TRUE(shows(home())) << code;
        EXPECT_EQ(world->getMapView()->getVisibleContent().centre(), view) << code;
    }
    openScreen("PropScene");
    // The player declares the enemy on another screen, so the map jumps to his own home.
    Global::globalListenerList->changeI(nullptr, Alliance::eventEnemyAdded, home());
    EXPECT_NE(world->getMapView()->getVisibleContent().centre(), view);
}

TEST_F(WorldSceneTest, FleetsBeyondTheMapHaveNoRoute)
{
    client::IoBuffer push;
    push.writeByte(62);
    // Only the first route lies on the map. The last cell is 600 * 600 - 1 = 359999, so 360000 is
    // one too far; -1 and the largest int are outside as well. All four travel in one push, so
    // once a line exists the others have had their turn.
    std::vector<std::pair<int, int>> routes { { home(), home() + 5 }, { home(), 360000 }, { -1, home() }, { 2147483647, home() } };
    push.writeInt(static_cast<int>(routes.size()));
    for (int id = 1; auto [start, end] : routes) {
        for (int value : { id++, start, end, 60, 120 })
            push.writeInt(value);
        push.writeByte(1);
    }
    game.server.push("anna", ClientPort::news, push);
    ASSERT_TRUE(runUntil([&] { return !world->getFleets().getLines().empty(); }));
    EXPECT_EQ(world->getFleets().getLines().size(), 1u);
}

TEST_F(WorldSceneTest, AFleetThatCameHomeWhileTheLineWasCutSailsNoMore)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        const int island = anna.cell + 1 - MapGrid::columns;
        anna.voyages = { { .id = 1,
            .startsAt = anna.clock,
            .endsAt = anna.clock + 3600,
            .target = island,
            .source = anna.cell,
            .islandSid = practice::Sea::islandOn(island) } };
    });
    auto isSailing = [this] { return !world->getFleets().getLines().empty(); };
    logInAnew();
    ASSERT_TRUE(runUntil(isSailing));
    // The fleet vanishes from the server while the line is down, so no push tells the client of
    // its return. The new login has to clear the line that the map still draws.
    logInAnew([this] {
        game.server.dropConnections();
        game.server.edit("anna", [](practice::PlayerState& anna) { anna.voyages.clear(); });
    });
    EXPECT_TRUE(shows(home()));
    EXPECT_FALSE(isSailing());
}

TEST_F(WorldSceneTest, GoLeadsWhereItsLabelsSay)
{
    constexpr Point go { 578, 913 };
    constexpr Point columnBox { 363, 898 };
    auto jump = [&](int cell) {
        Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, cell);
        settle();
    };
    jump(MapGrid::indexOf(300, 200));
    // Taking the map off the scene and putting it back must not empty the fields. They count from
    // one, so cell (300, 200) reads 301 and 201.
    world->removeFromParent();
    director.getRunningScene()->addChild(world);
    EXPECT_THAT(texts(), AllOf(Contains("301"), Contains("201")));
    jump(home());
    EXPECT_THAT(texts(),
        AllOf(Contains(std::to_string(MapGrid::getColByindex(home()) + 1)), Contains(std::to_string(MapGrid::getRowByindex(home()) + 1))));
    jump(MapGrid::indexOf(300, 200));

    tap(columnBox);
    pass(1);
    engine::TextInput::instance().type("45");
    engine::TextInput::instance().openNext();
    pass(1);
    tap(go); // nothing was typed for the row, so its field keeps the old number
    EXPECT_EQ(world->getCentre(), MapGrid::indexOf(44, 200));

    settle();
    tap(columnBox);
    pass(1);
    engine::TextInput::instance().openNext();
    pass(1);
    engine::TextInput::instance().type("130");
    engine::TextInput::instance().enter();
    // A refresh of the map between typing and Go must not throw the typed row away. The column was
    // opened but not typed in, so it keeps 45 and Go leads to (44, 129).
    world->flushWorldScene();
    settle();
    tap(go);
    EXPECT_EQ(world->getCentre(), MapGrid::indexOf(44, 129));

    settle();
    tap(columnBox);
    pass(1);
    // A field that was typed in and then erased is empty, unlike one that was only passed through.
    // Go must leave the map where it is and ask for both numbers.
    engine::TextInput::instance().type("7");
    engine::TextInput::instance().deleteBackward();
    tap(go);
    EXPECT_EQ(world->getCentre(), MapGrid::indexOf(44, 129));
    EXPECT_TRUE(waitFor("Please enter both numbers."));
}

TEST_F(WorldSceneTest, TheCoordinatesFollowTheViewUntilAnyAreTyped)
{
    constexpr Point go { 578, 913 };
    constexpr Point columnBox { 363, 898 };
    // Reads the centre when it is called and not when it is defined, so each use has to follow the
    // drag it is meant to check.
    auto showsView = [&] {
        return AllOf(Contains(std::to_string(MapGrid::getColByindex(world->getCentre()) + 1)),
            Contains(std::to_string(MapGrid::getRowByindex(world->getCentre()) + 1)));
    };
    Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, MapGrid::indexOf(300, 200));
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("301"), Contains("201")));
    dragFrom({ 600, 500 }, { 60, 420 });
    EXPECT_THAT(texts(), AllOf(Not(Contains("301")), showsView()));

    tap(columnBox);
    pass(1);
    engine::TextInput::instance().type("45");
    engine::TextInput::instance().enter();
    // The typed 45 must survive this drag, otherwise Go would lead to the column where the drag
    // ended.
    dragFrom({ 600, 500 }, { 60, 420 });
    tap(go);
    EXPECT_EQ(MapGrid::getColByindex(world->getCentre()), 44);
    settle();
    dragFrom({ 500, 650 }, { 60, 600 }); // the map has reached the typed place, so the fields follow the view again
    tap(go);
    // The last drag of 440 is nearly three columns, which takes the centre from 44 past 45. Had
    // the field kept its 45, Go would have pulled the map back to column 44.
    EXPECT_GT(MapGrid::getColByindex(world->getCentre()), 45);
}

TEST_F(WorldSceneTest, TellsOfANeighbourAndGoesHomeToThePort)
{
    int bobs = -1;
    // Home is left out because it is an island too; what remains within three columns is the
    // neighbour.
    for (int cell = home() - 3; cell <= home() + 3; ++cell)
        if (cell != home() && world->getCells().hasIsland(cell))
            bobs = cell;
    ASSERT_NE(bobs, -1);
    tapCell(home());
    EXPECT_TRUE(waitFor("Your island"));
    EXPECT_THAT(texts(), AllOf(Contains("Enter port"), Not(Contains("Attack"))));
    constexpr Point cross { 575, 719 };
    pass(1);
    tap(cross);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Your island")));
}

TEST_F(WorldSceneTest, ATapOnTheSmallMapLeadsThere)
{
    tapOn("Map");
    pass(1);
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); })); // waits for the answer that tells where the bosses are
    // The map has 600 columns and rows, so its middle is near (300, 300).
    tap({ 320, 590 }); // the middle of the small map
    EXPECT_NEAR(MapGrid::getColByindex(world->getCentre()), 300, 4);
    EXPECT_NEAR(MapGrid::getRowByindex(world->getCentre()), 300, 4);
    tap({ 482, 590 }); // the frame of the small map, which hides the sea
    pass(1);
    EXPECT_THAT(texts(), Not(Contains(testing::HasSubstr("Move it to"))));
    auto showsWayHome = Contains(testing::EndsWith(" nm")); // which the open map hides
    EXPECT_THAT(texts(), Not(showsWayHome));
    pressBack();
    EXPECT_THAT(texts(), showsWayHome);
    // Two quick taps count as one.
    tapOn("Map");
    ASSERT_TRUE(pumpUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    pass(0.1f);
    tapOn("Map");
    pass(1);
    // The first tap closes the small map. The second comes a tenth of a second later and must not
    // fall through to the sea, where it would offer to move the island. That the way home shows
    // again proves the map is closed.
    tap({ 560, 590 }); // beside it
    pass(0.1f);
    tap({ 560, 590 });
    pass(1);
    EXPECT_THAT(texts(), AllOf(showsWayHome, Not(Contains(testing::HasSubstr("Move it to")))));
}

TEST_F(WorldSceneTest, OnlyNewsOfBossesMakeTheSmallMapAsk)
{
    choose("Map");
    auto asksAfterNewsOf = [this](int sid) {
        const int before = toldOfBosses;
        // Builds the news of one island by hand. Only the sid differs between the calls, so it
        // alone decides whether the map asks for the bosses again.
        auto island = make<client::IoBuffer>(Block().s(sid).b(0, 0).i(MapGrid::indexOf(10, 10)).b(0).buffer);
        Global::globalListenerList->changeO(nullptr, IslandPushes::eventIsland, island.get());
        hearNews();
        return toldOfBosses > before;
    };
    constexpr int oilIsland = 201, leviathan = 803, nian = 1001;
    EXPECT_FALSE(asksAfterNewsOf(oilIsland));
    EXPECT_TRUE(asksAfterNewsOf(leviathan));
    EXPECT_TRUE(asksAfterNewsOf(nian));
}

// The small map asks two questions. While the line is cut, it keeps a single request.
TEST_F(WorldSceneTest, TheSmallMapShowsTheBossesOnceALineIsBackThatWasCutAsItOpened)
{
    const int before = toldOfBosses;
    logInAnew([this] {
        cutLine();
        tapOn("Map");
    });
    // Both questions must be answered although the map was opened without a line and only one
    // request is kept, hence exactly two more than before.
    EXPECT_TRUE(runUntil([=, this] { return toldOfBosses == before + 2; }));
    EXPECT_FALSE(AnimationLayer::instance()->isVisible());
}

TEST_F(WorldSceneTest, TheIslandMovesForGemsToOpenWaterOnly)
{
    int target = -1;
    // Looks through the next three rows for a cell without an island, at most one column away from
    // home so that it is on the screen and tapCell can reach it.
    for (int cell = home() + 1; cell < home() + 600 * 3; ++cell)
        if (std::abs(MapGrid::getColByindex(cell) - MapGrid::getColByindex(home())) < 2 && !world->getCells().hasIsland(cell)) {
            target = cell;
            break;
        }
    ASSERT_NE(target, -1);
    std::int64_t gems = Global::player->getGemNum();
    pass(1);
    tapCell(target);
    pass(1.5f);
    tapOn("Confirm");
    // The move costs 300 gems. The place and the price are awaited together, since either may
    // reach the player first.
    ASSERT_TRUE(runUntil([&] { return home() == target && Global::player->getGemNum() == gems - 300; }));
    EXPECT_TRUE(shows(target));
    logInAnew();
    EXPECT_EQ(home(), target);
}

TEST_F(WorldSceneTest, NotedPlacesAreChangedInOneGo)
{
    ASSERT_TRUE(noteFourPlaces());
    auto& list = Global::player->getBookMarkArray();
    list[0]->setTempName("Anvil");
    list[1]->setIsDelete(true);
    Ref<BookMark> last = list[3];
    // Of 100, 200, 300, 400 the first is renamed, the second deleted and the last moved up behind
    // the first, which leaves Anvil, 400, 300. Until save is called nothing of this has gone to
    // the server.
    BookMark::sortBookMarkLocation(list, last.get(), 0, true);
    EXPECT_TRUE(make<BookMarkHandler>(BookMarkHandler::Own)->save());
    ASSERT_TRUE(runUntil([&] { return list.size() == 3; }));
    logInAnew();
    std::string names;
    for (const Ref<BookMark>& bookMark : Global::player->getBookMarkArray())
        names += bookMark->getName() + " ";
    EXPECT_EQ(names, "Anvil 400 300 ");
}

TEST_F(WorldSceneTest, WhatIsChangedAmongNotedPlacesOutlastsANewLogin)
{
    ASSERT_TRUE(noteFourPlaces());
    auto places = CollectScene::create();
    director.getRunningScene()->addChild(places, 100);
    settle();
    auto tapInRow = [this](int row, Point button) {
        constexpr Point firstRow { 17, 636 };
        constexpr float rowHeight = 143;
        // Rows lie 143 apart and go downwards, and a button is given by its place within a row.
        // The bin of row 1 is thus at (17 + 556, 636 + 64 - 143) = (573, 557).
        tap(firstRow + button - Point { 0, rowHeight * static_cast<float>(row) });
        settle();
    };
    constexpr Point name { 190, 90 }, friendly { 342, 36 }, bin { 556, 64 }, up { 456, 64 };
    tapInRow(0, friendly);
    tapInRow(1, bin);
    choose("Confirm");
    choose("Sort");
    // With 200 deleted the rows are 100, 300, 400, so row 2 is 400 and moving it up puts it before
    // 300.
    for (int tapped : { 2, 2 }) // the first tap only chooses the row
        tapInRow(tapped, up);
    tapInRow(0, name);
    engine::TextInput::instance().type(" An");
    // The login comes in the middle of typing. Both halves, " An" and "vil", must end up in one
    // name.
    logInAnew();
    engine::TextInput::instance().type("vil");
    engine::TextInput::instance().enter();
    logInAnew([&] {
        game.server.dropConnections();
        places->keyBackSingleClicked(); // the connection breaks before the changes are saved
    });
    hearNews();
    logInAnew();
    std::string saved;
    for (const Ref<BookMark>& bookMark : Global::player->getBookMarkArray())
        saved += bookMark->getName() + ":" + std::to_string(bookMark->getTempType()) + " ";
    // Favourite is 1 and the mark for a friend adds 4, so the first place ends with 5 and the
    // untouched ones with 1.
    EXPECT_EQ(saved, "100 Anvil:5 400:1 300:1 ");
}

TEST_F(WorldSceneTest, ASortedPlaceMayLoseTheMarkForWhichItIsListed)
{
    constexpr Point star { 243, 529 }, up { 473, 557 }; // in the second row
    ASSERT_TRUE(noteFourPlaces());
    director.getRunningScene()->addChild(CollectScene::create(), 100);
    settle();
    choose("Favourite");
    choose("Sort");
    // The star takes the mark off the chosen place, which then drops out of the list of
    // favourites. The last tap still asks to move something up and must cope with a chosen place
    // that is no longer listed.
    for (Point button : { up, star, up }) { // the first tap only chooses the row
        tap(button);
        settle();
    }
    EXPECT_THAT(texts(), AllOf(Contains("100"), Not(Contains("200"))));
}

TEST_F(WorldSceneTest, TheNewOrderOfTheAlliancesPlacesOutlastsANewLogin)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        practice::found(*anna.realm, { .name = "Gulls", .leader = anna.id }, anna.clock).notes = { { 100, "Reef" }, { 200, "Bay" } };
    });
    // The alliance was founded on the server only; the client learns of it and its places by
    // logging in.
    logInAnew();
    auto places = CollectScene::create();
    director.getRunningScene()->addChild(places, 100);
    settle();
    choose("Alliance");
    choose("Sort");
    constexpr Point upInSecondRow { 473, 557 };
    for (int taps = 0; taps < 2; ++taps) { // the first one only chooses the row
        tap(upInSecondRow);
        settle();
    }
    logInAnew([&] {
        game.server.dropConnections();
        places->keyBackSingleClicked(); // the connection breaks before the order is saved
    });
    hearNews();
    logInAnew();
    ASSERT_EQ(Global::player->getAllianBookMarkArray().size(), 2u);
    EXPECT_EQ(Global::player->getAllianBookMarkArray().front()->getName(), "Bay");
}

TEST_F(WorldSceneTest, WhoLosesHisOfficeWhileHeSortsCanStillGoToTheAlliancesPlaces)
{
    const int reef = MapGrid::indexOf(300, 300);
    game.server.edit("anna", [reef](practice::PlayerState& anna) {
        practice::found(*anna.realm, { .name = "Gulls", .leader = anna.id }, anna.clock).notes = { { reef, "Reef" }, { 200, "Bay" } };
    });
    logInAnew();
    director.getRunningScene()->addChild(CollectScene::create(), 100);
    settle();
    choose("Alliance");
    choose("Sort");
    client::IoBuffer push;
    push.writeByte(AlliancePush::Office);
    push.writeUtf("Anna");
    push.writeByte(MemberInfo::Ordinary);
    game.server.push("anna", ClientPort::alliance, push);
    hearNews();
    // The button for moving up sits at this same spot while the list is being sorted. The map can
    // only reach the reef if losing the office has also ended the sorting.
    constexpr Point goInFirstRow { 473, 700 };
    tap(goInFirstRow);
    EXPECT_EQ(world->getCentre(), reef);
}

TEST_F(WorldSceneTest, NotedPlacesThatWereSavedAgainAfterACutLineStaySo)
{
    auto isMarked = [](int type) { return Global::player->getBookMarkArray().front()->getTempType() == type; };
    Ref<CollectScene> places = openPlacesWithAChange();
    logInAnew([&] {
        game.server.dropConnections();
        places->keyBackSingleClicked();
    });
    hearNews();
    EXPECT_THAT(texts(), Contains(Global::translate("collect_scene_save_ok")));
    EXPECT_TRUE(isMarked(BookMark::Favourite | BookMark::Hostile));
    // The player makes another change after the first is saved.
    Global::player->getBookMarkArray().front()->revertTempType(BookMark::Friendly);
    // The first save was sent again after the cut. If its first request were still being timed, it
    // would now fail and take back the change made since.
    client::advanceClock(11'000); // milliseconds after which any request has run out of time
    pass(1);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("collect_scene_save_fail"))));
    EXPECT_TRUE(isMarked(BookMark::Favourite | BookMark::Hostile | BookMark::Friendly));
}

TEST_F(WorldSceneTest, NotedPlacesThatAreClosedWhileTheServerIsAwayAreSavedAfterTheLogin) { closePlacesWhileTheServerIsAway(0); }

TEST_F(WorldSceneTest, NotedPlacesWhoseOrderNobodyHasAnsweredAreSavedAfterTheLogin) { closePlacesWhileTheServerIsAway(15); }

TEST_F(WorldSceneTest, NotedPlacesThatAreNeverSavedAreTakenBack)
{
    constexpr int all = 1000;
    const std::string failure = Global::translate("collect_scene_save_fail");
    Ref<CollectScene> places = openPlacesWithAChange();
    game.server.misbehave(practice::Fault::LoseReply, all, ServerPort::player);
    places->keyBackSingleClicked();
    for (int i = 0; i < BookMarkHandler::mostTries; ++i) {
        EXPECT_FALSE(isShown(failure));
        // The orders may have been carried out with only their replies lost, so each round puts
        // the server's bookmark back to Favourite. Otherwise the login would find the change in
        // place and the game could take it as saved. Failure may be told only after mostTries
        // rounds.
        logInAnew([this] {
            hearNews();
            game.server.edit(
                "anna", [](practice::PlayerState& anna) { anna.part<practice::BookmarksState>().all.front().type = BookMark::Favourite; });
            client::advanceClock(11'000); // milliseconds after which any request has run out of time
        });
    }
    EXPECT_TRUE(waitFor(failure));
    EXPECT_EQ(Global::player->getBookMarkArray().front()->getTempType(), BookMark::Favourite);
    settle();
    // The list has closed itself after giving up. The Ref held here keeps it alive, so its parent
    // can still be asked for.
    EXPECT_EQ(places->getParent(), nullptr);
}

TEST_F(WorldSceneTest, WhoHasNoRankInAnAllianceCannotDeleteThePlacesItHasNoted)
{
    ASSERT_TRUE(note(100, "Anvil"));
    Global::player->getAllianBookMarkArray() = Global::player->getBookMarkArray();
    director.getRunningScene()->addChild(CollectScene::create(), 100);
    settle();
    constexpr Point bin { 573, 700 };
    // Both lists hold the same bookmark and the bin is tapped at the same spot. The player's own
    // list shows that the tap does hit the bin, so the missing question in the other one is due to
    // the rank.
    for (const char* list : { "Alliance", "Mine" }) {
        choose(list);
        tap(bin);
        settle();
        EXPECT_EQ(hasButton("Confirm"), list == std::string_view("Mine"));
    }
}

// The game itself gives some bookmarks longer names than a player may type.
TEST_F(WorldSceneTest, TheLongNameOfANotedPlaceCanOnlyBeShortened)
{
    const std::string name(45, 'i');
    ASSERT_TRUE(note(100, name));
    director.getRunningScene()->addChild(CollectScene::create(), 100);
    pass(1);
    tapOn(name);
    pass(0.1f);
    engine::TextInput& keyboard = engine::TextInput::instance();
    // Deleting comes first and leaves 44 letters. Typing one more is then refused, because the
    // name is still too long. As all letters are alike, substr(1) equals the name without its last
    // letter.
    for (bool isShorter : { true, false }) {
        if (isShorter)
            keyboard.deleteBackward();
        else
            keyboard.type("i");
        EXPECT_EQ(Global::player->getBookMarkArray().front()->getTempName(), name.substr(1));
    }
    keyboard.enter();
}

TEST_F(WorldSceneTest, TheSearchPutsTheBestTargetFirst)
{
    auto search = WorldSearchScene::create();
    search->show();
    EXPECT_TRUE(waitFor("Bob"));
    EXPECT_THAT(texts(), Not(Contains("Anna")));
    // Three columns and four rows apart make a distance of 5, the root of 9 + 16.
    EXPECT_EQ(WorldSearchScene::calculationMile(home() + 3 + 4 * 600), 5);
}

TEST_F(WorldSceneTest, OthersOfTheSearchAreOthers)
{
    auto places = [this] {
        std::set<std::string> shown;
        for (const std::string& text : texts())
            if (text.starts_with('(') && text.find(',') != std::string::npos)
                shown.insert(text);
        return shown;
    };
    auto search = WorldSearchScene::create();
    search->show();
    ASSERT_TRUE(waitFor("Bob"));
    settle();
    const std::set<std::string> before = places();
    ASSERT_EQ(before.size(), 6u); // the search offers Bob's island and five islands without a player
    tapOn("Show others");
    std::set<std::string> both = places();
    both.insert(before.begin(), before.end());
    // Bob is offered both times, so six and six places give eleven different ones if none of the
    // five empty islands comes back.
    EXPECT_EQ(both.size(), 11u) << testing::PrintToString(both);
}

TEST_F(WorldSceneTest, TheTipOnBossesNamesTheirPlaces)
{
    constexpr int leviathan = 803;
    const int column = 335, row = 216;
    game.server.edit("anna", [&](practice::PlayerState& state) {
        // The boss stays for an hour, so it cannot move while the tip is read. The tip counts from
        // one and must name 336 and 217.
        state.realm->part<practice::SeaBossesState>().all
            = { { .sid = leviathan, .cell = MapGrid::indexOf(column, row), .changesAt = state.clock + 3600 } };
    });
    openScreen("WorldBossTip");
    ASSERT_TRUE(waitFor(Global::translate("world_Boss_tip_Text", 1)));
    EXPECT_THAT(texts(), Contains(Global::translate("world_Boss_tip_Content", 40, column + 1, row + 1)));
}

TEST_F(WorldSceneTest, FleetsThatRestFromABossGoOnRestingAfterANewLogin)
{
    constexpr int leviathan = 803;
    const int cell = home() + 2;
    game.server.edit("anna", [cell](practice::PlayerState& state) {
        auto& bosses = state.realm->part<practice::SeaBossesState>();
        bosses.all = { { .sid = leviathan, .cell = cell, .changesAt = state.clock + 3600, .ships = { 100 } } };
        bosses.restsUntil[state.id] = state.clock + 500;
    });
    world->flushWorldScene();
    ASSERT_TRUE(shows(cell));
    settle();
    tapCell(cell);
    ASSERT_TRUE(waitFor("Attack"));
    // The card stays open during the login. The rest until 500 seconds from now is known to the
    // server, and the card must show it again with the new player data.
    logInAnew();
    pass(1.1f);
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("Your fleets need a rest")));
}

TEST_F(WorldSceneTest, TheCardOfABossGoesWithTheBoss)
{
    constexpr int leviathan = 803;
    const int cell = home() + 2;
    // Puts the boss beside home with both times counted in seconds from the server's present
    // clock, whereas advanceClock takes milliseconds.
    auto changeIn = [this, cell](int seconds, int protectedFor) {
        game.server.edit("anna", [&](practice::PlayerState& state) {
            const int now = state.clock;
            state.realm->part<practice::SeaBossesState>().all
                = { { .sid = leviathan, .cell = cell, .protectedUntil = now + protectedFor, .changesAt = now + seconds } };
        });
    };
    changeIn(3600, 30);
    world->flushWorldScene();
    ASSERT_TRUE(shows(cell));
    settle();
    tapCell(cell);
    ASSERT_TRUE(waitFor("Attack"));
    settle();
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("Protected")));
    // One second of protection is over after the clock moves by two, while the boss itself stays
    // for an hour. Only the word about protection may leave the card.
    changeIn(3600, 1);
    client::advanceClock(2000);
    hearNews();
    EXPECT_THAT(texts(), Not(Contains(testing::HasSubstr("Protected"))));
    // Now the boss itself is due to go within the second, so the open card must close and tell
    // that only water is left.
    changeIn(1, 0);
    client::advanceClock(2000);
    hearNews();
    EXPECT_TRUE(waitFor("There is only water left there."));
    settle();
    EXPECT_THAT(texts(), Not(Contains("Attack")));
}
