/*
 * Shows the digits 3, 2, 1 and 0 at intervals of 0.9 seconds, then removes the layer and calls the
 * callback given to init.
 */
#include "scene/giantship/The_ship_of_war_anima.h"

#include "decor/CCBlockMenu.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"

using namespace engine;

namespace {
constexpr float secondsEach = 0.9f;
}

bool The_ship_of_war_anima::init(Callback<> done)
{
    if (!CustomLayer::init())
        return false;
    m_done = std::move(done);
    addChild(CCBlockMenu::create(), -100);
    showNext();
    schedule(&The_ship_of_war_anima::showNext, secondsEach);
    return true;
}

void The_ship_of_war_anima::showNext()
{
    if (m_number < 0) {
        // Removal may drop the last other reference to this layer, so held keeps m_done alive
        // until it has returned.
        Ref<Node> held(this);
        removeFromParent();
        return m_done();
    }
    auto number = Sprite::createWithSpriteFrameName(formatText("big_ship_timeover_%d.png", m_number--));
    number->setPosition(getContentSize().width / 2, getContentSize().height / 2 - 60);
    number->setScale(3);
    number->setOpacity(0);
    number->runAction(fadeTo(0.2f, 255));
    // The steps last 0.35 + 0.35 + 0.2 = 0.9 seconds, the same as secondsEach, so a digit goes
    // just as the next one comes.
    number->runAction(sequence(easeSineIn(scaleTo(0.35f, 1)), delay(0.35f), fadeTo(0.2f, 0), removeSelf()));
    addChild(number);
}
