/*
 * Plays a recorded battle as a list of events. open() loads the pictures, copies the replay and
 * builds the sea and the first fleets; ready() then starts the clock, and update() lets
 * animatePlay() hand events to their handlers until something blocks. Handlers start effects in
 * m_runningAnimations, hold the battle for a time or insert further events. Skipping applies the
 * remaining events without their effects. Both ways end in openFightResult(), which shows the
 * result panel or closes the battle at once; closing takes the layer off the screen, and onExit()
 * frees the pictures.
 */
#include "scene/battle/FightScene.h"

#include "animatePacker/AnimatePacker.h"
#include "classLoad/ClassLoader.h"
#include "common/FightKind.h"
#include "decor/CCBlockMenu.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TileFade.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/alliancebattle/ChallengeAnswers.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/main/MainRequests.h"
#include "kit/random_kit.h"
#include "parser/XmlContext.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/skill/FightBigSkillAni.h"
#include "sample/skill/Skill.h"
#include "scene/battle/BattleResult.h"
#include "scene/battle/FightBigSkill.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<FightScene> fightScene("FightScene");

constexpr const char* animations[] = { "UIResource/public/fightAni.xml", "UIResource/public/fight_ani_mid.xml" };
constexpr const char* sheets[] = { "warShip2.plist", "fight_effect1.plist", "fight_effect2.plist", "area_flag1.plist",
    "ship_smoke_and_remains_in_battle.plist", "island_in_battle.plist", "Cloud.plist", "WeatherEffect.plist" };
constexpr const char* sounds[] = { "fight_gun.mp3", "fight_torpedo.mp3", "fight_aircraft.mp3", "fight_missile.mp3", "fight_officer.mp3",
    "battle_hurt.mp3", "battle_death.mp3", "lightning.mp3" };
constexpr std::initializer_list<int> slowSkills { 1514, 1524, 1534, 1544, 1554, 1564 }; // their effects take longer than the attack

} // namespace

bool FightScene::init()
{
    if (!Layer::init())
        return false;
    setKeypadEnabled(true);
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().addSheet(sheet);
    for (const char* file : animations)
        Singleton<AnimatePacker>::getInstance()->loadAnimations(file);
    for (const char* sound : sounds)
        AudioManager::instance()->preloadEffect(sound);
    // Tells onExit() that there is something to free. It stays unset when init() fails early.
    m_hasSheets = true;
    m_waves = make<XmlContext>();
    m_waves->parse("config/fightWaveEffect.xml");

    auto black = ColorLayer::create({ 0, 0, 0, 255 });
    black->setScale(3);
    addChild(black, -100);
    auto block = CCBlockMenu::create();
    addChild(block, -100);
    m_pStage = Node::create();
    addChild(m_pStage);
    return true;
}

void FightScene::open(Object* replay)
{
    auto* fight = as<FightReplay>(replay);
    // An object that isn't a replay opens nothing, and init() isn't even called.
    if (!fight || !init())
        return;
    initPlayerInfo(*fight);
    setVisible(false);
    Director::instance().getRunningScene()->addChild(this, ZOrder::battle);
    show();
    // The battle stands still for 0.66 seconds, since update() is scheduled only in ready().
    runAction(sequence(delay(0.66f), call(this, &FightScene::ready)));
}

void FightScene::onEnter()
{
    Layer::onEnter();
    Global::isFighting = true;
}

void FightScene::onExit()
{
    Layer::onExit();
    // Clearing the flag makes the rest run once for each loading, so the sheets and animations
    // aren't freed twice.
    if (!std::exchange(m_hasSheets, false))
        return;
    Global::isFighting = false;
    for (const char* file : animations)
        Singleton<AnimatePacker>::getInstance()->freeAnimations(file);
    for (const char* sheet : sheets)
        SpriteFrameCache::instance().removeSheet(sheet);
    using enum BattleKind::Value;
    if (isOneOf(m_fightType, { Campaign, OtherCampaign, Arena, Nian, Ladder, GreatChannel }))
        fire(eventStarsChanged);
    if (m_fightType == Ruins)
        fire(eventRuinsOver);
}

void FightScene::initPlayerInfo(const FightReplay& replay)
{
    // The battle plays a copy of the replay with copies of its events, because insertNext() adds
    // events to the list while it is played.
    m_replay = make<FightReplay>(replay);
    for (Ref<FightEvent>& event : m_replay->events)
        event = make<FightEvent>(*event);
    m_fightType = static_cast<int>(m_replay->info->number("fightType"));
    m_header = BattleHeader::create(*m_replay->info, *this, { this, &FightScene::showBuffTips });
    addChild(m_header, 100);
    m_prompts = BattlePrompts::create(m_header->getBuffRowBottom(), static_cast<int>(m_replay->info->number("airSupport_value")));
    m_pStage->addChild(m_prompts, 200);
    m_header->setSkipVisible(false);

    // It rains in the tutorial without exception, and in 30 of 100 other battles.
    bool rains = m_fightType == BattleKind::Tutorial || randomBelow(100) < 30;
    m_sea = BattleSea::create(*m_pStage, rains ? BattleSea::Rain : BattleSea::Clear);
    m_pStage->addChild(m_sea);
    // Without events no fleet is created, and the first update() that plays goes straight to the
    // result.
    if (m_replay->events.empty())
        return;
    createFleet(m_replay->events.front()->getFighterArray());
    // The defender may have lost ships in earlier battles, so his life begins below the maximum.
    Side& defender = m_sides[1];
    // With a whole life of 1000 and a fleet worth 700, lostLife becomes 300 and totalLife 1000, so
    // the bar begins at 70 percent. This compares with the defender's total, so the fleet must
    // have been created before.
    if (auto whole = static_cast<float>(m_replay->info->number("defenceWholeLife")); whole > defender.totalLife) {
        defender.lostLife = whole - defender.totalLife;
        defender.totalLife = whole;
        flushBloodProgressBar();
    }
    // The first event only brought the fleets and is used up, so playing begins with the second.
    m_eventIndex = 1;
}

// When the button to skip appears, in milliseconds after the beginning; -1 if it never does
int FightScene::getSkipTime() const
{
    constexpr int delayOfSkip = 4000;
    constexpr int vipThatSkips = 5;
    using enum BattleKind::Value;
    // Comes first, so torpedo battles can't be skipped even if the replay asks for the button.
    if (BattleKind::isTorpedo(m_fightType))
        return -1;
    if (m_replay->showsSkipButton || isOneOf(m_fightType, { Island, Home, HeldIsland, King, NewAllianceWar, Tutorial }))
        return 0;
    if (!isOneOf(m_fightType,
            { Campaign, OtherCampaign, AllianceStage, Arena, AllianceIsland, Ruins, Nian, Ladder, Raid, GreatChannel, GreatChannelReplay }))
        return -1;
    // For the kinds listed above, a user state of 6 shows the button at once, while 5 or less
    // shows it after four seconds.
    return Global::player->getUser_state() > vipThatSkips ? 0 : delayOfSkip;
}

void FightScene::ready()
{
    fire(eventShown, this);
    // The kind of battle and the replay must be known here, so this can't come before
    // initPlayerInfo().
    m_skipShowTime = getSkipTime();
    m_isPlaying = true;
    scheduleUpdate();
}

MenuItem::Handler FightScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The header and the result panel are both given this scene as their owner, and their buttons
    // find their handlers here by name.
    return handlerNamed(name,
        { { "skip", { this, &FightScene::skip } }, { "singalSkip", { this, &FightScene::singleSkip } },
            { "close", { this, &FightScene::close } }, { "openTechnology", { this, &FightScene::openTechnology } },
            { "promptLeader", { this, &FightScene::promptLeader } }, { "promptSkill", { this, &FightScene::promptSkill } },
            { "produceShip", { this, &FightScene::produceShip } }, { "repareShip", { this, &FightScene::repareShip } },
            { "promptLab", { this, &FightScene::promptLab } } });
}

void FightScene::update(float seconds)
{
    if (!m_isPlaying)
        return;
    // Seconds become milliseconds, the unit of waiting times and block times. While m_isPlaying is
    // false the clock stands still.
    m_clock += seconds * 1000;
    if (m_skipShowTime >= 0 && now() > m_skipShowTime && !m_isSkipped && !m_isResultOpen) {
        m_header->setSkipVisible(true);
        // Skipping a single fight makes sense only if another fleet is still to come.
        m_header->setSingleSkipVisible(!m_curtain && countFleetChanges() > 0);
        // Keeps this from running again. removeCurtain() also reads a negative value as leave to
        // show the button for single fights.
        m_skipShowTime = -1;
    }
    showPendingCounts();
    animatePlay();
}

bool FightScene::runAnimations()
{
    bool blocks = false;
    // Goes from back to front, so erasing an effect doesn't move those that are still to be run.
    for (std::size_t i = m_runningAnimations.size(); i-- > 0;) {
        // A counted reference, so the effect lives on through its own call even if the list lets
        // go of it.
        Ref<MultiAni> effect = m_runningAnimations[i];
        if (effect->run(now()) == 0)
            m_runningAnimations.erase(m_runningAnimations.begin() + static_cast<std::ptrdiff_t>(i));
        else
            blocks |= effect->isBlock(now());
    }
    // A dialog lasts as long as its effect. Once that has left the list, whether by ending or by
    // being cleared, the dialog goes too.
    if (m_dialog && !std::ranges::count(m_runningAnimations, m_dialogEffect)) {
        m_dialog->removeFromParent();
        m_dialog = nullptr;
    }
    return blocks;
}

// Three things stop new events: a skip, the curtain between fleets and a waiting time. Effects
// that are running go on meanwhile.
bool FightScene::isHeld() const { return m_isSkipped || m_curtain || now() < m_waitUntil; }

void FightScene::animatePlay()
{
    // The effects are run again after each event, so an event whose effect blocks stops the loop,
    // while several that don't block are played in the same frame.
    while (!runAnimations() && !isHeld()) {
        if (m_eventIndex >= m_replay->events.size()) {
            // The last effects and counts must be seen to the end before the result covers them.
            if (m_runningAnimations.empty() && m_pendingCounts.empty())
                openFightResult();
            return;
        }
        // The index moves on before the event is handled, so insertNext() puts new events directly
        // behind this one. The reference is a copy, since inserting may move the list's contents
        // in memory.
        Ref<FightEvent> event = m_replay->events[m_eventIndex++];
        actionEvent(*event);
    }
}

void FightScene::actionEvent(const FightEvent& event)
{
    using Action = void (FightScene::*)(const FightEvent&);
    static const std::map<int, Action> actions {
        { FightEvent::ROUND_START, &FightScene::startRound },
        { FightEvent::SKII_SPRING, &FightScene::skillSpring },
        { FightEvent::SPREAD_START, &FightScene::spreadStart },
        { FightEvent::STATE_ADD, &FightScene::addState },
        { FightEvent::STATE_ADD_BY_OFFICER, &FightScene::addState },
        { FightEvent::EXEMPT, &FightScene::exempt },
        { FightEvent::HURT, &FightScene::hurt },
        { FightEvent::DEAD, &FightScene::dead },
        { FightEvent::SPREAD_OVER, &FightScene::spreadOver },
        { FightEvent::STATE_ACTIVE_REMOVE, &FightScene::removeState },
        { FightEvent::ERUPT, &FightScene::hurt },
        { FightEvent::STATE_TIMEOUT_REMOVE, &FightScene::removeState },
        { FightEvent::NEXT_FIGHTER, &FightScene::nextFighter },
        { FightEvent::ATTACK_CONTINUE, &FightScene::attackContinue },
        { FightEvent::CHANGE_FIGHTER, &FightScene::changeFighter },
        { FightEvent::FIGHTER_FRENZY, &FightScene::frenzy },
        { FightEvent::OFFICER_SKILL, &FightScene::officerSkill },
        { FightEvent::NO_ATTACK_HURT, &FightScene::hurt },
        { FightEvent::TORPEDO_BOOM, &FightScene::createTorpedoAnima },
        { FightEvent::ATTACK_EMPTY_SEA_AREA, &FightScene::createAttackEmptySeaAreaAnima },
        { FightEvent::DIALOG, &FightScene::showDialog },
        { FightEvent::DELAY_EVENT, &FightScene::delayEvent },
        { FightEvent::WAIT, &FightScene::wait },
    };
    // Types without a handler, such as ROUND_OVER, are passed over.
    if (auto found = actions.find(event.getType()); found != actions.end())
        (this->*found->second)(event);
}

void FightScene::insertNext(const Ref<FightEvent>& event)
{
    // The newest event goes first: of two inserted in a row, the second is played before the
    // first.
    m_replay->events.insert(m_replay->events.begin() + static_cast<std::ptrdiff_t>(m_eventIndex), event);
}

void FightScene::startRound(const FightEvent& event)
{
    m_header->setSkipEnabled(true);
    m_currentRound = event.getCurrentRound();
    // A round that ends at once isn't announced. m_currentRound is set all the same.
    if (m_eventIndex < m_replay->events.size() && m_replay->events[m_eventIndex]->getType() == FightEvent::ROUND_OVER)
        return;
    // For a round's start this only does the clearing up after the last attack, because
    // nextFighter() returns early for this type.
    nextFighter(event);
    if (m_currentRound > 0)
        m_header->showRound(m_currentRound);
}

void FightScene::nextFighter(const FightEvent& event)
{
    // Must look at the skill before it is cleared below.
    if (isOneOf(m_attackSkillSid, slowSkills)) // the next fighter waits
        if (Ref<MultiAni> pause = findEffect("delay_anima")) {
            pause->setDelayTime(2000);
            start(pause, nullptr, m_pStage.get());
        }
    m_attackSkillSid = m_comboSkillSid = 0;
    if (event.getType() != FightEvent::NEXT_FIGHTER)
        return;
    m_attackerUid = event.getActorUid();
    // Needs the new attacker, which is set just before.
    showSkillSpring();
}

void FightScene::spreadStart(const FightEvent& event)
{
    // Remembered even if the ship or the skill is missing, since spreadOver() and nextFighter()
    // use it later.
    m_attackSkillSid = event.getSkillSid();
    BattleShip* actor = shipOf(m_attackerUid);
    auto* skill = skillWith(m_attackSkillSid);
    if (!actor || !skill)
        return;
    int team = actor->getFighter().getTeam();
    start(findEffect(skill->getSpreadEffect(), team), actor, effectsOf(team));
}

void FightScene::spreadOver(const FightEvent&)
{
    if (m_currentRound == 0) {
        if (m_prompts->addSkillPrompt(m_comboSkillSid)) {
            m_header->setSkipEnabled(true); // the player needn't wait for the first round
            auto pause = make<FightEvent>(FightEvent::WAIT);
            // The block time is a moment on the battle's clock, not a duration, so now() is added.
            pause->setBlockTime(now() + BattlePrompts::milliseconds);
            insertNext(pause);
        }
        showSkillSpring();
    }
    // The skill of the attack has precedence. The combo skill supplies the delay effect only if
    // the attack has none that is known.
    auto* skill = skillWith(m_attackSkillSid);
    if (!skill)
        skill = skillWith(m_comboSkillSid);
    if (skill)
        start(findEffect(skill->getDelayEffect()), shipOf(m_attackerUid), m_pStage.get());
}

void FightScene::attackContinue(const FightEvent& event)
{
    // If the spread is over already, no second one is begun.
    if (m_eventIndex < m_replay->events.size() && m_replay->events[m_eventIndex]->getType() == FightEvent::SPREAD_OVER)
        return;
    auto spread = make<FightEvent>(FightEvent::SPREAD_START);
    spread->setSkillSid(event.getSkillSid());
    // The spread is played as the next event, with the same skill, while the combo effect starts
    // at once.
    insertNext(spread);
    if (auto* skill = skillWith(event.getSkillSid()))
        start(findEffect(skill->getComboEffect()), shipOf(m_attackerUid), m_pStage.get());
}

void FightScene::hurt(const FightEvent& event)
{
    flushHurt(event);
    flushLifeShow(event);
}

void FightScene::showSkillSpring()
{
    int block = 0;
    // The list is emptied before the loop, so these events can't be applied a second time.
    for (const Ref<FightEvent>& event : std::exchange(m_springEvents, {})) {
        BattleShip* target = shipOf(event->getTargetUid());
        if (!target)
            continue;
        // A ship that has sunk takes no more damage, but its event still counts for the pause.
        if (target->getFighter().getNum() > 0) {
            hurt(*event);
            if (target->getFighter().getNum() == 0)
                shipDead(event->getTargetUid());
        }
        auto* skill = skillWith(event->getSkillSid());
        // The pause is as long as the longest block time, and at least 100 milliseconds: skills
        // with 60 and 300 give 300. If no target is found it stays 0 and nothing is inserted.
        block = std::max({ block, skill ? skill->getBlockTime() : 0, 100 });
    }
    if (block == 0)
        return;
    auto pause = make<FightEvent>(FightEvent::WAIT);
    pause->setBlockTime(now() + block);
    insertNext(pause);
}

void FightScene::officerSkill(const FightEvent& event)
{
    // startAnim() uses the sample unchecked, so an unknown skill must end here.
    if (!SkillFactory::instance()->getSample<FightBigSkillAni>(event.getSkillSid()))
        return;
    auto cutIn = FightBigSkill::create();
    addChild(cutIn, 100);
    // In an event of this type the actor is passed on as the side.
    cutIn->startAnim(event.getSkillSid(), event.getActorUid(), event.getOfficerStyle());
    // Holds the events for as long as the cut-in is on the screen.
    hold(FightBigSkill::milliseconds);
}

void FightScene::changeFighter(const FightEvent& event)
{
    constexpr float fade = 0.8f;
    constexpr int tiles = 15;
    applyUnderway(); // these hits aren't for the next fleets
    // While the curtain moves, a skip would interfere with the exchange of fleets. removeCurtain()
    // enables the button again.
    m_header->setSkipEnabled(false);
    m_header->setSingleSkipVisible(false);
    announceFleet(event);
    m_curtain = ColorLayer::create({ 0, 0, 0, 255 });
    m_pStage->addChild(m_curtain, 9999);
    // The curtain closes in 0.8 seconds, the fleets change unseen behind it, and after 0.2 seconds
    // it opens for another 0.8. As m_curtain is set, no new event is played in these 1.8 seconds.
    m_curtain->runAction(sequence(fadeOutTiles(fade, tiles, tiles)->reverse(), call(this, &FightScene::enterNextFleet), delay(0.2f),
        fadeOutTiles(fade, tiles, tiles), stopGrid(), call(this, &FightScene::removeCurtain)));
}

void FightScene::announceFleet(const FightEvent& event)
{
    m_fleetSwitchWinner = event.getWinnerTeamId() == 1; // the winner is a team, but some servers send other numbers for team 0
    // The fleet of the loser is the one that changes: winner 1 gives team 0, and any other number
    // gives team 1.
    m_header->flushFleet(1 - m_fleetSwitchWinner);
    // Kept until placeNextFleet(), since the old ships must stay until the curtain has closed.
    m_nextFleet = event.getFighterArray();
}

void FightScene::placeNextFleet()
{
    finishAnimations(); // removes wrecks, since new ships take their places
    clearFighter();
    createFleet(std::exchange(m_nextFleet, {}));
}

void FightScene::enterNextFleet()
{
    placeNextFleet();
    // After a skip, animatePlay() plays no more events, so the last fight is settled here, when
    // its ships exist.
    if (m_isSkipped)
        applyRest(false);
}

void FightScene::removeCurtain()
{
    m_curtain->removeFromParent();
    // This also ends the hold, so the next update() goes on with the events.
    m_curtain = nullptr;
    m_header->setSkipEnabled(true);
    m_header->setSingleSkipVisible(!m_isSkipped && m_skipShowTime < 0 && countFleetChanges() > 0);
}

void FightScene::finish(MultiAni& effect) const
{
    // An effect of several steps begins each step only after the one before, so it is run several times, each time far in the future.
    constexpr std::int64_t longTime = 1'000'000;
    constexpr int mostSteps = 4;
    // The times are 1, 2, 3 and 4 million milliseconds ahead. The loop ends as soon as run()
    // returns 0, and after four steps at the latest.
    for (int i = 1; i <= mostSteps && effect.run(now() + i * longTime) != 0; ++i) { }
}

void FightScene::finishAnimations()
{
    for (const Ref<MultiAni>& effect : std::exchange(m_runningAnimations, {}))
        finish(*effect);
    // Counts that were waiting for their effects are dropped, because the loop below shows the
    // true numbers at once.
    m_pendingCounts.clear();
    m_waitUntil = 0;
    for (const auto& [uid, ship] : m_ships)
        ship->showCount(ship->getFighter().getNum());
    // Run once more so that a dialog whose effect was just finished is removed as well.
    runAnimations();
}

void FightScene::hurtFruilt(const FightEvent& event)
{
    BattleShip* ship = shipOf(event.getTargetUid());
    // A stack that is already at 0 is left alone, so it can't sink twice.
    if (!ship || ship->getFighter().getNum() == 0)
        return;
    Fighter& target = ship->getFighter();
    // A DEAD event takes the whole stack, other events only their number. The result stops at 0:
    // 10 ships hit for 15 leave 0, not -5.
    target.setNum(event.getType() == FightEvent::DEAD ? 0 : std::max(target.getNum() - event.getNum(), 0));
    ship->showCount(target.getNum());
    flushLifeShow(event);
    if (target.getNum() > 0)
        return;
    ship->sink();
    shake(0);
}

// Applies the hits that are still to be shown.
void FightScene::applyUnderway()
{
    // Each list is taken over before its events are applied, so a later call finds it empty.
    for (Events* underway : { &m_springEvents, &m_torpedoes })
        for (const Ref<FightEvent>& event : std::exchange(*underway, {}))
            hurtFruilt(*event);
}

// Applies all remaining events at once, up to the end of the battle or to the next fleet.
void FightScene::applyRest(bool untilNextFleet)
{
    applyUnderway();
    for (; m_eventIndex < m_replay->events.size(); ++m_eventIndex) {
        const FightEvent& event = *m_replay->events[m_eventIndex];
        // Stops on the event without using it up: the index still points to the change of fleets,
        // which the caller or animatePlay() then handles.
        if (untilNextFleet && isOneOf(event.getType(), { FightEvent::CHANGE_FIGHTER, FightEvent::FIGHT_OVER }))
            break;
        if (isOneOf(event.getType(),
                { FightEvent::HURT, FightEvent::SKII_SPRING, FightEvent::NO_ATTACK_HURT, FightEvent::ERUPT, FightEvent::DEAD,
                    FightEvent::TORPEDO_BOOM }))
            hurtFruilt(event);
        if (event.getType() == FightEvent::ROUND_START && event.getCurrentRound() > 0)
            m_header->showRound(event.getCurrentRound());
    }
    // Once is enough, after the loop, since no step in between is seen.
    flushBloodProgressBar();
}

// How many changes of fleets are still to come.
std::ptrdiff_t FightScene::countFleetChanges() const
{
    return std::count_if(m_replay->events.begin() + static_cast<std::ptrdiff_t>(m_eventIndex), m_replay->events.end(),
        [](const Ref<FightEvent>& event) { return event->getType() == FightEvent::CHANGE_FIGHTER; });
}

void FightScene::skip(Object*)
{
    constexpr float timeToSee = 2.7f;
    // A second press does nothing. The flag also stops animatePlay() from playing events, so that
    // the code below is in charge of them.
    if (std::exchange(m_isSkipped, true))
        return;
    m_header->setSkipVisible(false);
    m_header->setSingleSkipVisible(false);
    finishAnimations();
    // Skips to the last change of fleets and shows only that one. The fleets before it only change how much life is left.
    auto changes = countFleetChanges();
    // Without a change of fleets this settles the whole battle, and the loop below isn't entered.
    applyRest(changes > 0);
    for (; changes > 0; --changes) {
        const FightEvent& change = *m_replay->events[m_eventIndex++];
        // With three changes the first two fleets are placed and settled at once. The third comes
        // in behind the curtain, and enterNextFleet() settles its fight.
        if (changes == 1) {
            changeFighter(change);
            break;
        }
        announceFleet(change);
        placeNextFleet();
        applyRest(true);
    }
    // The 2.7 seconds leave room for the curtain, which takes 1.8, and for a look at the last
    // ships.
    scheduleOnce(&FightScene::openFightResult, timeToSee);
}

void FightScene::singleSkip()
{
    if (m_curtain || m_isSkipped)
        return;
    finishAnimations();
    // Stops before the next change of fleets. Since m_isSkipped stays false, animatePlay() carries
    // on from there with the usual curtain.
    applyRest(true);
}

bool FightScene::isVictory() const
{
    const Dictionary& info = *m_replay->info;
    constexpr int wholeLife = 100;
    // The order of these tests matters, as each overrules those below it. This kind counts as won
    // at full damage, even if fightResult says otherwise.
    if (m_fightType == BattleKind::King && info.number("hurt_value") == wholeLife)
        return true;
    if (info.get("fightResult"))
        return info.number("fightResult") != 0;
    if (!m_replay->events.empty() && m_fightType != BattleKind::Tutorial)
        return m_replay->events.back()->getWinnerTeamId() == 0;
    // A missing star rank is read as 1, so the battle then counts as won.
    return info.number("battleStarRank", 1) > 0;
}

void FightScene::openFightResult()
{
    // Both animatePlay() and the timer of skip() lead here, and the panel must be made only once.
    if (std::exchange(m_isResultOpen, true))
        return;
    m_header->setSkipVisible(false);
    m_header->setSingleSkipVisible(false);
    if (m_tips)
        m_tips->close();
    bool isWon = isVictory();
    m_result = BattleResult::create(*m_replay, isWon, *this);
    // This kind of battle has no panel, so nothing is left to wait for.
    if (!m_result)
        return closeFightScene();
    if (m_fightType == BattleKind::AllianceStage)
        fire(ChallengeAnswers::eventOver);
    m_pStage->addChild(m_result, 9999);
    AudioManager::instance()->playEffect(isWon ? "fight_win.mp3" : "fight_lose.mp3");
    NodeTranslator::transZoomIn(m_result.get());
    if (isWon)
        fire(FightManager::eventWon);
}

void FightScene::close(Object* item)
{
    // The item is null when the call comes from the back key. Disabling the button keeps it from
    // being pressed again while the battle closes.
    if (auto* button = as<MenuItem>(item))
        button->setEnabled(false);
    if (m_result)
        m_result->removeFromParent();
    closeFightScene();
}

// Closes the battle if its result is shown. During a battle, the back key reaches no other screen.
void FightScene::keyBackClicked()
{
    if (m_result && GuideManager::checkGuide())
        close(nullptr);
}

void FightScene::closeFightScene()
{
    // Closing can be asked for more than once, but the events and the curtain must come only once.
    if (std::exchange(m_isClosing, true))
        return;
    MainRequests::tellPower(13);
    m_isPlaying = false;
    fire(eventClosed, this);
    if (m_fightType == BattleKind::Tutorial) {
        // The tutorial goes without the closing curtain: the layer is removed at once, before the
        // end of the tutorial is announced. In other battles the curtain calls removefightScene().
        removefightScene();
        fire(FightManager::eventTutorialOver);
        return;
    }
    FightManager::closeCurtain({ this, &FightScene::removefightScene });
}

void FightScene::removefightScene() { removeFromParent(); }

void FightScene::leaveFor(Object* item, int event)
{
    // The three screens named here are told first, then the event for the new destination follows.
    // close() comes last, so listeners still get a scene that is open.
    for (int code : { eventPointsLeft, eventMailboxLeft, eventReportLeft })
        fire(code, this);
    fire(event, this);
    close(item);
}
