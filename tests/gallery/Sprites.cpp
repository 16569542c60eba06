#include "gallery/Page.h"

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"

using namespace engine;

namespace {

Ref<Sprite> square(Point place, Color3 color)
{
    auto sprite = Sprite::createWithTexture(Texture::white());
    sprite->setPosition(place);
    sprite->setScale(80);
    sprite->setColor(color);
    return sprite;
}

// One square an action.
Page actions("Actions", [](Layer& stage) {
    const ActionRef motions[] = {
        sequence(moveBy(1, { 60, 0 }), moveBy(1, { -60, 0 })),
        rotateBy(2, 360),
        sequence(scaleBy(1, 0.5f), scaleBy(1, 2)),
        sequence(fadeOut(1), fadeIn(1)),
        sequence(tintTo(1, { 255, 80, 40 }), tintTo(1, { 80, 160, 200 })),
        sequence(skewBy(1, 30, 0), skewBy(1, -30, 0)),
        jumpBy(1, {}, 60, 2),
        sequence(easeIn(moveBy(0.5f, { 60, 0 }), 0.3f), easeBackOut(moveBy(0.5f, { -60, 0 }))),
        blink(2, 4),
    };
    int index = 0;
    for (const ActionRef& motion : motions) {
        auto shape = square({ 120.f + 180.f * (index % 3), 760.f - 200.f * (index / 3) }, { 80, 160, 200 });
        shape->runAction(repeatForever(motion));
        stage.addChild(shape);
        ++index;
    }
});

} // namespace
