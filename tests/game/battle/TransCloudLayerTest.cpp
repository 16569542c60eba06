/*
 * Checks that the curtain of clouds is still in its scene 1.9 seconds after it starts to open and
 * has removed itself after 2.1 seconds.
 */
#include "game/battle/TransCloudLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "stage/GameStage.h"

using namespace engine;

using TransCloudLayerTest = GameStage;

TEST_F(TransCloudLayerTest, TheCurtainLeavesWhenItHasOpened)
{
    SpriteFrameCache::instance().addSheet("fight_scene_transition.plist");
    auto curtain = TransCloudLayer::create();
    scene->addChild(curtain);
    curtain->showTheCloud();
    pass(2);
    curtain->sweepTheCloudAndRemoveFromParent();
    pass(1.9f);
    EXPECT_TRUE(curtain->getParent());
    pass(0.2f);
    EXPECT_FALSE(curtain->getParent());
}
