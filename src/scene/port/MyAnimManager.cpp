#include "scene/port/MyAnimManager.h"

#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "game/core/AudioManager.h"
#include "kit/random_kit.h"

using namespace engine;

namespace {

constexpr int rain = 1;
constexpr Point sourcePlace { 500, 1500 };
constexpr float formerStep = 0.1f;
constexpr float slant = 100; // points by which the rain starts further to the right, since it falls from there
constexpr int mistZOrder = 1002;
constexpr int dropZOrder = 9999;
constexpr int lightningTag = 123;
constexpr int lightningChance = 21; // percent; the chance of lightning every three seconds
constexpr const char* flashTimeline = "sd";

// Adds a drop to the screen every second, which runs down as on a window.
class RainDrops : public Node {
public:
    bool init() override
    {
        schedule(&RainDrops::addDrop, 1);
        return Node::init();
    }

private:
    void addDrop(float)
    {
        Size visible = Director::instance().getVisibleSize();
        auto drop = Sprite::createWithSpriteFrameName(formatText("rain%d.png", 1 + randomBelow(3)));
        Point place { static_cast<float>(randomBelow(static_cast<int>(visible.width))),
            static_cast<float>(randomBelow(static_cast<int>(visible.height))) };
        drop->setOpacity(0);
        drop->setPosition(place);
        addChild(drop);
        drop->runAction(sequence(fadeIn(1), delay(0.5f), fadeOut(3), removeSelf()));
        drop->runAction(moveTo(4, place - Point { 0, 100 }));
        drop->runAction(scaleTo(4, randomBetween(0.6f, 0.8f)));
    }
};

class Lightning : public Node {
public:
    bool init() override
    {
        m_flash = LayoutReader::read("lightingEffect.ccbi");
        m_flash.root->setVisible(false);
        addChild(m_flash.root);
        schedule(&Lightning::strike, 3);
        return Node::init();
    }

private:
    void strike(float)
    {
        if (randomBelow(100) >= lightningChance)
            return;
        m_flash.root->setVisible(true);
        m_flash.animations->start(flashTimeline);
        AudioManager::instance()->playEffect("lightning.mp3");
    }

    Layout m_flash;
};

void addMist(Node& parent)
{
    Size visible = Director::instance().getVisibleSize();
    auto mist = Sprite::createWithSpriteFrameName("rainy_air.png");
    mist->setPosition(visible.width / 2, visible.height / 2);
    mist->setScale(visible.width * 1.1f / mist->getContentSize().width);
    parent.addChild(mist, mistZOrder);
}

} // namespace

MyAnimManager* MyAnimManager::sharedAnimManager()
{
    static MyAnimManager manager;
    return &manager;
}

void MyAnimManager::addWeatherEffect(int kind, Node* node, int zOrder, const WeatherOptions& options)
{
    if (kind < rain)
        return;
    auto particles = ParticleSystem::create(formatText("weather_%d.plist", kind));
    // If the map is wider than the screen, the particles are placed above its middle.
    particles->setPosition(std::max(sourcePlace.x, node->getContentSize().width / 2 + slant), sourcePlace.y);
    node->addChild(particles, zOrder);
    for (float passed = 0; passed < particles->getLife(); passed += formerStep)
        particles->update(formerStep); // fills the air with particles, as if the weather had begun before
    if (kind != rain)
        return;
    if (options.rainDrops) {
        options.rainDrops->addChild(createNode<RainDrops>(), dropZOrder);
        addMist(*options.rainDrops);
    }
    if (options.hasLightning)
        node->addChild(createNode<Lightning>(), zOrder, lightningTag);
}
