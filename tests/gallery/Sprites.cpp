/*
 * Shows nine squares in a grid of three by three, each repeating one motion for ever. Every motion
 * ends in the state in which it began, so that the repetition does not drift or shrink the square.
 * The motions are built first, then each is wrapped and run on a square of its own.
 */
#include "gallery/Page.h"

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"

using namespace engine;

namespace {

Ref<Sprite> square(Point place, Color3 color)
{
    auto sprite = Sprite::createWithTexture(Texture::white());
    sprite->setPosition(place);
    // The scaleTo motions below return to this same 80, so the two values must change together.
    sprite->setScale(80);
    sprite->setColor(color);
    return sprite;
}

Page actions("Actions", [](Layer& stage) {
    const ActionRef motions[] = {
        sequence(moveBy(1, { 60, 0 }), moveBy(1, { -60, 0 })),
        rotateBy(2, 360),
        sequence(scaleBy(1, 0.5f), scaleBy(1, 2)),
        sequence(fadeOut(1), fadeIn(1)),
        sequence(skewBy(1, 30, 0), skewBy(1, -30, 0)),
        sequence(easeIn(moveBy(0.5f, { 60, 0 }), 0.3f), easeSineOut(moveBy(0.5f, { -60, 0 }))),
        sequence(together(rotateTo(1, 45), scaleTo(1, 40, 120)), together(rotateTo(1, 0), scaleTo(1, 80))),
        repeat(sequence(moveBy(0.2f, { 0, 20 }), moveBy(0.2f, { 0, -20 }), delay(0.1f)), 2),
        blink(2, 4),
    };
    int index = 0;
    for (const ActionRef& motion : motions) {
        // The column is the remainder and the row the whole quotient: index 5 gives column 2 and
        // row 1, so x = 480 and y = 560.
        auto shape = square({ 120.f + 180.f * (index % 3), 760.f - 200.f * (index / 3) }, { 80, 160, 200 });
        shape->runAction(repeatForever(motion));
        stage.addChild(shape);
        ++index;
    }
});

} // namespace
