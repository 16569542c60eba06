/*
 * Checks that a copied picture keeps its delay and duration, but has a sprite and a start time of
 * its own.
 */
#include "game/keyframe/KeyFrameTrans.h"
#include "stage/Stage.h"

using namespace engine;

using KeyFrameTransTest = Stage;

TEST_F(KeyFrameTransTest, ACopyHasItsOwnSpriteAndTime)
{
    auto picture = make<KeyFrameTrans>();
    picture->setDelay(100);
    picture->setDuration(50);
    picture->init(1000);
    Ref<Object> copied = picture->copy();
    auto* copy = as<KeyFrameTrans>(copied);
    ASSERT_TRUE(copy);
    copy->init(2000);
    // 2000 + 100 of delay; the end follows after the duration of 50.
    EXPECT_EQ(copy->getStartTime(), 2100);
    EXPECT_EQ(copy->getEndTime(), 2150);
    EXPECT_EQ(picture->getStartTime(), 1100);
    ASSERT_TRUE(copy->getSprite());
    EXPECT_NE(copy->getSprite(), picture->getSprite());
}
