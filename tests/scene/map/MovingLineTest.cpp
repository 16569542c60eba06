/*
 * Checks that a ship's place on its line follows the clock between startTime and endTime, and that
 * arrival is told only once that time is over.
 */
#include "scene/map/MovingLine.h"
#include "client/ClientHelpers.h"
#include "engine/draw/Sprite.h"
#include "stage/GameStage.h"

using namespace engine;

using MovingLineTest = GameStage;

TEST_F(MovingLineTest, AShipSailsByTheClockAndTellsWhenItArrives)
{
    auto create
        = &MovingLine::
              createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder;
    auto line = create("movingLineArrow.png", { 100, 100 }, { 100, 600 }, 60, 0, 0, { "moving_line.plist", "movingLine_", scene.get(), 3 });
    ASSERT_TRUE(line);
    scene->addChild(line);
    line->startTime = static_cast<double>(client::currentTimeMillis()) / 1000;
    line->endTime = line->startTime + 20;
    ASSERT_TRUE(line->getShip());
    // Ten of the twenty seconds put the ship halfway from 100 to 600, at 350; twelve more carry it
    // past endTime.
    pass(10);
    EXPECT_NEAR(line->getShip()->toWorld({}).y, 350, 40);
    EXPECT_EQ(countEvents(MovingLine::eventArrived), 0);
    pass(12);
    EXPECT_GT(countEvents(MovingLine::eventArrived), 0);
    line->removeTheShip();
    EXPECT_FALSE(line->getShip());
}
