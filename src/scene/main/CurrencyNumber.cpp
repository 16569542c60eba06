#include "scene/main/CurrencyNumber.h"

#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/AudioManager.h"

#include <string>

using namespace engine;

void CurrencyNumber::show(Kind kind, bool isGain, int amount)
{
    Scene* scene = Director::instance().getRunningScene();
    if (!scene)
        return;
    auto number = Node::create();
    Size size;
    auto add = [&](const std::string& frame) {
        auto glyph = Sprite::createWithSpriteFrameName(frame);
        glyph->setPosition(size.width, 0);
        glyph->runAction(sequence(delay(0.6f), fadeTo(0.3f, 50)));
        number->addChild(glyph);
        size = { size.width + glyph->getContentSize().width, glyph->getContentSize().height };
    };
    add(kind == Gems ? "gems_flag.png" : "honour_coin_small.png");
    for (char sign : (isGain ? "+" : "-") + std::to_string(amount))
        add(std::string("gems_") + sign + ".png");
    number->setContentSize(size);
    // The ground keeps the number readable where it passes over other numbers.
    auto ground = NineSlice::createWithSpriteFrameName("gems_ground.png");
    ground->setContentSize(size.width + 32, ground->getContentSize().height);
    ground->setAnchorPoint(0, 0.5f);
    ground->setPosition(-32, 0);
    ground->runAction(sequence(delay(0.6f), fadeTo(0.3f, 50)));
    number->addChild(ground, -1);
    // A long number begins further left, so that it ends at the edge of the screen. Gems that are paid for with honour coins come
    // in the same moment, so these rise a line lower.
    Size window = Director::instance().getDesignSize();
    float right = kind == Gems ? 20.f : 190.f;
    float top = kind == Gems ? 180 : 180 + ground->getContentSize().height;
    number->setPosition(window.width - std::max(right + 60, size.width), window.height - top);
    scene->addChild(number, ZOrder::panes);
    number->runAction(sequence(moveBy(1, { 0, 100 }), removeSelf()));
    AudioManager::instance()->playEffect("gems_consumption.mp3");
}
