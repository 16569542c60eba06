// The part of FightScene that draws events on the ships and on the sea

#include "common/FightKind.h"
#include "scene/battle/FightScene.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/BalancedLines.h"
#include "decor/CCActionColor.h"
#include "decor/CCActionLight.h"
#include "decor/CCFades.h"
#include "decor/TransMaker.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/widget/Menu.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "kit/FindIn.h"
#include "kit/random_kit.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "sample/skill/FightBigSkillAni.h"
#include "sample/skill/Skill.h"
#include "support/Shake.h"

#include <cmath>

using namespace engine;

namespace {

// Numbers and words that tell of hits share this z-order. It puts them above the ships, which use
// the negative of their y, and below the dialog at 10000.
constexpr int numbersZOrder = 999;

// Events and skills give times in milliseconds, while actions take seconds. The cast comes before
// the division to keep the fraction: 300 gives 0.3, not 0.
float seconds(int milliseconds) { return static_cast<float>(milliseconds) / 1000; }

} // namespace

// The plain name wins. Only if nothing is stored under it is the name of the team's own variant
// tried, so "x" with team 1 falls back to "x_1". An empty name, an unknown name or an object of
// another type gives null, which start() accepts.
Ref<MultiAni> FightScene::findEffect(const std::string& name, int team) const
{
    if (name.empty())
        return nullptr;
    XmlContext& effects = *FightManager::instance()->getContext();
    Ref<Object> found = effects.get(name);
    if (!found && team >= 0)
        found = effects.get(name + "_" + std::to_string(team));
    return Ref<MultiAni>(as<MultiAni>(found));
}

// Ignores null, so that callers can pass on the result of findEffect() unchecked. The effect is
// timed from the clock of the replay, and the list of running animations keeps a reference to it
// after the caller has dropped its own.
void FightScene::start(const Ref<MultiAni>& effect, Node* node, Node* parent)
{
    if (!effect)
        return;
    effect->setRefNode(node);
    effect->setParent(parent);
    effect->init(now());
    m_runningAnimations.push_back(effect);
}

Skill* FightScene::skillWith(int sid) { return SkillFactory::instance()->getSample<Skill>(sid); }

// The skill named by the event comes first, then the skill of the current attack, then the one
// that addState() remembered last. NO_ATTACK_HURT stops at its own skill, even if that is null, so
// that damage outside an attack doesn't borrow the look of an attack. Callers must expect null.
const Skill* FightScene::skillOf(const FightEvent& event) const
{
    if (event.getType() == FightEvent::TORPEDO_BOOM) // a torpedo has an explosion of its own, whatever the skill
        return nullptr;
    Skill* skill = skillWith(event.getSkillSid());
    if (skill || event.getType() == FightEvent::NO_ATTACK_HURT)
        return skill;
    skill = skillWith(m_attackSkillSid);
    return skill ? skill : skillWith(m_comboSkillSid);
}

BattleShip* FightScene::shipOf(int uid) const { return findIn(m_ships, uid); }

void FightScene::createFleet(const std::vector<Ref<Fighter>>& fighters)
{
    for (const Ref<Fighter>& fighter : fighters) {
        Ref<BattleShip> ship = BattleShip::create(fighter, *m_waves);
        if (!ship)
            continue;
        // In the tutorial the life comes from the template: 10 ships with 50 life each give 500.
        // This has to happen before the life is added to the total of the side below.
        if (const Ship* kind = ship->getTemplate(); kind && m_fightType == BattleKind::Tutorial)
            fighter->setLife(kind->getLife() * fighter->getNum());
        // Team 1 gives 1 and every other value gives 0, so the result can be used as an index into
        // m_sides.
        int team = fighter->getTeam() == 1;
        int zOrder = -static_cast<int>(ship->getPlace().y); // ships lower on the screen are drawn in front
        ship->setVisible(team == 1 || !BattleKind::isTorpedo(m_fightType));
        m_pStage->addChild(ship, zOrder);
        m_ships[fighter->getUid()] = ship;
        // The side that won the last fleet change keeps its old total, so its bar goes on from
        // where it stood. Before the first change the winner is -1 and both sides are counted.
        if (team != m_fleetSwitchWinner)
            m_sides[team].totalLife += static_cast<float>(fighter->getLife());
    }
    flushBloodProgressBar();
}

// Takes all ships off the stage, but resets the life of the losing side only. If team 1 has won,
// side 0 is reset, otherwise side 1. m_fleetSwitchWinner must therefore be set before this call
// and before the next createFleet().
void FightScene::clearFighter()
{
    for (const auto& [uid, ship] : std::exchange(m_ships, {}))
        ship->removeFromParent();
    m_pendingCounts.clear();
    m_sides[m_fleetSwitchWinner == 1 ? 0 : 1] = {};
}

// The number of ships and the life are tracked separately, by flushHurt() and flushLifeShow(). A
// side without ships therefore shows 0 even if its sums leave some life over. The check of the
// total also prevents a division by zero. With a total of 3000 and a loss of 750, the bar shows
// 2250 * 100 / 3000 = 75.
void FightScene::flushBloodProgressBar()
{
    int left[2] {};
    for (const auto& [uid, ship] : m_ships)
        left[ship->getFighter().getTeam() == 1] += ship->getFighter().getNum();
    for (int team : { 0, 1 }) {
        const Side& side = m_sides[team];
        bool hasLife = left[team] > 0 && side.totalLife > 0;
        m_header->showLife(team, hasLife ? std::trunc(side.totalLife - side.lostLife) * 100 / side.totalLife : 0);
    }
}

// Books the lost life but doesn't redraw the bar, which flushHurt() does when the shot lands.
void FightScene::flushLifeShow(const FightEvent& event)
{
    BattleShip* ship = shipOf(event.getTargetUid());
    if (!ship)
        return;
    Fighter& target = ship->getFighter();
    // A hit can't take more than is left, or the side would lose more than its total: a hit of 200
    // on a fighter with 80 life counts as 80.
    int loss = std::min(event.getHurtValue(), target.getLife());
    target.setLife(target.getLife() - loss);
    m_sides[target.getTeam() == 1].lostLife += static_cast<float>(loss);
}

// Builds a row of pictures, a word followed by one picture for each character. The name "reduce"
// with the text "12" takes fight_reduce.png, fight_number_1.png and fight_number_2.png. Each
// character of the text needs a picture of its own.
Ref<Sprite> FightScene::createNumLabel(const std::string& name, const std::string& text) const
{
    auto label = Sprite::create();
    std::vector<std::string> frames { formatText("fight_%s.png", name) };
    for (const std::string& digit : str_kit::get_utf8_array(text))
        frames.push_back(formatText("fight_number_%s.png", digit));
    Size size;
    for (const std::string& frame : frames) {
        auto digit = Sprite::createWithSpriteFrameName(frame);
        digit->setPosition(size.width, 0);
        label->addChild(digit);
        // The width so far is the x of the next picture: widths of 40 and 20 put the third one at
        // 60. The height is that of the last picture.
        size = { size.width + digit->getContentSize().width, digit->getContentSize().height };
    }
    label->setContentSize(size);
    return label;
}

void FightScene::showHurtLabel(const FightEvent& event, const BattleShip& ship, int delay)
{
    auto label = createNumLabel("reduce", std::to_string(event.getHurtValue()));
    label->setPosition(ship.getPosition() + Point { 0, 50 });
    // The label joins the stage at once but its effect begins only after the delay. Without this
    // it would be seen before the shot lands.
    CCFades::setOpacity(label.get(), 0);
    m_pStage->addChild(label, numbersZOrder);
    Ref<MultiAni> rise = findEffect(event.getType() == FightEvent::ERUPT ? "eruptShow" : "hurtShow");
    if (rise)
        rise->setDelayTime(delay);
    start(rise, label, m_pStage.get());
}

// Stores the number of ships as it is now, since later events can lower it before this hit is
// shown. Two hits that leave 7 and then 4 ships each show their own number at their own time.
void FightScene::queueCount(BattleShip& ship, int delay)
{
    m_pendingCounts.push_back({ now() + delay, ship.getFighter().getNum(), &ship });
}

// Shows the counts that are due and keeps the others in their order. An entry whose ship no longer
// exists is dropped when its time comes. The loop must not lead to queueCount(), because the
// assignment at the end replaces the whole queue.
void FightScene::showPendingCounts()
{
    std::deque<PendingCount> waiting;
    for (const PendingCount& pending : std::exchange(m_pendingCounts, {})) {
        Ref<BattleShip> ship = pending.ship.lock();
        if (now() < pending.at)
            waiting.push_back(pending);
        else if (ship && ship->showCount(pending.count))
            start(findEffect("numChange"), ship->getCount(), m_pStage.get());
    }
    m_pendingCounts = std::move(waiting);
}

// The tag covers the delay as well as the shaking, so a request is dropped while an earlier one is
// still waiting or running. Several ships that sink together shake the stage once.
void FightScene::shake(float after)
{
    constexpr int tag = 6;
    if (m_pStage->getActionByTag(tag))
        return;
    auto action = sequence(delay(after), cDPShake::createWithStrength(1.25f, 6, 6, true));
    action->setTag(tag);
    m_pStage->runAction(action);
}

// Shows the remains of the ship after a delay in milliseconds, unlike shake(), which takes
// seconds.
void FightScene::wreck(BattleShip& ship, int after)
{
    ship.runAction(sequence(delay(seconds(after)), call(&ship, &BattleShip::showShipRemainSprite)));
}

// Lowers the number of ships at once, so that the next events find the new state, but delays what
// the player sees until the shot lands. A fighter that has no ships left is skipped, so it can't
// be wrecked here a second time.
void FightScene::flushHurt(const FightEvent& event)
{
    BattleShip* ship = shipOf(event.getTargetUid());
    if (!ship || ship->getFighter().getNum() <= 0)
        return;
    Fighter& target = ship->getFighter();
    target.setNum(std::max(target.getNum() - event.getNum(), 0));

    const Skill* skill = skillOf(event);
    const bool isTorpedo = event.getType() == FightEvent::TORPEDO_BOOM;
    // The time in milliseconds until the shot lands. This first value stands only if no hit effect
    // is found below.
    int landing = skill || isTorpedo ? 300 : 0;
    if (Ref<MultiAni> hit = skill ? findEffect(skill->getHitEffect(), target.getTeam()) : nullptr) {
        constexpr int noticeable = 400;
        // A hurt delay above 400 is used as it is, so 600 gives 600. Up to 400 it is passed over
        // for a third of the effect's block time: a delay of 400 with a block time of 900 gives
        // 300.
        landing = skill->getHurtDelayTime() > noticeable ? skill->getHurtDelayTime() : static_cast<int>(hit->getBlockTime()) / 3;
        start(hit, ship, effectsOf(target.getTeam()));
    }
    // This overrides the time worked out above for effects with this prefix, so it has to come
    // after that block.
    if (skill && skill->getHitEffect().starts_with("feiji_hit"))
        landing = 300;

    ship->getHull()->runAction(sequence(
        delay(seconds(landing)), call(ship, &BattleShip::setSpriteColorRed), delay(0.3f), call(ship, &BattleShip::setSpriteColorNormal)));
    // The stage runs this action, not the ship, so the bar is redrawn even if the ship has been
    // removed by then.
    m_pStage->runAction(sequence(delay(seconds(landing)), call(this, &FightScene::flushBloodProgressBar)));
    showHurtLabel(event, *ship, isTorpedo ? 0 : landing); // the damage of a torpedo appears together with the explosion
    if (event.getNum() > 0)
        queueCount(*ship, skill ? skill->getHurtDelayTime() : 0);
    if (target.getNum() > 0)
        return;
    if (!isTorpedo) // the first torpedo's explosion has shaken the screen already
        shake(seconds(landing));
    // The later of the two times counts, so the remains never show before the shot lands: a
    // landing at 300 and a dead delay of 800 give 800.
    wreck(*ship, std::max(landing, skill ? skill->getDeadDelayTime() : 0));
}

// Plays the end of a ship with the effect of the current attack's skill, or with "normalDead" if
// there is none. The count and its background then go after the same delay.
void FightScene::shipDead(int uid)
{
    BattleShip* ship = shipOf(uid);
    if (!ship)
        return;
    Skill* skill = skillWith(m_attackSkillSid);
    Ref<MultiAni> end = skill ? findEffect(skill->getDeadEffect()) : nullptr;
    if (!end)
        end = findEffect("normalDead");
    // A delay set in the effect itself takes precedence over the one of the skill.
    if (end && skill && end->getDelayTime() <= 0)
        end->setDelayTime(skill->getDeadDelayTime());
    int after = end ? end->getDelayTime() : 0;
    start(end, ship, m_pStage.get());
    // A fighter that flushHurt() has brought down to 0 has its wreck scheduled already. This
    // handles one that still has ships when its death is reported.
    if (ship->getFighter().getNum() > 0) {
        ship->getFighter().setNum(0);
        queueCount(*ship, 0);
        wreck(*ship, after);
    }
    for (auto [name, node] :
        { std::pair("numFadeOut", static_cast<Node*>(ship->getCount())), std::pair("fadeOut", ship->getCountBackground()) }) {
        Ref<MultiAni> fade = findEffect(name);
        // The delay is added to the effect's own: 100 of its own and 500 until the end of the ship
        // give 600.
        if (fade)
            fade->setDelayTime(fade->getDelayTime() + after);
        start(fade, node, m_pStage.get());
    }
}

// Shows that a shot missed. A miss effect of the skill replaces both the word and the splash.
void FightScene::exempt(const FightEvent& event)
{
    BattleShip* ship = shipOf(event.getTargetUid());
    if (!ship)
        return;
    int team = ship->getFighter().getTeam();
    Skill* skill = skillWith(m_attackSkillSid);
    if (Ref<MultiAni> miss = skill ? findEffect(skill->getMissEffect(), team) : nullptr)
        return start(miss, ship, effectsOf(team));
    auto word = Sprite::createWithSpriteFrameName("fight_miss.png");
    word->setPosition(ship->getPosition() + Point { 0, 50 });
    m_pStage->addChild(word, numbersZOrder);
    start(findEffect("miss"), word, m_pStage.get());
    // The splash lies 23 to 25 units from the ship in a random direction, so it appears beside the
    // ship and repeated misses don't fall on one spot.
    float radius = randomBetween(23, 25);
    float angle = randomBetween(0, 2 * std::numbers::pi_v<float>);
    showMissWaterAnim(ship->getPosition() + Point { std::cos(angle), std::sin(angle) } * radius);
}

void FightScene::showMissWaterAnim(Point place)
{
    // Far below the z-orders of the ships: a ship at y 600 has -600.
    constexpr int overSea = -2000;
    constexpr int pictures = 22;
    std::vector<Ref<SpriteFrame>> frames;
    for (int i = 1; i <= pictures; ++i)
        frames.push_back(SpriteFrameCache::instance().get(formatText("miss_water_%d.png", i)));
    // The first frame must be read here, before the list is moved into the animation. The 22
    // pictures take 0.05 seconds each, so the splash removes itself after 1.1 seconds.
    auto splash = Sprite::createWithSpriteFrame(frames.front());
    splash->setAnchorPoint(0.5f, 0.3f);
    splash->setPosition(place);
    splash->runAction(sequence(animate(make<Animation>(std::move(frames), 0.05f)), removeSelf()));
    m_pStage->addChild(splash, overSea);
}

void FightScene::createAttackEmptySeaAreaAnima(const FightEvent& event)
{
    BattleShip* actor = shipOf(m_attackerUid);
    Skill* skill = skillWith(m_attackSkillSid);
    // The shot goes to the side opposite the attacker: team 0 fires at side 1, any other team at
    // side 0.
    int team = actor && actor->getFighter().getTeam() == 0 ? 1 : 0;
    std::optional<Point> place = BattleShip::placeOf(team, event.getAttackEmptyLocation());
    if (!actor || !skill || !place)
        return;
    // No ship lies at this place, so a bare node gives the effect its position. A skill without an
    // effect for empty sea uses its hit effect.
    auto target = Node::create();
    target->setPosition(*place);
    Ref<MultiAni> effect = findEffect(skill->getEmptyEffect(), team);
    start(effect ? effect : findEffect(skill->getHitEffect(), team), target.get(), effectsOf(team));
}

void FightScene::addState(const FightEvent& event)
{
    // Remembered as the last resort of skillOf(), for officers' skills too, so it must stay above
    // the return below.
    m_comboSkillSid = event.getSkillSid();
    // An officer's great skill works on a whole side, so its event names a team as the target.
    if (auto* officers = SkillFactory::instance()->getSample<FightBigSkillAni>(event.getSkillSid()))
        return m_sea->showColorLayer(event.getTargetUid(), officers->getColor());
    BattleShip* ship = shipOf(event.getTargetUid());
    Skill* skill = skillWith(event.getSkillSid());
    // A ship holds one state for each skill, so a repeated event changes nothing while the state
    // is there.
    if (!ship || !skill || ship->getState(event.getSkillSid()))
        return;
    float after = seconds(skill->getEffectDelayTime());
    ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(skill->getStateEffect());
    // The name of the state effect is tried as an animation first and then as a single picture.
    // Particles are used only if that name is empty and has no animation.
    if (frames || !skill->getStateEffect().empty()) {
        auto state = frames ? Sprite::create() : Sprite::createWithSpriteFrameName(skill->getStateEffect());
        if (frames)
            state->runAction(repeatForever(frames));
        state->setPosition(static_cast<float>(skill->getStateEffectX()), static_cast<float>(skill->getStateEffectY()));
        // The state is attached at once and only hidden until its delay is over, so that
        // getState() finds it during the wait.
        state->setVisible(after <= 0);
        state->runAction(sequence(delay(after), engine::show()));
        ship->addState(event.getSkillSid(), state);
    } else if (!skill->getParticleName().empty()) {
        auto particles = ParticleSystem::create(skill->getParticleName());
        particles->setPosition(static_cast<float>(skill->getParticlePositionX()), static_cast<float>(skill->getParticlePositionY()));
        // Long enough for the last particle, sent out at the very end, to live its longest. A
        // duration of 1, a life of 2 and a variance of 0.5 give 3.5 seconds, plus the delay of the
        // skill.
        float life = particles->getDuration() + std::abs(particles->getLifeVariance()) + particles->getLife();
        particles->runAction(sequence(delay(after + life), removeSelf()));
        ship->addChild(particles);
    }
}

void FightScene::removeState(const FightEvent& event)
{
    int sid = event.getSkillSid();
    if (SkillFactory::instance()->getSample<FightBigSkillAni>(sid))
        return m_sea->hideColorLayer(event.getTargetUid());
    BattleShip* ship = shipOf(event.getTargetUid());
    Skill* skill = skillWith(sid);
    Sprite* state = ship ? ship->getState(sid) : nullptr;
    if (!state || !skill)
        return;
    if (skill->getRemoveDelayTime() == 0) // the skill's effect goes at once, since the same skill may be added again in this moment
        return ship->removeState(sid);
    if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(skill->getRemoveEffect())) {
        // The old animation repeats forever and would go on changing the picture against the new
        // one.
        state->stopAllActions();
        state->runAction(repeatForever(frames));
    }
    // The ship runs the action that holds this callback, so a strong reference would make the ship
    // keep itself alive until the action ends.
    Callback<Node*> remove([held = Weak<BattleShip>(ship), sid](Node*) {
        if (Ref<BattleShip> target = held.lock())
            target->removeState(sid);
    });
    ship->runAction(sequence(delay(seconds(skill->getRemoveDelayTime())), call(remove)));
}

// The glow is started for each target, but the mirror, the header's bonus and the prompt only once
// for a group of events. The tagged mirror guards this while it is on the stage, which is 0.2 +
// 0.8 = 1 second.
void FightScene::frenzy(const FightEvent& event)
{
    constexpr int tag = 100;
    if (BattleShip* ship = shipOf(event.getTargetUid())) {
        auto glow = repeatForever(
            sequence(CCActionColor::create(1, { 230, 0, 0 }, { 158, 0, 0 }), CCActionColor::create(1, { 158, 0, 0 }, { 230, 0, 0 })));
        ship->getHull()->runAction(glow);
    }
    if (m_pStage->getChildByTag(tag))
        return;
    auto mirror = Sprite::createWithSpriteFrameName("nian_mirror.png");
    mirror->setPosition(TransMaker::transPoint(420, 640, 3));
    mirror->runAction(sequence(scaleTo(0.2f, 1.4f), fadeOut(0.8f), removeSelf()));
    m_pStage->addChild(mirror, 2, tag);
    m_header->runAction(sequence(delay(0.2f), call(m_header.get(), &BattleHeader::showNianBuff)));
    m_prompts->runAction(sequence(delay(0.6f), call(m_prompts.get(), &BattlePrompts::showFrenzyPrompt)));
}

// Torpedoes of spies. Each one swims under a ship and explodes.

void FightScene::createTorpedoAnima(const FightEvent& event)
{
    constexpr int stagger = 200;
    constexpr float approach = 3;
    constexpr int timeToSee = 4500;
    // The steps add up to 3 seconds, the same as the approach, and each begins at the value where
    // the one before ended. Keep both when changing the table or the approach.
    constexpr struct {
        float time;
        int from;
        int to;
    } flicker[] = { { 0.4f, 10, 70 }, { 0.4f, 70, 20 }, { 0.35f, 20, 75 }, { 0.35f, 75, 30 }, { 0.25f, 30, 80 }, { 0.25f, 80, 45 },
        { 0.15f, 45, 95 }, { 0.15f, 95, 50 }, { 0.1f, 50, 95 }, { 0.1f, 95, 65 }, { 0.1f, 65, 95 }, { 0.1f, 95, 75 }, { 0.1f, 75, 95 },
        { 0.1f, 95, 75 }, { 0.1f, 75, 100 } };
    BattleShip* ship = shipOf(event.getTargetUid());
    if (!ship)
        return;
    Sprite* hull = ship->getHull();
    float middle = hull->getContentSize().width / 2;
    // The delay grows with each torpedo, so they start one after another: from 0, the third starts
    // after 600 ms and explodes after 3600 ms.
    m_torpedoDelay += stagger;
    float start = seconds(m_torpedoDelay);

    std::vector<ActionRef> light;
    for (const auto& step : flicker)
        light.push_back(CCActionLight::create(step.time, step.from, step.to));
    auto torpedo = Sprite::createWithSpriteFrameName("fight_torpedo.png");
    torpedo->setColor({ 100, 0, 0 });
    torpedo->setOpacity(25);
    torpedo->setScale(0.5f);
    torpedo->setPosition(middle - 5, -25);
    torpedo->runAction(sequence(delay(start),
        together(scaleTo(approach, 1), fadeTo(approach, 255), moveTo(approach, { middle, 15 }), sequence(std::move(light))), removeSelf()));
    hull->addChild(torpedo, -100);

    auto explosion = Sprite::create();
    explosion->setPosition(middle - 5, 20);
    // The event stays in this list until its damage is done, so the list tells which hits are
    // still open.
    m_torpedoes.push_back(make<FightEvent>(event));
    Callback<Node*> explode([held = Weak<FightScene>(this), hit = m_torpedoes.back()](Node*) {
        // The damage is done only if the event was still in the list. A hit that has been taken
        // out by then isn't counted twice, though its sound still plays.
        if (Ref<FightScene> scene = held.lock(); scene && std::erase(scene->m_torpedoes, hit) > 0)
            scene->hurt(*hit);
        AudioManager::instance()->playEffect("battle_hurt.mp3");
    });
    ActionRef fire = Singleton<AnimatePacker>::getInstance()->getAnimate("hit");
    explosion->runAction(sequence(delay(start + approach), call(explode), fire, removeSelf()));
    hull->addChild(explosion, 1);

    // The sum equals one step only for the first torpedo. flushHurt() relies on this shake and
    // adds none for torpedoes.
    if (m_torpedoDelay == stagger)
        shake(approach);
    // While another torpedo is next, the replay goes on at once so that they overlap. After the
    // last one it waits: three torpedoes give 600 + 4500 = 5100 ms, which leaves 1500 ms after the
    // last explosion.
    if (m_eventIndex < m_replay->events.size() && m_replay->events[m_eventIndex]->getType() != FightEvent::TORPEDO_BOOM)
        hold(m_torpedoDelay + timeToSee);
}

// The effect controls how long the dialog lasts, so without one there is no dialog. This also
// means that skipDialog(), which dereferences the effect, has one whenever the button exists.
void FightScene::showDialog(const FightEvent& event)
{
    m_dialogEffect = findEffect(event.getDialogShowId());
    if (!m_dialogEffect)
        return;
    m_dialog = Sprite::create();
    m_dialog->setAnchorPoint(0, 0.5f);
    m_dialog->setPosition(12, 90); // at the lower edge, since the text is about the enemy, who lies above
    auto box = NineSlice::createWithSpriteFrameName("guide_background_border.png");
    box->setAnchorPoint(0, 0);
    box->setContentSize(610, 160);
    m_dialog->addChild(box);
    // The text is 570 wide and starts at 20, which leaves a margin of 20 on both sides of the box
    // of 610.
    auto text = Label::create(Global::translate(event.getDialogText()), "Helvetica", 26, { 570, 0 }, HorizontalAlignment::Left);
    balanceLines(*text);
    text->setAnchorPoint(0, 1);
    text->setPosition(20, 142);
    m_dialog->addChild(text);
    auto arrow = Sprite::createWithSpriteFrameName("clickFlag.png");
    arrow->setPosition(580, 28);
    arrow->runAction(repeatForever(sequence(moveBy(0.3f, { 0, -7 }), delay(0.1f), moveBy(0.5f, { 0, 7 }))));
    m_dialog->addChild(arrow);
    if (!event.getHeadStyle().empty()) {
        auto head = Sprite::createWithSpriteFrameName(event.getHeadStyle());
        head->setAnchorPoint(0, 0);
        head->setPosition(0, box->getContentSize().height);
        m_dialog->addChild(head);
    }
    auto everywhere = MenuItem::create({ this, &FightScene::skipDialog });
    everywhere->setContentSize(Director::instance().getVisibleSize());
    everywhere->setAnchorPoint(0, 0);
    auto menu = Menu::createWithItem(everywhere);
    // Undoes the offset of the dialog: at (12, 90) the menu gets (-12, -90). The button then
    // covers the visible area from the stage's origin, and a tap anywhere ends the dialog.
    menu->setPosition(Point {} - m_dialog->getPosition());
    m_dialog->addChild(menu, -1);
    m_pStage->addChild(m_dialog, 10000);
    m_header->setSkipEnabled(true); // the player can skip the battle even before its first round
    start(m_dialogEffect, m_dialog.get(), m_pStage.get());
}

// The menu item carries the data of the bonus as its user object. Once the result is shown, taps
// are ignored. The stage owns the panel, and m_tips only refers to it weakly.
void FightScene::showBuffTips(Object* item)
{
    constexpr int panelZOrder = 999;
    if (m_result)
        return;
    Ref<Node> tip = BattleHeader::makeBuffTip(as<Node>(item)->getUserObject());
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    pane->addChild(tip);
    m_pStage->addChild(pane, panelZOrder);
    m_tips = pane;
    NodeTranslator::transZoomIn(pane.get());
}
