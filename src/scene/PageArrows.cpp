/*
 * Runs endless actions that move page arrows to and fro and make them pulse.
 */
#include "scene/PageArrows.h"

#include "engine/action/Actions.h"
#include "engine/scene/Node.h"

using namespace engine;

void swayArrow(Node& arrow, float way)
{
    arrow.runAction(repeatForever(sequence(moveBy(0.8f, { way, 0 }), delay(0.1f), moveBy(0.5f, { -way, 0 }))));
}

void swayArrows(Node& back, Node& forward)
{
    constexpr float way = 15, small = 0.92f, large = 1.08f;
    // The arrows sway in opposite directions, by 15 and -15. Sway and pulse both take 0.8 + 0.1 +
    // 0.5 = 1.4 seconds, so they stay in step.
    for (auto [arrow, step] : { std::pair(&back, way), { &forward, -way } }) {
        arrow->setScale(large);
        arrow->runAction(repeatForever(sequence(scaleTo(0.8f, small), delay(0.1f), scaleTo(0.5f, large))));
        swayArrow(*arrow, step);
    }
}
