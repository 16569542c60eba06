/*
 * Plays the moving backgrounds and shakes on a stage without a game and checks where their nodes
 * end up. Clouds follow touches, the sea and the coast replace what leaves the view, and shakes
 * must give the node its place back. GridRules is tried by itself with small rules written here,
 * while MyGridMap takes its rules from a file and has its tiles chosen on a worker thread, so that
 * test also waits in real time. The sprite frame cache is shared by the tests, and whoever changes
 * it has to restore it.
 */
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/PropertyList.h"
#include "stage/GameStage.h"
#include "stage/LogCapture.h"
#include "stage/Patience.h"
#include "support/AnimatedBg.h"
#include "support/CloudLayer.h"
#include "support/GridRules.h"
#include "support/MyGridMap.h"
#include "support/Shake.h"

#include <set>
#include <thread>

using namespace engine;

namespace {
using EffectsTest = GameStage;

// Wraps the given tile types in a property list for a map of four columns. The result is a Ref
// because the parsed object would otherwise be released on return.
Ref<Dictionary> rules(const std::string& types)
{
    Ref<Object> parsed = PropertyList::parse(
        "<plist><dict><key>map_column_number</key><string>4</string><key>grid_rule_dict</key><dict>" + types + "</dict></dict></plist>",
        "rules");
    return Ref<Dictionary>(as<Dictionary>(parsed));
}
} // namespace

TEST_F(EffectsTest, CloudsFollowTheFingerFasterAndCoast)
{
    SpriteFrameCache::instance().addSheet("Cloud.plist");
    auto clouds = CloudLayer::create();
    scene->addChild(clouds);
    clouds->resetAndAddInitClouds();
    EXPECT_EQ(clouds->getClouds().size(), 15u);
    touches.began(0, { 100, 100 });
    touches.moved(0, { 110, 100 });
    // The clouds move 1.6 times as far as the finger: 10 points become 16.
    EXPECT_EQ(clouds->getField()->getPosition(), (Point { 16, 0 }));
    touches.ended(0, { 110, 100 });
    director.step(1.f / 60);
    // After the finger lifts, the clouds coast on by 12 in the first frame, from 16 to 28.
    EXPECT_EQ(clouds->getField()->getPosition(), (Point { 28, 0 }));
    clouds->setDirectionType(CloudLayer::Vertical);
    touches.began(0, { 100, 100 });
    touches.moved(0, { 110, 110 });
    touches.cancelled(0);
    // In the vertical direction only y follows the diagonal finger, so x stays at 28.
    EXPECT_EQ(clouds->getField()->getPosition(), (Point { 28, 16 }));
    clouds->getField()->setPosition(90000, 0); // so far that all clouds are replaced by new ones
    pass(0.1f);
    EXPECT_EQ(clouds->getClouds().size(), 15u);
}

TEST_F(EffectsTest, CloudsForgetTheFingerWhenTheyLeaveTheStage)
{
    auto clouds = CloudLayer::create();
    scene->addChild(clouds);
    touches.began(0, { 100, 100 });
    // The touch ends while the clouds are off the stage, so they never hear of it. Back on the
    // stage they must take the next finger as a fresh start, or they would not move by just 16.
    clouds->removeFromParent();
    touches.ended(0, { 100, 100 });
    scene->addChild(clouds);
    touches.began(0, { 300, 300 });
    touches.moved(0, { 310, 300 });
    EXPECT_EQ(clouds->getField()->getPosition(), (Point { 16, 0 }));
}

TEST_F(EffectsTest, TheSeaNeverEnds)
{
    auto sea = AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", { 940, 1200 });
    ASSERT_TRUE(sea);
    scene->addChild(sea);
    sea->mySetTheMoveSpeedVec({ 300, -200 });
    // In 20 seconds the sea travels 6000 by 4000 points, far more than the area it covers, so
    // tiles must have been moved round many times.
    pass(20);
    std::set<int> columns;
    for (const Ref<Node>& tile : sea->getChildren())
        columns.insert(static_cast<int>(std::lround(tile->getPositionX())));
    // Rounding hides small float errors. Fewer distinct columns would mean tiles lying on each
    // other, more would mean that they have drifted out of line.
    EXPECT_EQ(static_cast<int>(columns.size()), sea->getColumnCount());
    EXPECT_EQ(static_cast<int>(sea->getChildrenCount()), sea->getColumnCount() * sea->getRowCount());
}

TEST_F(EffectsTest, TheSeaPlaysOnlyWavesOfOnePicture)
{
    auto& frames = SpriteFrameCache::instance();
    frames.addSheet("animatedSeaBg.plist");
    // One wave gets a frame with a foreign texture, which the sea has to leave out. The real frame
    // is kept to be put back at the end, as other tests use the same cache.
    const Ref<SpriteFrame> former = frames.get("animatedSeaBg_14.png"), other = make<SpriteFrame>(Texture::white(), Rect {}, "other");
    frames.add("animatedSeaBg_14.png", other);
    auto sea = AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", { 500, 500 });
    scene->addChild(sea);
    for (int i = 0; i < 14; ++i) {
        pass(1.f / 12);
        for (const Ref<Node>& tile : sea->getChildren())
            EXPECT_NE(as<Sprite>(tile)->getTexture(), other->getTexture());
    }
    frames.add("animatedSeaBg_14.png", former);
}

TEST_F(EffectsTest, TilesKeepTheRulesAndTheirColumn)
{
    // Grass may stand in columns 0 and 1 and only has grass above it. Sand is bound to the last
    // column, 3, which leaves nothing for column 2.
    const std::string grass = "<key>grass</key><dict><key>prob_value</key><string>1</string><key>type_num</key><string>3</string>"
                              "<key>ranges</key><array><dict><key>max_col</key><string>1</string></dict></array>"
                              "<key>up</key><dict><key>can_be</key><array><string>grass</string></array></dict></dict>";
    const std::string sand = "<key>sand</key><dict><key>prob_value</key><string>1</string><key>type_num</key><string>1</string>"
                             "<key>ranges</key><array><dict><key>min_col</key><string>maxMapColIndex</string></dict></array></dict>";
    LogCapture log;
    GridRules made(rules(grass + sand).get());
    GridRules::Row row = made.nextRow(nullptr);
    ASSERT_EQ(row.size(), 4u);
    EXPECT_TRUE(row[0].frameName.starts_with("grass_"));
    EXPECT_EQ(row[2].typeName, ""); // no type of tile is allowed here
    EXPECT_EQ(row[3].frameName, "sand.png");
    EXPECT_EQ(log.count("error,grid is null"), 1);
    // The row before is passed in, so the "up" rule applies: above grass in column 0 comes grass
    // again.
    EXPECT_EQ(made.nextRow(&row)[0].typeName, "grass");
    EXPECT_TRUE(GridRules(nullptr).isEmpty());
}

TEST_F(EffectsTest, TheCoastGoesOnRowByRow)
{
    auto map = MyGridMap::create();
    scene->addChild(map);
    map->setMoveSpeed(4000);
    map->resetAndAddInitTheMapWithConfigFileName("GridNodeRule_shore_on_left_side.plist", 0);
    std::size_t rows = map->getRowCount();
    ASSERT_GT(rows, 0u);
    // The Ref keeps the tile alive after the map has dropped it, so that its parent can still be
    // asked for.
    Ref<Node> tile = map->getChildren().front()->getChildren().front();
    // Ends when the first row's tile has left the map. If that never happens, patience runs out
    // and the check below fails instead of the test hanging.
    for (Patience patience; tile->getParent() && patience.lasts();) {
        pass(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // gives the worker thread time to choose tiles
    }
    EXPECT_FALSE(tile->getParent());
    // For each row that has gone, another must have been added.
    EXPECT_EQ(map->getRowCount(), rows);
    map->myRemoveTheMap();
    pass(0.05f);
    EXPECT_FALSE(map->getParent());

    auto empty = MyGridMap::create(); // a map without rules
    scene->addChild(empty);
    empty->myRemoveTheMap();
    pass(0.05f);
    EXPECT_FALSE(empty->getParent());
}

TEST_F(EffectsTest, AShakenNodeStaysWhereItWas)
{
    auto ship = Node::create();
    ship->setPosition(50, 60);
    scene->addChild(ship);
    ship->runAction(CCFallOffShake::createWithStrength(1, 6, 0, false));
    pass(0.05f);
    // The shake may begin to either side, so only the distance counts, and early on it is still
    // close to the full strength of 6.
    EXPECT_NEAR(std::abs(ship->getPositionX() - 50), 6, 0.5f);
    // Stopped in the middle, the shake has to put the ship back at once.
    ship->stopAllActions();
    EXPECT_EQ(ship->getPosition(), (Point { 50, 60 }));

    ship->runAction(cDPShake::create(0.5f, 6));
    pass(0.4f);
    // The second shake starts 0.4 seconds into the first one's 0.5. It must return to the ship's
    // true place and not to the shifted one where it found the ship.
    ship->runAction(cDPShake::create(0.5f, 6)); // begins while the first shake has moved the ship
    pass(1);
    EXPECT_NEAR(ship->getPositionX(), 50, 0.001);
    EXPECT_NEAR(ship->getPositionY(), 60, 0.001);
}
