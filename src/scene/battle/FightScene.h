#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Layer.h"
#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "game/keyframe/MultiAni.h"
#include "game/main/MainRequests.h"
#include "scene/battle/BattleHeader.h"
#include "scene/battle/BattlePrompts.h"
#include "scene/battle/BattleSea.h"
#include "scene/battle/BattleShip.h"

#include <deque>

class GlassPane;
class Skill;

// Replays a battle that the server has fought, step by step, and shows how it ended.
//
// The replay goes by the time of the frames, not by the clock, so that it misses nothing when the game stands still for a while.
class FightScene : public engine::Layer, public engine::SelectorResolver, public Openable {
public:
    static constexpr int eventStarsChanged = 1063; // fired when a battle is over that can change what the screen under it shows
    // Fired when the player follows a hint to another screen. The screen under the battle then closes: the mailbox, a report, or
    // a screen with stages.
    static constexpr int eventMailboxLeft = 1106;
    static constexpr int eventReportLeft = 1107;
    static constexpr int eventPointsLeft = 1108;
    static constexpr int eventRuinsOver = 1226;
    static constexpr int eventClosed = 1299;
    static constexpr int eventShown = 1300;

    // Puts the battle over the running scene and starts it. The parameter is a FightReplay.
    void open(engine::Object* replay) override;
    // Prepares the battle with copies of the events, since a report can replay the same events again.
    void initPlayerInfo(const FightReplay& replay);
    void show() { setVisible(true); }
    void ready();

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void keyBackClicked() override; // closes the battle if its result is shown

    const std::map<int, engine::Ref<BattleShip>>& getShips() const { return m_ships; }

private:
    using Events = FightReader::Events;

    int getSkipTime() const;
    void animatePlay();
    bool runAnimations();
    bool isHeld() const;
    void actionEvent(const FightEvent& event);
    void insertNext(const engine::Ref<FightEvent>& event);
    std::int64_t now() const { return static_cast<std::int64_t>(m_clock); }
    void hold(std::int64_t milliseconds) { m_waitUntil = now() + milliseconds; }

    void startRound(const FightEvent& event);
    void nextFighter(const FightEvent& event);
    void spreadStart(const FightEvent& event);
    void spreadOver(const FightEvent& event);
    void attackContinue(const FightEvent& event);
    void skillSpring(const FightEvent& event) { m_springEvents.push_back(engine::make<FightEvent>(event)); }
    void delayEvent(const FightEvent& event) { hold(event.getBlockTime()); }
    void wait(const FightEvent& event) { m_waitUntil = std::max(m_waitUntil, event.getBlockTime()); }
    void hurt(const FightEvent& event);
    void dead(const FightEvent& event) { shipDead(event.getTargetUid()); }
    void changeFighter(const FightEvent& event);
    void officerSkill(const FightEvent& event);
    void showDialog(const FightEvent& event);
    void skipDialog() { finish(*m_dialogEffect); }
    void showSkillSpring();

    BattleShip* shipOf(int uid) const;
    void createFleet(const std::vector<engine::Ref<Fighter>>& fighters);
    void clearFighter();
    void flushHurt(const FightEvent& event);
    void flushLifeShow(const FightEvent& event);
    void flushBloodProgressBar();
    void shipDead(int uid);
    engine::Ref<engine::Sprite> createNumLabel(const std::string& name, const std::string& text) const;
    void showHurtLabel(const FightEvent& event, const BattleShip& ship, int delay);
    void wreck(BattleShip& ship, int delay);
    void queueCount(BattleShip& ship, int delay);
    void showPendingCounts();
    void shake(float after);

    engine::Ref<MultiAni> findEffect(const std::string& name, int team = -1) const;
    void start(const engine::Ref<MultiAni>& effect, engine::Node* node, engine::Node* parent);
    engine::Node* effectsOf(int team) const { return m_sea->getEffects(team); }
    static Skill* skillWith(int sid);
    const Skill* skillOf(const FightEvent& event) const;
    void exempt(const FightEvent& event);
    void showMissWaterAnim(engine::Point place);
    void addState(const FightEvent& event);
    void removeState(const FightEvent& event);
    void frenzy(const FightEvent& event);
    void createTorpedoAnima(const FightEvent& event);
    void createAttackEmptySeaAreaAnima(const FightEvent& event);

    void removeCurtain();
    void announceFleet(const FightEvent& event);
    void placeNextFleet();
    void enterNextFleet();

    void skip(engine::Object* item);
    void singleSkip();
    std::ptrdiff_t countFleetChanges() const;
    void finish(MultiAni& effect) const;
    void finishAnimations();
    void applyUnderway();
    void applyRest(bool untilNextFleet);
    void hurtFruilt(const FightEvent& event);

    bool isVictory() const;
    void openFightResult();
    void close(engine::Object* item);
    void closeFightScene();
    void removefightScene();
    void leaveFor(engine::Object* item, int event);
    void promptLab(engine::Object* item) { leaveFor(item, MainRequests::eventLabSkills); }
    void openTechnology(engine::Object* item) { leaveFor(item, MainRequests::eventResearch); }
    void promptLeader(engine::Object* item) { leaveFor(item, MainRequests::eventCommander); }
    void promptSkill(engine::Object* item) { leaveFor(item, MainRequests::eventCommanderSkills); }
    void repareShip(engine::Object* item) { leaveFor(item, MainRequests::eventRepair); }
    void produceShip(engine::Object* item) { leaveFor(item, MainRequests::eventShipyard); }
    void showBuffTips(engine::Object* item);

    struct Side {
        float totalLife = 0;
        float lostLife = 0;
    };
    // The number of ships that are left after a hit. It is shown when the shot lands.
    struct PendingCount {
        std::int64_t at = 0;
        int count = 0;
        engine::Weak<BattleShip> ship;
    };

    engine::Ref<FightReplay> m_replay;
    int m_fightType = 0;
    engine::Ref<engine::Node> m_pStage;
    engine::Ref<BattleSea> m_sea;
    engine::Ref<BattleHeader> m_header;
    engine::Ref<BattlePrompts> m_prompts;
    engine::Ref<XmlContext> m_waves;
    bool m_hasSheets = false;

    std::map<int, engine::Ref<BattleShip>> m_ships; // ships on the stage, by the uid of their fighter
    Side m_sides[2];
    int m_fleetSwitchWinner = -1; // the team whose fleet stays when the next fleet enters; -1 before the first change
    std::vector<engine::Ref<Fighter>> m_nextFleet; // the fleet that enters when the curtain has fallen

    double m_clock = 0; // milliseconds since the replay began
    bool m_isPlaying = false;
    std::size_t m_eventIndex = 0;
    int m_attackerUid = 0;
    int m_attackSkillSid = 0;
    int m_comboSkillSid = 0;
    int m_currentRound = 0;
    std::int64_t m_waitUntil = 0;
    std::int64_t m_skipShowTime = -1;
    int m_torpedoDelay = 0;
    Events m_torpedoes; // torpedoes that haven't exploded yet
    std::vector<engine::Ref<MultiAni>> m_runningAnimations;
    std::deque<PendingCount> m_pendingCounts;
    Events m_springEvents;
    engine::Ref<engine::Node> m_curtain; // black curtain during a change of fleets
    engine::Ref<MultiAni> m_dialogEffect;
    engine::Ref<engine::Node> m_dialog;
    engine::Ref<engine::Node> m_result;
    engine::Weak<GlassPane> m_tips; // the panel that explains a bonus
    bool m_isSkipped = false;
    bool m_isResultOpen = false;
    bool m_isClosing = false;
};
