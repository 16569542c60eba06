/*
 * Repeats one battle effect on a ship above an animated sea. Setup loads the animation, the sprite
 * sheet and the effect descriptions, then update drives the effect with a millisecond clock of its
 * own and builds it anew whenever it has finished.
 */
#include "gallery/GamePage.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "game/keyframe/MultiAni.h"
#include "parser/XmlContext.h"

using namespace engine;

namespace {

// Plays an effect of the battle replay on a ship, over and over.
class Battle : public Layer {
public:
    static Ref<Battle> create() { return createNode<Battle>(); }
    bool init() override
    {
        Layer::init();
        addSea(*this);
        Singleton<AnimatePacker>::getInstance()->loadAnimations("UIResource/public/EquipmentClick.xml");
        // The sheet must be there before the ship is created, since the sprite is looked up by its
        // frame name.
        SpriteFrameCache::instance().addSheet("warShip.plist");
        m_effects->parseText(Files::instance().read("effects/animation.xml").value_or(""), "effects/animation.xml");

        m_ship = Sprite::createWithSpriteFrameName("warship_battleship.png");
        addChild(m_ship);
        scheduleUpdate();
        return true;
    }
    void update(float seconds) override
    {
        // Adds up fractions and cuts them off only in the copy: frames of 16.67 ms give 16, then
        // 33, so no time is lost.
        m_now += seconds * 1000;
        auto now = static_cast<std::int64_t>(m_now);
        // A result other than 0 means that the effect is still running. On the first frame there
        // is no effect yet, so the code below creates one.
        if (m_effect && m_effect->run(now) != 0)
            return;
        // Every round starts from the centre, wherever the last one left the ship.
        m_ship->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        m_effect = Ref<MultiAni>(as<MultiAni>(m_effects->get("hit")));
        m_effect->setRefNode(m_ship);
        m_effect->setParent(this);
        // Must get the same clock that run gets later, as the effect measures its progress from
        // this start.
        m_effect->init(now);
    }

private:
    Ref<XmlContext> m_effects = make<XmlContext>();
    Ref<MultiAni> m_effect;
    Ref<Sprite> m_ship;
    // A float would no longer hold every whole millisecond beyond 16,777,216, which is reached
    // after about 4.7 hours.
    double m_now = 0;
};

Page effects("Effects", [](Layer& stage) { stage.addChild(Battle::create()); });

} // namespace
