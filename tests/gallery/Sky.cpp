/*
 * Shows the sea with what moves over it: an arrow line, clouds and sunshine on one page, coast
 * strips and result stars on another, and a cloud curtain on the third. Sheets are loaded before
 * the nodes that draw from them, and settings such as wind or speed come before the call that
 * fills a layer.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "engine/action/Actions.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/battle/TransCloudLayer.h"
#include "scene/map/MovingLine.h"
#include "support/BouncingStarNode.h"
#include "support/CloudLayer.h"
#include "support/MyGridMap.h"
#include "support/Shake.h"
#include "support/SunshineLayer.h"

using namespace engine;

namespace {

Page sky("Sea and sky", [](Layer& stage) {
    prepareGame(stage);
    for (const char* sheet : { "Cloud.plist", "sunshine_effect.plist", "common2.plist", "moving_line.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    addSea(stage)->mySetTheMoveSpeedVec({ -25, 10 });

    // A short name for a static function, which is why it is called below without an object.
    auto createLine
        = &MovingLine::
              createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder;
    auto line = createLine(
        "movingLineArrow.png", { 80, 200 }, { 560, 420 }, 60, 0, 0, { "moving_line.plist", "movingLine_", &stage, 1, 32, true });
    // Times are in seconds, and the cast to double keeps the fraction of the milliseconds. The
    // line began 3 seconds ago and lasts 12, so it appears with a quarter of its time gone.
    line->startTime = static_cast<double>(client::currentTimeMillis()) / 1000 - 3;
    line->endTime = line->startTime + 12;
    line->mySetTheLineColor({ 120, 255, 140 });
    stage.addChild(line);

    auto clouds = CloudLayer::create();
    clouds->withShadows = true;
    clouds->windVelocity = { 30, 8 };
    // Shadows and wind are set before this call, so they already hold for the first clouds.
    clouds->resetAndAddInitClouds();
    stage.addChild(clouds);
    auto sunshine = SunshineLayer::create();
    sunshine->resetAndAddInitClouds();
    sunshine->moveTheLayerWithDeltaPos({ -1000, 0 });
    stage.addChild(sunshine);
});

Page coast("Coast and stars", [](Layer& stage) {
    SpriteFrameCache::instance().addSheet("common2.plist");
    addSea(stage)->mySetTheMoveSpeedVec({ 40, -20 }); // the sea moves like the coast
    // The left and right shores are separate maps that move at the same speed but begin at
    // different start times.
    for (auto [rules, startTime] :
        { std::pair { "GridNodeRule_shore_on_left_side.plist", 10.f }, { "GridNodeRule_shore_on_right_side.plist", 6.f } }) {
        auto map = MyGridMap::create();
        map->setMoveSpeed(40);
        map->resetAndAddInitTheMapWithConfigFileName(rules, startTime);
        stage.addChild(map);
    }
    auto stars = BouncingStarNode::create();
    // The rating is set before the animation begins.
    stars->myInitWithStarRating(2);
    stars->setPosition(320, 480);
    stars->beginShowAnim();
    stars->runAction(repeatForever(sequence(delay(2), cDPShake::create(1.25f, 6))));
    stage.addChild(stars);
});

Page curtain("Curtain", [](Layer& stage) {
    prepareGame(stage);
    SpriteFrameCache::instance().addSheet("fight_scene_transition.plist");
    // Another press makes another curtain. The stage is captured by reference, so the handler must
    // not outlive it.
    addButton(stage, "Close", { 320, 480 }, [&stage] {
        auto curtain = TransCloudLayer::create();
        stage.addChild(curtain, 1);
        curtain->showTheCloud();
        // The curtain runs the action itself, so it has to be on the stage first. After 3 seconds
        // it sweeps the clouds away and removes itself.
        curtain->runAction(sequence(delay(3), call(curtain.get(), &TransCloudLayer::sweepTheCloudAndRemoveFromParent)));
    });
});

} // namespace
