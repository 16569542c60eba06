/*
 * Draws one stack of ships from the moment it sails in until it is a wreck. init() finds the
 * place, builds hull, deck, wakes and count, and starts sailIn(), which hands over to
 * startDrifting() on arrival; from then on update() rocks the ship. The count on the label is kept
 * apart from the fighter's own number, because hits are counted before they are seen. Becoming a
 * wreck is final: m_isWreck stops the drifting and keeps the change from happening twice, whether
 * it comes through showShipRemainSprite() or sink().
 */
#include "scene/battle/BattleShip.h"

#include "animatePacker/AnimatePacker.h"
#include "common/ShipType.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/battle/ShipWaveEffect.h"
#include "game/core/AudioManager.h"
#include "kit/FindIn.h"
#include "parser/XmlContext.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "scene/battle/BattleSea.h"

using namespace engine;

namespace {

constexpr int underHull = -9997;
// The last index of the left side's places. The right side has three more, 6 to 8, and ships there
// lie still.
constexpr int lastDriftingPlace = 5;
constexpr Point countPlace { -10, 50 };

constexpr Point leftLocArray[] = { { 104, 480 }, { 253, 335 }, { 376, 194 }, { 71, 391 }, { 193, 246 }, { 315, 116 } };
constexpr Point rightLocArray[]
    = { { 223, 672 }, { 372, 544 }, { 495, 415 }, { 257, 761 }, { 432, 633 }, { 555, 494 }, { 495, 800 }, { 565, 700 }, { 635, 600 } };
constexpr Point bossPlace { 372, 650 };

ActionRef smoke()
{
    std::vector<Ref<SpriteFrame>> frames;
    for (int i = 1; i <= 24; ++i)
        frames.push_back(SpriteFrameCache::instance().get(formatText("ship_smoke_%d.png", i)));
    // 24 pictures at 30 per second repeat every 0.8 seconds.
    return repeatForever(animate(make<Animation>(std::move(frames), 1.f / 30)));
}

} // namespace

std::optional<Point> BattleShip::placeOf(int team, int location)
{
    // The sides have different numbers of places: location 7 is valid for team 1 but yields
    // nothing for team 0.
    bool isLeft = team == 0;
    if (location < 0 || location >= static_cast<int>(isLeft ? std::size(leftLocArray) : std::size(rightLocArray)))
        return {};
    return TransMaker::transPoint(isLeft ? leftLocArray[location] : rightLocArray[location], 1);
}

const Ship* BattleShip::getTemplate() const { return PropFactory::instance()->getSample<Ship>(m_fighter->getShipSid()); }

bool BattleShip::init(const Ref<Fighter>& fighter, XmlContext* waves)
{
    Sprite::init();
    m_fighter = fighter;
    m_shownCount = fighter->getNum();
    const Ship* ship = getTemplate();
    // A boss ignores its location and takes a place of its own, but only on the side of team 1. On
    // the other side it is placed like other ships.
    bool isBoss = ship && ship->getType() == ShipType::Boss && fighter->getTeam() == 1;
    std::optional<Point> place = isBoss ? TransMaker::transPoint(bossPlace, 1) : placeOf(fighter->getTeam(), fighter->getLocation());
    // This makes create() return null, so callers must check for it.
    if (!place)
        return false;
    m_place = *place;

    // The fight style is a format that takes the team's number, so each side has its own picture.
    // Without a template or style the hull is an empty sprite, which keeps m_hull usable
    // everywhere else.
    m_hull = ship && !ship->getFightStyle().empty()
        ? Sprite::createWithSpriteFrameName(formatText(ship->getFightStyle(), fighter->getTeam()))
        : Sprite::create();
    addChild(m_hull);
    if (ship && !ship->getDeckName().empty())
        // Effects of the static data find the deck by the tag 70.
        addChild(Sprite::createWithSpriteFrameName(ship->getDeckName()), 1, 70);
    // Wakes are looked up by the style of team 0 for both teams.
    if (ship)
        addWakes(*waves, formatText(ship->getFightStyle(), 0));

    m_count = Label::create(std::to_string(m_shownCount), "Helvetica", 18);
    m_count->setColor({ 255, 192, 0 });
    m_countBackground = NineSlice::createWithSpriteFrameName("ty_89.png");
    // At least 40 wide: a text of 25 gives 40, one of 36 gives 46. The width is set once, which is
    // enough because the shown count can only fall.
    m_countBackground->setContentSize(std::max(40.f, m_count->getContentSize().width + 10), 20);
    for (const Ref<Node>& node : { m_countBackground, Ref<Node>(m_count) }) {
        node->setPosition(countPlace);
        addChild(node, 10);
    }
    sailIn();
    return true;
}

// Lets the ship come in from behind to its place.
void BattleShip::sailIn()
{
    constexpr float time = 0.6f;
    constexpr Point way { -170, 76 };
    // The ship starts at its place minus the way: for (104, 480) that is (274, 404).
    setPosition(m_place - way);
    runAction(sequence(easeOut(moveTo(time, m_place), 2.5f), call(this, &BattleShip::startDrifting)));
}

void BattleShip::startDrifting()
{
    if (m_fighter->getLocation() > lastDriftingPlace)
        return;
    // m_drift is filled before updates are scheduled, so update() can use it without a check. It
    // is made only now because the ship must first have reached its place.
    m_drift.emplace(*this);
    scheduleUpdate();
}

void BattleShip::addWakes(XmlContext& waves, const std::string& style)
{
    Ref<Object> found = waves.get(style);
    auto* wave = as<ShipWaveEffect>(found);
    // A style without wave data leaves the ship without wakes.
    if (!wave)
        return;
    auto add = [&](const std::vector<ShipWaveEffect::Effect>& effects, int rotation, int zOrder) {
        for (const ShipWaveEffect::Effect& effect : effects) {
            auto water = Sprite::create();
            if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(effect.animation))
                water->runAction(repeatForever(frames));
            water->setPosition(effect.place);
            water->setFlippedX(wave->getIsFlipX());
            water->setFlippedY(wave->getIsFlipY());
            water->setRotation(static_cast<float>(rotation));
            addChild(water, zOrder);
            // Remembered so that showShipRemainSprite() can fade out the wakes and leave the rest.
            m_wakes.push_back(water);
        }
    };
    add(wave->getDownEffects(), wave->getDownRotate(), underHull);
    add(wave->getUpEffects(), wave->getUpRotate(), 1);
}

void BattleShip::update(float seconds)
{
    // A wreck is moved by an action of its own, which the drifting would disturb.
    if (!m_isWreck)
        m_drift->flushLocation2(seconds);
}

bool BattleShip::showCount(int count)
{
    // Counts never rise. If 5 is shown, a late call with 7 or with 5 changes nothing.
    if (count >= m_shownCount)
        return false;
    m_shownCount = count;
    m_count->setString(std::to_string(count));
    return true;
}

bool BattleShip::addState(int skillSid, const Ref<Sprite>& state)
{
    // emplace() doesn't replace an entry, so the first effect of a skill stays and the new sprite
    // is not added to the ship.
    if (!m_states.emplace(skillSid, state).second)
        return false;
    addChild(state);
    return true;
}

Sprite* BattleShip::getState(int skillSid) const { return findIn(m_states, skillSid); }

void BattleShip::removeState(int skillSid)
{
    if (Sprite* state = getState(skillSid))
        state->removeFromParent();
    // Does nothing for a skill without an effect, so callers needn't ask first.
    m_states.erase(skillSid);
}

void BattleShip::addSmoke(Point place, Point anchor)
{
    auto cloud = Sprite::createWithSpriteFrameName("ship_smoke_1.png");
    cloud->setAnchorPoint(anchor);
    cloud->setPosition(place);
    cloud->runAction(smoke());
    addChild(cloud, 100);
}

void BattleShip::showShipRemainSprite()
{
    if (std::exchange(m_isWreck, true))
        return;
    const Ship* ship = getTemplate();
    int type = ship ? ship->getType() : 0;
    int wreck = type == ShipType::Carrier ? 3 : type == ShipType::Boss ? 4 : type == ShipType::Submarine ? 2 : 1;
    constexpr int underLivingShips = 2000; // subtracted from a wreck's z-order
    setZOrder(getZOrder() - underLivingShips);
    // The actions are stopped before the colour is reset, else one that tints the hull could
    // colour the wreck again.
    m_hull->stopAllActions();
    setSpriteColorNormal();
    m_hull->setSpriteFrame(formatText("ship_remain_%d.png", wreck));
    for (const Ref<Node>& wake : m_wakes)
        wake->runAction(sequence(fadeOut(1), removeSelf()));
    constexpr float time = 20;
    // Half the speed of the coasts: (516, -258) in 20 seconds. The ship then removes itself from
    // the stage.
    runAction(sequence(moveBy(time, BattleSea::flow * (BattleSea::speed * time / 2)), removeSelf()));
    if (type == ShipType::Boss) {
        addSmoke({ -41, 179 }, { 0.5f, 0.5f });
        addSmoke({ 144, 138 }, { 0.5f, 0.5f });
    } else {
        addSmoke(m_hull->getPosition(), { 0.3f, 0.1f });
    }
}

void BattleShip::sink()
{
    if (m_isWreck)
        return;
    showCount(0);
    // This sets m_isWreck and starts the slow drift of 20 seconds. The removal below comes first,
    // after 2 seconds, just when the children have faded out.
    showShipRemainSprite();
    for (const Ref<Node>& child : getChildren())
        child->runAction(fadeOut(2));
    AudioManager::instance()->playEffect("battle_death.mp3");
    runAction(sequence(delay(2), removeSelf()));
}
