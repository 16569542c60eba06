/*
 * Puts the basic drawing nodes of the engine on one stage: stretched panels, a progress bar, a
 * clipped picture, fading tiles and two particle systems. The moving parts run endless actions, so
 * the page needs no update code. Nodes are drawn in the order they are added, which puts the
 * backdrop behind the rest and the snow in front.
 */
#include "gallery/Page.h"

#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/PolygonNode.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/draw/TileFade.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {

// Returns the node it has placed, with its own type, so that placing and adding fit in one call.
template <class T> Ref<T> at(Ref<T> node, float x, float y)
{
    node->setPosition(x, y);
    return node;
}

Page shapes("Shapes", [](Layer& stage) {
    SpriteFrameCache::instance().addSheet("common.plist");
    SpriteFrameCache::instance().addSheet("loadingResource.plist");
    auto backdrop = Sprite::create("Default_960.jpg");
    stage.addChild(at(backdrop, 320, 480));

    // The first entry names std::tuple so that the type of the list can be deduced, and the braces
    // after it follow that type.
    for (auto [width, height, x] : { std::tuple(120.f, 80.f, 90.f), { 260.f, 80.f, 300.f }, { 160.f, 180.f, 530.f } }) {
        auto panel = NineSlice::createWithSpriteFrameName("ty_38.png");
        panel->setContentSize(width, height);
        stage.addChild(at(panel, x, 800));
    }
    auto bar = ProgressBar::create(Sprite::createWithSpriteFrameName("loading_process_bar.png"));
    // The bar grows from its left end, and the rate lets the width change while the height stays
    // full.
    bar->setMidpoint({ 0, 0 });
    bar->setBarChangeRate({ 1, 0 });
    bar->runAction(repeatForever(sequence(progressFromTo(2, 0, 100), delay(0.3f))));
    stage.addChild(at(bar, 320, 680));

    auto window = ClipNode::create(PolygonNode::create({ { -90, 0 }, { 0, -90 }, { 90, 0 }, { 0, 90 } }));
    auto inside = Sprite::create("Default_960.jpg");
    inside->setScale(0.3f);
    // The two moves cancel out, so the picture is back at its start after 4 seconds and does not
    // drift.
    inside->runAction(repeatForever(sequence(moveBy(2, { 60, 0 }), moveBy(2, { -60, 0 }))));
    window->addChild(inside);
    stage.addChild(at(window, 320, 540));

    auto tiles = ColorLayer::create({ 70, 150, 160, 255 }, 160, 160);
    // The reversed action brings the tiles back before the next round, which makes a cycle of 2.4
    // seconds.
    tiles->runAction(repeatForever(sequence(fadeOutTiles(1, 40, 60), delay(0.2f), fadeOutTiles(1, 40, 60)->reverse(), delay(0.2f))));
    stage.addChild(at(tiles, 460, 460));

    ParticleSettings smoke;
    smoke.count = 120;
    smoke.life = { 2, 0.5f };
    smoke.angle = { 90, 12 };
    smoke.speed = { 60, 15 };
    smoke.startSize = { 12, 4 };
    // Particles grow from about 12 to 50 while their opacity falls from 0.9 to 0, so the smoke
    // spreads and fades out.
    smoke.endSize = { 50, 10 };
    smoke.startColor = { 1, 0.8f, 0.4f, 0.9f };
    smoke.endColor = { 0.3f, 0.3f, 0.4f, 0 };
    stage.addChild(at(ParticleSystem::create(smoke, TextureCache::instance().add("snowflake.png")), 200, 200));
    auto snow = ParticleSystem::createSnow(TextureCache::instance().add("snowflake.png"));
    stage.addChild(snow);
});

} // namespace
