/*
 * Checks how places and sizes laid out for a 640 x 960 design are moved and stretched for one that
 * is 1136 high.
 */
#include "decor/TransMaker.h"

#include "engine/scene/Director.h"

#include <gtest/gtest.h>

TEST(TransMaker, RaisesPlacesOnTheTallDesign)
{
    EXPECT_EQ(TransMaker::transPoint(10, 100, 2), (engine::Point { 10, 100 }));
    engine::Director::instance().setDesignSize({ 640, 1136 });
    // The extra 1136 - 960 = 176 is divided by the last argument: 100 + 176 / 2 = 188, and 100 -
    // 176 = -76.
    EXPECT_EQ(TransMaker::transPoint(10, 100, 2), (engine::Point { 10, 188 }));
    EXPECT_EQ(TransMaker::transPoint(10, 100, -1), (engine::Point { 10, -76 }));
    EXPECT_EQ(TransMaker::transSize(640, 960), (engine::Size { 640, 1136 }));
    // The director is shared, so later tests need the former size back.
    engine::Director::instance().setDesignSize({ 640, 960 });
}
