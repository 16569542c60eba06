/*
 * Runs the stages that an alliance fights down together, from the first attack to the weekly fresh
 * start. A stage's state is created from the catalogue on first use and lies in the alliance's
 * `battle.stages`; a stage without an entry counts as untouched. Attacks by players and by members
 * whom the server plays both go through `attackStage`, which stores the ships left, notes the
 * fight and hands out chests after a victory. `beginStages` sets up the stages, and `liveInStages`
 * then clears them when the week changes and sends out the server's members.
 */
#include "server/alliancebattle/Stages.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/StageState.h"
#include "server/mail/MailboxState.h"

#include <algorithm>
#include <numeric>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int chestOffset = 5000; // a stage's sid plus this number is the sid of its chest's content

// `troopArray` is a flat list with five numbers for each squadron, and these are their positions
// within the five. `fullStage` thus reads the entries 2, 7, 12 and so on.
enum Squadron { Place, Ship, Number, Attack, Life, SquadronSize };

// The result of `find` isn't checked, so the stage must be in the catalogue.
const Template& dataOf(int stage) { return *Catalog::shipped().find("challengeFactory", stage); }

std::vector<int> fullStage(int sid)
{
    std::vector<int> numbers = dataOf(sid).list("troopArray");
    std::vector<int> ships;
    for (std::size_t i = Number; i < numbers.size(); i += SquadronSize)
        ships.push_back(numbers[i]);
    return ships;
}

int sumOf(const std::vector<int>& ships) { return std::accumulate(ships.begin(), ships.end(), 0); }

StageState& stateOf(AllianceState& alliance, int stage)
{
    // Only a new entry is filled. With an empty `left`, its sum would be 0 and the stage would
    // pass for beaten.
    auto [entry, isNew] = alliance.battle.stages.try_emplace(stage);
    if (isNew)
        entry->second.left = fullStage(stage);
    return entry->second;
}

BattleSide enemyOf(int stage, const std::vector<int>& left)
{
    const Template& data = dataOf(stage);
    std::vector<int> numbers = data.list("troopArray");
    BattleSide::Fleet fleet;
    for (std::size_t squadron = 0; squadron < left.size(); ++squadron) {
        // Points at the first of the squadron's five numbers: the third squadron, with index 2,
        // starts at 10.
        const int* of = &numbers[squadron * SquadronSize];
        // Places count from 1 in the catalogue and slots from 0. The number of ships comes from
        // `left`, so earlier losses last; a beaten squadron stays in the list with 0 and keeps the
        // indexes in step.
        fleet.push_back({ of[Place] - 1, of[Ship], left[squadron], of[Attack], of[Life] });
    }
    return { data.text("name"), std::max(data.number("limitLevel"), 1), { fleet } };
}

// The ships left in each squadron. `Battle::left` has no entry for a beaten squadron.
std::vector<int> leftOf(const BattleSide& enemy, const Battle& battle)
{
    std::vector<int> left;
    std::vector<FleetState> remaining = battle.left(Battle::Defender);
    // Going through the enemy's squadrons, not the remaining ones, keeps the order of
    // `troopArray`. If the second of three is sunk, the battle has two entries left, and the
    // result is, for instance, 10, 0, 5.
    for (const ShipStack& squadron : enemy.fleets.front()) {
        auto found = std::ranges::find(remaining, squadron.slot, &FleetState::slot);
        left.push_back(found == remaining.end() ? 0 : found->count);
    }
    return left;
}

void tellStage(RealmState& realm, const AllianceState& alliance, int stage)
{
    // Members get separate pushes because `progressFor` depends on whether the member's own chest
    // is still closed.
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id))
            realm.push(*player, pushOf(ClientPort::alliance, AlliancePush::StageProgress, [&](IoBuffer& push) {
                push.writeShort(stage);
                push.writeByte(progressFor(alliance, stage, member.id));
            }));
}

bool isStranger(const RealmState& realm, int playerId)
{
    // An id that the realm doesn't know counts as a stranger, too, and so gets no chest.
    const PlayerState* player = realm.find(playerId);
    return !player || player->past == Past::Stranger;
}

void finish(RealmState& realm, AllianceState& alliance, const StageAttack& attack, int now)
{
    // Chests go to those who are members at the moment of victory, whether or not they fought;
    // members whom the server plays get none.
    for (const MemberState& member : alliance.members)
        if (!isStranger(realm, member.id))
            alliance.battle.stages[attack.stage].chests.insert(member.id);
    alliance.note(
        { .type = AllianceEventState::StageBeaten, .at = now, .player = attack.member.name, .passive = std::to_string(attack.stage) });
    addExp(realm, alliance, dataOf(attack.stage).number("alliancePoint"), now);
}

} // namespace

int progressOf(const AllianceState& alliance, int stage)
{
    constexpr int whole = 100;
    auto found = alliance.battle.stages.find(stage);
    if (found == alliance.battle.stages.end())
        return whole;
    int all = shipsOf(stage);
    // Rounds up, so that a stage with ships left can't show 0: 1 ship of 200 gives (100 + 199) /
    // 200 = 1. Plain division would give 0, and the stage would pass for beaten.
    return (sumOf(found->second.left) * whole + all - 1) / all;
}

int progressFor(const AllianceState& alliance, int stage, int playerId)
{
    int progress = progressOf(alliance, stage);
    // Gives the percent left while the stage stands, 0 if it is beaten and the player's chest is
    // closed, and -1 if he has no chest there. `at` is reached only with progress 0, which needs
    // an entry, so it finds one.
    return progress > 0 || alliance.battle.stages.at(stage).chests.contains(playerId) ? progress : -1;
}

int shipsOf(int stage) { return sumOf(fullStage(stage)); }
// Needs a changeable alliance, since asking for an untouched stage creates its state.
const std::vector<int>& shipsLeft(AllianceState& alliance, int stage) { return stateOf(alliance, stage).left; }

Battle attackStage(RealmState& realm, AllianceState& alliance, const StageAttack& attack, int now)
{
    constexpr std::size_t longestList = 100;
    // This reference stays valid while `finish` looks into the same map, because a map doesn't
    // move its entries.
    StageState& stage = stateOf(alliance, attack.stage);
    BattleSide enemy = enemyOf(attack.stage, stage.left);
    enemy.moreAttack = -attack.blindness;
    // The seed is the time plus the member's id: 1000 and 7 give 1007.
    Battle battle(attack.fleet, enemy, static_cast<unsigned>(now + attack.member.id));
    stage.left = leftOf(enemy, battle);
    // The fight is noted with the ships that this battle sank, not with the stage's total. The
    // attacker's victory marks it as the last one.
    stage.fights.insert(stage.fights.begin(), { attack.member.name, now, battle.sunk(Battle::Defender), battle.attackerWins() });
    stage.fights.resize(std::min(stage.fights.size(), longestList));
    if (battle.attackerWins())
        finish(realm, alliance, attack, now);
    // Must come after `finish`: before the chests are handed out, members would be told -1 instead
    // of 0.
    tellStage(realm, alliance, attack.stage);
    return battle;
}

std::vector<RewardState> openStageChest(PlayerState& player, StageState& stage, int sid)
{
    // `erase` gives 1 only while the chest is there, so a second call opens nothing and returns an
    // empty list.
    return stage.chests.erase(player.id) > 0 ? player.openBag(sid + chestOffset) : std::vector<RewardState>();
}

namespace {

constexpr int tick = 120; // seconds between the fights of members whom the server plays

int stageWeekOf(int now) { return weekOf(now) + 1; } // the week's number plus 1, as older files have it

const std::string& nameOfStage(int sid)
{
    // The stage's own `name` is only a key; the readable name is looked up under it in `objects`.
    return Catalog::shipped().rules("objects").text(Catalog::shipped().find("challengeFactory", sid)->text("name"));
}

// Mails the player what his unopened chest holds.
void mailChest(RealmState& realm, int sid, int playerId, int now)
{
    // The chest of a player whom the realm no longer finds is dropped without mail.
    if (const PlayerState* owner = realm.find(playerId))
        deliver(realm.changeable(*owner),
            { .type = MailType::SystemMail2,
                .title = "A chest that you left behind",
                .sender = "Headquarters",
                .text = "Your alliance has beaten " + nameOfStage(sid) + ", and here is your share.",
                .sentAt = now,
                .rewards = rewardsIn(Catalog::shipped().find("propFactory", sid + chestOffset)->text("awardArray")) });
}

void beginWeek(RealmState& realm, AllianceState& alliance, int now)
{
    // `exchange` empties the alliance's stages before the loop runs over the old ones. `tellStage`
    // therefore reports 100 percent for them, and not the progress of the past week.
    for (const auto& [sid, stage] : std::exchange(alliance.battle.stages, {})) {
        for (int owner : stage.chests)
            mailChest(realm, sid, owner, now);
        tellStage(realm, alliance, sid);
    }
}

// The first stage that isn't beaten; 0 if the alliance has beaten all that its level allows
int nextStage(const AllianceState& alliance)
{
    for (const auto& [sid, data] : Catalog::shipped().all("challengeFactory"))
        if (data.number("limitLevel") <= alliance.level && progressOf(alliance, sid) > 0)
            return sid;
    return 0;
}

// A member whom the server plays attacks with a tenth of his defence fleet, so that players have something left to do.
std::vector<FleetState> fleetOf(const PlayerState& member)
{
    constexpr int share = 10;
    std::vector<FleetState> fleet = member.defence;
    // 95 ships become 9; 4 would become 0, so at least 1 is sent.
    for (FleetState& squadron : fleet)
        squadron.count = std::max(squadron.count / share, 1);
    return fleet;
}

void sendMember(RealmState& realm, AllianceState& alliance, int now)
{
    // Without members, the remainder below would divide by 0.
    if (alliance.members.empty())
        return;
    // The turn passes from member to member with the ticks: at 1200 seconds the tick is 10, and
    // with 7 members that picks index 3. If the turn falls to a player, nobody attacks in this
    // tick.
    const MemberState& member = alliance.members[static_cast<std::size_t>(now / tick) % alliance.members.size()];
    const PlayerState* player = realm.find(member.id);
    int stage = nextStage(alliance);
    if (stage != 0 && player && player->past == Past::Stranger && !player->defence.empty())
        attackStage(realm, alliance, { *player, stage, BattleSide::of(*player, fleetOf(*player)) }, now);
}

} // namespace

void sendStageChests(RealmState& realm, AllianceState& alliance, int playerId, int now)
{
    // Removing the id before mailing keeps `beginWeek` from mailing the same chest again. The
    // stages and the other members' chests stay.
    for (auto& [sid, stage] : alliance.battle.stages)
        if (stage.chests.erase(playerId) > 0)
            mailChest(realm, sid, playerId, now);
}

void beginStages(RealmState& realm, int now)
{
    constexpr int levelsAStage = 4;
    // Without this, the next `liveInStages` could take the week for a new one and clear what is
    // set up here.
    realm.part<AllianceBattlesState>().week = stageWeekOf(now);
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        // Level 22 gives 5 beaten stages; below level 4 there are none.
        auto beaten = static_cast<std::size_t>(alliance.level / levelsAStage);
        for (const auto& [sid, data] : Catalog::shipped().all("challengeFactory")) {
            // `stateOf` adds an entry in each round, so the size of `stages` serves as the
            // counter.
            if (alliance.battle.stages.size() >= beaten)
                break;
            StageState& stage = stateOf(alliance, sid);
            // No ships left makes the progress 0. As no chests are handed out, `progressFor` gives
            // -1 to the members.
            std::ranges::fill(stage.left, 0);
            stage.fights = { { nameOf(realm, alliance.leader()), now, shipsOf(sid), true } };
        }
    }
}

void liveInStages(RealmState& realm, int now)
{
    AllianceBattlesState& battles = realm.part<AllianceBattlesState>();
    // `exchange` stores the new week and returns the old one. This happens once, before the loop,
    // so that the change holds for all alliances and not just the first.
    bool isNewWeek = std::exchange(battles.week, stageWeekOf(now)) != stageWeekOf(now);
    bool isTime = std::exchange(battles.tick, now / tick) != now / tick;
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        // The old week is cleared first, so that a fight in the same call counts for the new one.
        if (isNewWeek)
            beginWeek(realm, alliance, now);
        if (isTime)
            sendMember(realm, alliance, now);
    }
}

// After a pause, the server plays only the last tick, not all that it missed.
int nextInStages(const RealmState& realm) { return std::max((realm.part<AllianceBattlesState>().tick + 1) * tick, now() - tick); }

} // namespace practice
