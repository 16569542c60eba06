/*
 * Hands fights to FightManager and checks what the replay shows on the stage. A fight comes either
 * from a practice battle, which is written to bytes and read back as the client would read an
 * answer, or from events put together by hand where a case needs steps of its own.
 * FightManager::init brings up the scene, and nothing moves until a test lets time pass. The tests
 * then read texts, life bars and ships, and close the result before the next fight starts. The
 * player is global, so the fixture makes one before each test and removes it afterwards.
 */
#include "scene/battle/FightScene.h"
#include "sample/island/DamageShip.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"

#include "engine/draw/ProgressBar.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/battle/BattlePrompts.h"
#include "server/sea/Battle.h"
#include "stage/Assets.h"
#include "stage/GameStage.h"

#include <algorithm>

using engine::as;
using engine::make;
using engine::Ref;
using practice::Battle;
using practice::BattleSide;

namespace {

// These are fight types, which decide among other things what the result says. The same number can
// mean something else in a report: 3 is also used for a defended home below.
constexpr int campaign = 3;
constexpr int ruins = 16;

class FightSceneTest : public GameStage {
protected:
    FightSceneTest()
    {
        useGameData();
        Global::player = make<Player>();
        for (const char* sheet : { "common.plist", "fight_scene_transition.plist", "officer_resource.plist", "officer_portraits.plist" })
            engine::SpriteFrameCache::instance().addSheet(sheet);
    }
    // The global would outlive the fixture and carry this player's damaged ships into the next
    // test.
    ~FightSceneTest() override { Global::player = nullptr; }

    // Gives neighbouring slots different ships by going around four sids: seed 1 with 4 stacks
    // yields 10011, 10021, 10031 and 10001. The sum is unsigned, so the remainder can't become
    // negative.
    static BattleSide::Fleet fleet(int stacks, int count, unsigned seed)
    {
        BattleSide::Fleet ships;
        for (int slot = 0; slot < stacks; ++slot)
            ships.push_back({ slot, 10001 + 10 * static_cast<int>((seed + static_cast<unsigned>(slot)) % 4), count });
        return ships;
    }
    // Anna brings one fleet of 4 stacks with 9 ships each against enemy fleets that are all alike.
    // Seed 2 gives every enemy fleet 3 stacks of 6 ships. Since everything depends on the
    // arguments, a second call with the same ones sets up the same battle, which the comparison of
    // a skipped and a watched replay relies on.
    static Battle fight(int fleets, unsigned seed)
    {
        BattleSide enemy { "Pirates", 3, {} };
        for (int i = 0; i < fleets; ++i)
            enemy.fleets.push_back(fleet(1 + static_cast<int>(seed % 3), 6, seed + 1));
        return Battle({ "Anna", 4, { fleet(4, 9, seed) } }, enemy, seed);
    }
    // Goes through the bytes instead of handing the battle over directly, so that the reading of
    // events is tested as well. The result may be null, so callers check it before use.
    Ref<FightScene> open(const Battle& battle, int fightType)
    {
        client::IoBuffer reply;
        battle.write(reply, fightType);
        auto info = make<engine::Dictionary>();
        FightManager::Events events;
        FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
        FightManager::instance()->init(info, events);
        return shownScene();
    }
    Ref<FightScene> shownScene()
    {
        // The scene isn't up as soon as init returns. Tests that change the events themselves call
        // init and then this method, without open.
        pass(1.5f);
        for (const Ref<engine::Node>& child : director.getRunningScene()->getChildren())
            if (auto* found = as<FightScene>(child))
                return Ref<FightScene>(found);
        return nullptr;
    }
    // What the game is told of a lost battle
    static Ref<engine::Dictionary> defeat(int fightType)
    {
        auto info = make<engine::Dictionary>();
        info->set("fightType", make<engine::Integer>(fightType));
        // No stars stand for a defeat. As there are no events, the tests that use this get to the
        // result without a replay.
        info->set("battleStarRank", make<engine::Integer>(0));
        return info;
    }
    // Compares whole texts, so "17" isn't found in "170" or in a sentence.
    bool isOnScreen(const std::string& text) const { return std::ranges::count(texts(), text) > 0; }
    void watchUntilTheResult()
    {
        // Gives up after 400 steps of half a second, 200 seconds on the stage, so that a replay
        // that hangs ends the loop too. It reports nothing then, which is why callers look for the
        // button or the result themselves.
        for (int i = 0; i < 400 && !isOnScreen("Continue"); ++i)
            pass(0.5f);
        pass(1);
    }
    // How much life each side has left, in percent
    static std::vector<int> lives(const engine::Node& node)
    {
        std::vector<int> found;
        // Goes through the tree from the top and cuts percentages to whole numbers, so 66.7
        // becomes 66. The bars come in the order of the tree, which makes the lists of two scenes
        // comparable.
        if (auto* bar = dynamic_cast<const engine::ProgressBar*>(&node))
            found.push_back(static_cast<int>(bar->getPercentage()));
        for (const Ref<engine::Node>& child : node.getChildren())
            std::ranges::copy(lives(*child), std::back_inserter(found));
        return found;
    }
    static std::map<int, int> shown(const FightScene& scene, int team)
    {
        std::map<int, int> left;
        // Checks on the way that the number drawn at each ship, of either team, is the one its
        // fighter holds. The map then takes just the given team and leaves out sunk stacks, from
        // location to count.
        for (const auto& [uid, ship] : scene.getShips()) {
            const Fighter& fighter = ship->getFighter();
            EXPECT_EQ(ship->getCount()->getString(), std::to_string(fighter.getNum()));
            if (fighter.getTeam() == team && fighter.getNum() > 0)
                left[fighter.getLocation()] = fighter.getNum();
        }
        return left;
    }
    static std::map<int, int> left(const Battle& battle, Battle::Side side)
    {
        // The server's side of the comparison, from slot to count, in the same form as shown
        // returns it.
        std::map<int, int> ships;
        for (const practice::FleetState& stack : battle.left(side))
            ships[stack.slot] = stack.count;
        return ships;
    }
};

} // namespace

TEST_F(FightSceneTest, HoweverItIsWatchedTheShipsLeftAreThoseOfTheServer)
{
    enum Way { Whole, Skipped, FleetByFleet };
    constexpr int battles = 12;
    Ref<FightScene> scene;
    for (unsigned seed = 0; seed < battles; ++seed) {
        SCOPED_TRACE(seed);
        int way = static_cast<int>(seed % 3);
        // Three fleets for the third way and for odd seeds, otherwise one. So the battles that are
        // watched whole or skipped come in both sizes: seed 0 is whole with one fleet and seed 3
        // whole with three, seed 4 is skipped with one and seed 1 with three.
        int fleets = way == FleetByFleet || seed % 2 ? 3 : 1;
        Battle battle = fight(fleets, seed);
        scene = open(battle, fleets > 1 ? ruins : campaign);
        ASSERT_TRUE(scene);
        // Waits longer with each seed, 5.3 seconds for seed 1 and 8 for seed 10, so that skipping
        // meets the replay at different steps.
        pass(5 + 0.3f * static_cast<float>(seed));
        if (way == Skipped && isOnScreen("Skip"))
            tapOn("Skip");
        // Taps for 60 steps of 0.4 seconds at most. Whatever is left of the battle after these 24
        // seconds simply plays on.
        for (int i = 0; way == FleetByFleet && i < 60 && !isOnScreen("Continue"); ++i) {
            if (isOnScreen("Next fleet"))
                tapOn("Next fleet");
            pass(0.4f);
        }
        watchUntilTheResult();
        ASSERT_TRUE(isOnScreen("Continue"));
        EXPECT_EQ(shown(*scene, 0), left(battle, Battle::Attacker));
        // The defenders are compared in this case alone: whoever has lost may have no ship left on
        // the stage.
        if (battle.attackerWins()) {
            EXPECT_TRUE(shown(*scene, 1).empty());
        }
        tapOn("Continue");
        pass(2);
        EXPECT_FALSE(Global::isFighting);
        // The test still holds the scene, so it can be asked for its parent after it has left the
        // stage.
        EXPECT_FALSE(scene->getParent());
    }
    // Drops the last reference first. While the scene lives, its pictures may stay in the cache,
    // and the next line checks that they are gone.
    scene = nullptr;
    EXPECT_FALSE(engine::SpriteFrameCache::instance().find("fight_blast_1.png"));
    EXPECT_EQ(countEvents(FightScene::eventShown), battles);
    EXPECT_EQ(countEvents(FightScene::eventClosed), battles);
    // Four of the battles are of the campaign and eight of the ruins. Together the two events have
    // to come 12 times, once for each battle, however it was watched.
    EXPECT_EQ(countEvents(FightScene::eventStarsChanged) + countEvents(FightScene::eventRuinsOver), battles);
}

TEST_F(FightSceneTest, ASkippedBattleLeavesTheSameLifeAndRound)
{
    std::vector<int> left[2];
    std::string rounds[2];
    // The flag is also the index of the two results: 0 for the replay watched to its end, 1 for
    // the skipped one.
    for (bool isSkipped : { false, true }) {
        Ref<FightScene> scene = open(fight(3, 2), ruins);
        ASSERT_TRUE(scene);
        pass(5);
        if (isSkipped)
            tapOn("Skip");
        watchUntilTheResult();
        // Read before the result is closed, as the bars leave with the scene.
        left[isSkipped] = lives(*scene);
        for (const std::string& text : texts())
            if (text.starts_with("Round "))
                rounds[isSkipped] = text;
        // Closes one result by the button and the other by the back key, so that both ways are
        // covered.
        if (isSkipped)
            tapOn("Continue");
        else
            director.getKeyDispatcher().back();
        pass(2);
        EXPECT_FALSE(isOnScreen("Continue"));
    }
    // Two empty lists would be equal as well, so this makes sure that both sides' bars have been
    // found.
    EXPECT_EQ(left[0].size(), 2u);
    EXPECT_EQ(left[0], left[1]);
    EXPECT_EQ(rounds[0], rounds[1]);
}

// If nobody has won, some servers name a winner who is neither side.
TEST_F(FightSceneTest, AChangeOfFleetsWithoutAWinnerBringsTheDefendersNextOne)
{
    auto info = make<engine::Dictionary>();
    info->set("fightType", make<engine::Integer>(ruins));
    info->set("defenceFleetNum", make<engine::Integer>(2));
    FightManager::Events events;
    for (int type : { FightEvent::FIGHT_START, FightEvent::SKII_SPRING, FightEvent::CHANGE_FIGHTER, FightEvent::NEXT_FIGHTER,
             FightEvent::FIGHT_OVER }) {
        auto event = events.emplace_back(make<FightEvent>(type));
        // The teams are 0 and 1, so 7 names neither of them.
        event->setWinnerTeamId(type == FightEvent::CHANGE_FIGHTER ? 7 : 0);
        event->setNum(type == FightEvent::SKII_SPRING ? 1 : 0);
        // A change of fleets lists the fighters of both teams anew, like the start. The other
        // events carry none.
        const bool bringsFleets = type == FightEvent::FIGHT_START || type == FightEvent::CHANGE_FIGHTER;
        for (int team = 0; team < 2 && bringsFleets; ++team) {
            auto fighter = make<Fighter>();
            fighter->setUid(team);
            fighter->setTeam(team);
            fighter->setShipSid(10001);
            fighter->setNum(20);
            fighter->setLife(200);
            event->getFighterArray().push_back(fighter);
        }
    }
    FightManager::instance()->init(info, events);
    watchUntilTheResult();
    EXPECT_TRUE(isOnScreen("Continue"));
    // Both fleets start with 20 and the skill takes one ship. Without the next fleet, a 19 would
    // be left and 20 would be found once.
    EXPECT_EQ(std::ranges::count(texts(), "20"), 2) << "the skill has hit the fleet before";
}

// The events include kinds that the practice server never writes.
TEST_F(FightSceneTest, EveryKindOfStepCanBeReplayed)
{
    auto info = make<engine::Dictionary>();
    info->set("fightType", make<engine::Integer>(campaign));
    FightManager::Events events;
    // The reference is to the event itself and not to its place in the vector, so start and words
    // stay valid while more events are added.
    auto add = [&events](int type) -> FightEvent& { return *events.emplace_back(make<FightEvent>(type)); };
    auto hit = [&add](int type, int target, int ships) {
        FightEvent& event = add(type);
        event.setTargetUid(target);
        // Matches the fighters below, whose 200 life for 20 ships makes 10 for each ship.
        event.setHurtValue(10 * ships);
        event.setNum(ships);
        event.setSkillSid(4001);
    };
    FightEvent& start = add(FightEvent::FIGHT_START);
    for (int uid = 0; uid < 4; ++uid) { // 0 is a valid uid, too
        auto fighter = make<Fighter>();
        fighter->setUid(uid);
        // Puts uids 0 and 1 on team 0, and 2 and 3 on team 1.
        fighter->setTeam(uid / 2);
        fighter->setLocation(uid == 3 ? 77 : uid); // the last ship has no place on the stage, so it isn't shown
        fighter->setShipSid(10001);
        fighter->setNum(20);
        fighter->setLife(200);
        start.getFighterArray().push_back(fighter);
    }
    FightEvent& words = add(FightEvent::DIALOG);
    words.setDialogText("They are coming!");
    words.setDialogShowId("fight_dialog");
    // Ship 0 goes from 20 to 17 and isn't hit again. Ship 2 goes from 20 to 16 here, and the later
    // hits of 1, 2 and 2 bring it down to 11. Ship 1 keeps its 20.
    hit(FightEvent::SKII_SPRING, 0, 3);
    hit(FightEvent::SKII_SPRING, 2, 4);
    add(FightEvent::NEXT_FIGHTER).setActorUid(1);
    // These steps change states and show effects but sink nothing, so they mustn't alter the
    // counts. The same state is put on twice before it is first taken off.
    for (int type : { FightEvent::STATE_ADD, FightEvent::STATE_ADD, FightEvent::STATE_TIMEOUT_REMOVE, FightEvent::FIGHTER_FRENZY,
             FightEvent::ATTACK_CONTINUE, FightEvent::EXEMPT, FightEvent::ATTACK_EMPTY_SEA_AREA, FightEvent::OFFICER_SKILL,
             FightEvent::STATE_ADD_BY_OFFICER, FightEvent::STATE_ACTIVE_REMOVE }) {
        FightEvent& event = add(type);
        event.setTargetUid(2);
        event.setOfficerStyle(1);
        event.setSkillSid(type == FightEvent::OFFICER_SKILL ? 5009 : 4001);
    }
    hit(FightEvent::NO_ATTACK_HURT, 2, 1);
    hit(FightEvent::HURT, 99, 5); // nobody has the uid 99
    hit(FightEvent::TORPEDO_BOOM, 2, 2);
    hit(FightEvent::TORPEDO_BOOM, 2, 2);
    add(FightEvent::DELAY_EVENT).setBlockTime(300);
    add(FightEvent::FIGHT_OVER);
    FightManager::instance()->init(info, events);
    pass(6);
    ASSERT_TRUE(isOnScreen("They are coming!"));
    // The first hit, which makes 17, comes after the dialog. That it isn't shown yet proves that
    // the replay waits for the tap.
    EXPECT_FALSE(isOnScreen("17"));
    tap({ 320, 480 });
    pass(1);
    EXPECT_FALSE(isOnScreen("They are coming!"));
    watchUntilTheResult();
    std::vector<std::string> numbers = texts();
    // Leaves just the numbers of the ships, without names, buttons or sentences. They are sorted
    // as texts, which is the same order for numbers of two digits.
    std::erase_if(numbers, [](const std::string& text) { return text.find_first_not_of("0123456789") != std::string::npos; });
    std::ranges::sort(numbers);
    EXPECT_EQ(numbers, (std::vector<std::string> { "11", "17", "20" }));
    // the replay hasn't changed the events, since a report uses them again
    EXPECT_EQ(start.getFighterArray().front()->getNum(), 20);
}

TEST_F(FightSceneTest, AStateThatIsTakenOffAndPutOnAtOnceStays)
{
    constexpr int volley = 4001;
    // The factory hands out a shared sample, so the effect set here would reach other tests. The
    // old one is kept and put back at the end.
    auto* skill = SkillFactory::instance()->getSample<Skill>(volley);
    const std::string before = skill->getStateEffect();
    skill->setStateEffect("fight_miss.png");
    client::IoBuffer reply;
    fight(1, 1).write(reply, campaign);
    auto info = make<engine::Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    const int target = events.front()->getFighterArray().front()->getUid();
    // insert may move the vector's contents, so its result is used to go on. Adding one behind it
    // each time gives the order on, off, on, right after the start of the fight.
    auto next = events.begin();
    for (int type : { FightEvent::STATE_ADD, FightEvent::STATE_ACTIVE_REMOVE, FightEvent::STATE_ADD }) {
        next = events.insert(next + 1, make<FightEvent>(type));
        (*next)->setSkillSid(volley);
        (*next)->setTargetUid(target);
    }
    FightManager::instance()->init(info, events);
    Ref<FightScene> scene = shownScene();
    ASSERT_TRUE(scene);
    pass(4);
    // The removal belongs to the first state. If it still ran on when the second one comes, it
    // would take that away as well.
    EXPECT_TRUE(scene->getShips().at(target)->getState(volley));
    skill->setStateEffect(before);
}

TEST_F(FightSceneTest, ASkillThatTheDataLacksHoldsNothingUp) { EXPECT_FALSE(BattlePrompts::create(800, 0)->addSkillPrompt(411)); }

TEST_F(FightSceneTest, AFightWithoutAReplayShowsItsResult)
{
    const Ref<engine::Dictionary> info = defeat(campaign); // in a report, this number means the defence of a port
    for (bool isReport : { false, true }) {
        // The same defeat is shown twice, first as a fight just lost and then as a report. The
        // remark about energy belongs to the first alone, while the advice appears in both.
        FightManager::instance()->init(info, {}, {}, {}, isReport);
        pass(3);
        EXPECT_TRUE(isOnScreen("Defeated! Grow stronger"));
        EXPECT_EQ(isOnScreen("A lost battle takes no energy."), !isReport);
        tapOn("Continue");
        pass(2);
    }
}

TEST_F(FightSceneTest, TheServerWarsReplaysNameWhoHasWon)
{
    constexpr int serverWar = 27;
    // 20 ships against 1 settle who wins, once for each side. With the two values of isOwnVictory
    // this makes four replays.
    for (auto [attackers, defenders, winner] : { std::tuple(20, 1, "Anna"), { 1, 20, "Bob" } })
        for (bool isOwnVictory : { true, false }) { // the player can be on either side
            client::IoBuffer reply;
            Battle({ "Anna", 4, { fleet(1, attackers, 1) } }, { "Bob", 4, { fleet(1, defenders, 1) } }, 1).write(reply, serverWar);
            auto info = make<engine::Dictionary>();
            FightManager::Events events;
            FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
            // Tells how the fight went for the player, independently of which side has won. The
            // name on the screen has to follow the sides' fight and not this value.
            info->set("fightResult", make<engine::Integer>(isOwnVictory));
            FightManager::instance()->init(info, events, {}, {}, true);
            watchUntilTheResult();
            EXPECT_TRUE(isOnScreen(Global::translate("fight_winner", winner)));
            tapOn("Continue");
            pass(2);
        }
}

TEST_F(FightSceneTest, WhoWatchesAnothersDefeatIsGivenNoAdvice)
{
    constexpr int defendedHome = 3;
    for (bool isOfOthers : { false, true }) {
        const Ref<engine::Dictionary> info = defeat(defendedHome);
        // The key is set for the fights of others and is missing otherwise. defeat makes a new
        // dictionary each time, so nothing is left over from the pass before.
        if (isOfOthers)
            info->set("isShared", make<engine::Bool>(true));
        FightManager::instance()->init(info, {}, {}, {}, true);
        pass(3);
        EXPECT_EQ(isOnScreen("Defeated! Grow stronger"), !isOfOthers);
        if (!isOfOthers)
            tapOn("Continue");
        pass(2);
    }
}

TEST_F(FightSceneTest, WhoLosesInTheArenaIsToldSo)
{
    constexpr int arena = 11;
    FightManager::instance()->init(defeat(arena), {});
    pass(3);
    // This type has a sentence of its own, where the lost fights of types 3 and 21 in the other
    // tests bring up advice.
    EXPECT_TRUE(isOnScreen("You have lost this battle. There are no spoils."));
}

TEST_F(FightSceneTest, OnlyWhoHasDamagedShipsIsAdvisedToRepairThem)
{
    constexpr int raid = 21;
    for (bool hasDamaged : { false, true }) {
        // A reference to the player's own list, so that the changes reach what the result looks
        // at. A ship without any details will do, since the advice depends on whether there is
        // one.
        auto& damaged = Global::player->getIsland()->getDamageShipList();
        damaged.clear();
        if (hasDamaged)
            damaged.push_back(make<DamageShip>());
        FightManager::instance()->init(defeat(raid), {});
        pass(3);
        EXPECT_TRUE(isOnScreen("Defeated! Grow stronger"));
        EXPECT_EQ(isOnScreen("Repair your damaged ships"), hasDamaged);
        tapOn("Continue");
        pass(2);
    }
}
