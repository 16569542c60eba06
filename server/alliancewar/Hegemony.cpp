/*
 * Runs a recurring server war between this server's alliances and invented enemy teams. As soon as
 * nextAt is reached, liveInHegemony calls advance, which does the work of the current stage, and
 * enter sets the next stage with its times. The stages are Enrolment, Matching, Fighting and
 * Finished, after which beginHegemony clears the wars and starts again. Enrolment fills an
 * alliance's own team, match builds the enemy team, and playRounds lets them fight until the
 * prizes are mailed. All this shares HegemonyState, where fights refer to fighters by their place
 * in the team, so teams mustn't shrink or be reordered once the fights begin.
 */
#include "server/alliancewar/Hegemony.h"

#include "common/AllianceLimits.h"
#include "common/ClientPort.h"
#include "common/FightKind.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/Realm.h"
#include "server/Strangers.h"
#include "server/alliance/AllianceNews.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/alliancewar/WarChest.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"
#include "server/marquee/RunningNews.h"
#include "server/sea/Battle.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"
#include "server/sea/Neighbours.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace practice {

namespace {

using client::IoBuffer;
using State = HegemonyState;
using War = HegemonyWarState;
using Fighter = HegemonyFighterState;

// All times are in seconds. An alliance that enrols late prolongs the enrolment, but the war still ends before the next one is
// due.
constexpr int timeFromWarToWar = 600, timeToEnrol = 240, timeToMatch = 20, timeToSail = 15, timeForRound = 45;
// The most rounds a war can have. Each war gets its own copy in war.rounds, which playRound lowers
// to the current round once a team has nobody left.
constexpr int rounds = 5;
constexpr int timeToJoin = 90; // seconds that members have at least to join in after their alliance has enrolled
constexpr int pause = 12; // seconds between the enrolments of two members whom the server plays

constexpr const char* enemies[] = { "The Albatross Club", "Northwind Company", "Seven Bells", "Salt Line", "The Krakens",
    "Tar and Feathers", "Grey Pennant", "Lighthouse Keepers", "Black Current", "The Tenth Wave" };
constexpr int firstEnemy = 100'000; // no alliance of this game server has such a high id

// Sends one news push to the members of an alliance; write fills in its content. If the alliance
// no longer exists, nothing is sent.
template <class Write> void tell(RealmState& realm, int alliance, int type, Write write, int now)
{
    if (const AllianceState* found = realm.part<AlliancesState>().find(alliance))
        AllianceNews(realm, *found, now).tellAll(pushOf(ClientPort::news, type, write));
}

// Writes the text into the alliance's chat, and lets it run through the top of the members' screens.
void announce(RealmState& realm, int alliance, const std::string& text, int now)
{
    sayAsSystem(realm, alliance, text, now);
    if (const AllianceState* found = realm.part<AlliancesState>().find(alliance))
        AllianceNews(realm, *found, now).tellAll(runningNews(text));
}

// Sends the new number of own fighters, not who they are. The alliance must have a war already,
// since at throws otherwise.
void tellFighters(RealmState& realm, const AllianceState& alliance, int now)
{
    auto count = static_cast<int>(realm.part<HegemonyState>().wars.at(alliance.id).teams[War::Own].fighters.size());
    tell(
        realm, alliance.id, NewsPush::HegemonyPlayers, [count](IoBuffer& push) { push.writeInt(count); }, now);
}

void enter(RealmState& realm, HegemonyStage::Stage stage, int now, int seconds)
{
    State& state = realm.part<HegemonyState>();
    state.stage = stage;
    state.endsAt = now + seconds;
    // During the enrolment, advance has to run every few seconds to enrol members, so nextAt comes
    // before endsAt. In the other stages the next step is due at the end. While rounds are fought,
    // playRounds moves nextAt on and leaves endsAt as it is.
    state.nextAt = stage == State::Enrolment ? now + pause : state.endsAt;
    realm.pushToAll(pushOf(ClientPort::news, NewsPush::HegemonyStage, [stage](IoBuffer& push) { push.writeInt(stage); }));
}

// Takes a snapshot: the power and fleets stay as they are now, even if the player changes later.
// Pairing uses this power, while fight looks the player up again and combines him with these
// fleets.
Fighter fighterOf(const PlayerState& player, const std::vector<FleetState>& fleets)
{
    return { .id = player.id,
        .name = player.name,
        .level = player.level,
        .headSid = player.headSid,
        .frameSid = player.frameSid,
        .power = player.fightScore,
        .fleets = fleets };
}

// Enrols each alliance whose players online aren't officers, since they couldn't enrol it.
void enrolForPlayers(RealmState& realm, int now)
{
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all) {
        bool hasPlayer = false, hasOfficer = false;
        for (const MemberState& member : alliance.members)
            if (const PlayerState* player = realm.find(member.id); player && realm.isPlayed(*player)) {
                hasPlayer = true;
                hasOfficer = hasOfficer || member.office != Ordinary;
            }
        // An alliance with an officer online is left to him, and one without players online isn't
        // enrolled here. Since canEnrol refuses an alliance that already has a war, repeated calls
        // don't enrol it twice.
        if (hasPlayer && !hasOfficer && canEnrol(realm, alliance))
            enrol(realm, alliance, now);
    }
}

// For each enrolled alliance, enrols one more member whom the server plays.
void enrolNext(RealmState& realm, int now)
{
    constexpr std::size_t most = 12;
    // The loop goes over a copy, so what enrol adds doesn't show in war. The size checked below is
    // still right, because an alliance gets at most one member in each pass. Real players count
    // towards the limit too, but it only stops this function: they can still join a team of
    // twelve.
    for (const auto& [id, war] : std::map(realm.part<HegemonyState>().wars)) {
        const AllianceState* alliance = realm.part<AlliancesState>().find(id);
        if (!alliance || war.teams[War::Own].fighters.size() >= most)
            continue;
        for (const MemberState& member : alliance->members) {
            const PlayerState* player = realm.find(member.id);
            if (!player || player->past != Past::Stranger || player->defence.empty() || hasEnrolled(realm, id, member.id))
                continue;
            enrol(realm, *alliance, *player, fullFleetOf(*player), now);
            // One member per pass, the first suitable one in the alliance's list, so that the team
            // grows step by step with a pause in between.
            break;
        }
    }
}

// Finds an enemy about as strong for each fighter. No enemy has the name of a fighter, although two game servers can have the
// same names.
void match(const RealmState& realm, War& war, int now)
{
    constexpr int candidates = 60;
    constexpr std::size_t fewest = 3;
    // Changes with each war and differs between alliances, and so picks both the enemy's name and
    // the captains. In war 7, alliance 15 gets 22: the name at index 2, Seven Bells, and
    // candidates from 22 * 60 = 1320 to 1379, as far as strangerCount allows before the count
    // wraps around. The next war takes the next name and the next 60 candidates.
    int number = realm.part<HegemonyState>().number + war.teams[War::Own].id;
    HegemonyTeamState& enemy = war.teams[War::Enemy];
    enemy.id = firstEnemy + war.teams[War::Own].id;
    enemy.name = enemies[static_cast<std::size_t>(number) % std::size(enemies)];
    enemy.server = realms[(realm.number() + 1) % realmCount].name;
    std::vector<PlayerState> free;
    for (int i = 0; i < candidates; ++i)
        if (PlayerState player = foreigner((number * candidates + i) % strangerCount, now);
            !player.defence.empty() && std::ranges::count(war.teams[War::Own].fighters, player.name, &Fighter::name) == 0)
            free.push_back(std::move(player));
    std::vector<int> wanted;
    for (const Fighter& fighter : war.teams[War::Own].fighters)
        wanted.push_back(fighter.power + fighter.power / 20); // enemies are a little stronger, or they would lose most wars
    // A small team still meets three enemies. The added ones are as strong as the one for the last
    // fighter: 1050 and 2100 become 1050, 2100, 2100. A team without fighters gets three enemies
    // of the lowest power to be found.
    wanted.resize(std::max(wanted.size(), fewest), wanted.empty() ? 0 : wanted.back());
    // Each enemy is taken out of free once chosen, so there can't be more of them than candidates.
    // Without this limit, min_element would return the end of an empty list, which is then
    // dereferenced.
    wanted.resize(std::min(wanted.size(), free.size()));
    for (int power : wanted) {
        // Fighters are served in the order in which they enrolled, so the earlier ones get the
        // closer match. For 1050 and candidates of 900, 1100 and 1300, the one with 1100 is taken.
        // He has to be copied into the team before erase makes next invalid.
        auto next = std::ranges::min_element(free, {}, [power](const PlayerState& player) { return std::abs(player.fightScore - power); });
        enemy.fighters.push_back(fighterOf(*next, fullFleetOf(*next)));
        free.erase(next);
    }
}

int sunkBy(const HegemonyTeamState& team)
{
    int sunk = 0;
    for (const Fighter& fighter : team.fighters)
        sunk += fighter.sunk;
    return sunk;
}

std::string scoreOf(const War& war)
{
    const auto& [own, enemy] = war.teams;
    // The text continues a sentence that the callers have begun, so it starts in lower case here.
    if (own.fighters.empty())
        return "nobody has fought for us.";
    const int ours = leftIn(own), theirs = leftIn(enemy);
    std::string score = std::to_string(ours) + " of our " + std::to_string(own.fighters.size())
        + (own.fighters.size() == 1 ? " fighter" : " fighters") + (ours == 1 ? " is" : " are") + " unbeaten, " + std::to_string(theirs)
        + " of their " + std::to_string(enemy.fighters.size()) + ".";
    // Ships only matter when equally many are unbeaten, the same order in which isAhead compares
    // the teams.
    if (ours == theirs)
        score += " We have sunk " + std::to_string(sunkBy(own)) + " ships, and they " + std::to_string(sunkBy(enemy)) + ".";
    return score;
}

// The place of the fighter with the lowest key, among those who are unbeaten and free in this round; -1 if there is none
template <class KeyOf> int choose(const HegemonyTeamState& team, const std::vector<int>& busy, KeyOf keyOf)
{
    int best = -1;
    for (int i = 0; i < static_cast<int>(team.fighters.size()); ++i) {
        const Fighter& fighter = team.fighters[static_cast<std::size_t>(i)];
        if (fighter.isBeaten || std::ranges::count(busy, i) > 0)
            continue;
        // Only a lower key replaces the best so far, so among equals the one who enrolled first is
        // chosen.
        if (best < 0 || keyOf(fighter) < keyOf(team.fighters[static_cast<std::size_t>(best)]))
            best = i;
    }
    return best;
}

// Also false for someone who no longer exists. It is meant for own fighters: an enemy's id is a
// number for foreigner and says nothing about the players of this realm.
bool isPlayer(const RealmState& realm, const Fighter& fighter)
{
    const PlayerState* player = realm.find(fighter.id);
    return player && player->past != Past::Stranger;
}

// The places of the next two: the alliance's fighter with the fewest fights, players first, and the enemy nearest to him in power
std::array<int, 2> nextPair(const RealmState& realm, const War& war, const std::array<std::vector<int>, 2>& busy)
{
    const auto& [own, enemy] = war.teams;
    // False sorts before true, so a real player goes ahead of a member played by the server with
    // equally many fights. The number of fights comes first, though: a player with one fight waits
    // behind a member with none.
    const int next
        = choose(own, busy[War::Own], [&realm](const Fighter& fighter) { return std::pair(fighter.fights, !isPlayer(realm, fighter)); });
    if (next < 0)
        return { -1, -1 };
    const int power = own.fighters[static_cast<std::size_t>(next)].power;
    // The enemy's place can be -1 on its own, when all enemies are beaten or busy. Testing the
    // enemy's place is therefore enough to see that there is no pair.
    return { next, choose(enemy, busy[War::Enemy], [power](const Fighter& fighter) { return std::abs(fighter.power - power); }) };
}

// Whether neither fighter has more than twice the other's power
bool areEqual(const Fighter& fighter, const Fighter& other)
{
    const auto& [weaker, stronger] = std::minmax(fighter.power, other.power);
    // 500 and 1000 are still equal, since the difference of 500 isn't more than the weaker one's
    // 500; 500 and 1001 are not.
    return stronger - weaker <= weaker;
}

// Adds to what the side already has, and works on a copy. With GunSchool and DryDock at level 5,
// moreAttack grows by 10 and the Bulkheads skill by 20. Only the alliance's own side passes
// through here; the invented enemy has no buildings.
BattleSide withBuildings(const RealmState& realm, int alliance, BattleSide side)
{
    // Percent that each level of a building adds; more where it only counts for the first blow of a side.
    constexpr int percent = 2, percentOfOne = 4;
    auto level = [&](WarBuilding building) { return levelOf(realm, alliance, building); };
    side.moreAttack += percent * level(WarBuilding::GunSchool);
    side.moreLife += percent * level(WarBuilding::PlateMill);
    side.skills[BattleSide::Bulkheads] += percentOfOne * level(WarBuilding::DryDock);
    side.skills[BattleSide::OpeningSalvo] += percentOfOne * level(WarBuilding::FuelDepot);
    side.skills[BattleSide::WeatherGauge] += percent * level(WarBuilding::SignalStation);
    return side;
}

void report(State& state, const War& war, const HegemonyFightState& fight, const Battle& battle, int now)
{
    constexpr std::size_t most = 80;
    IoBuffer replay;
    battle.writeReport(replay, BattleKind::NewAllianceWar);
    HegemonyReportState report { .id = fight.report, .round = fight.round, .at = now, .attackerWins = battle.attackerWins() };
    for (std::size_t side : { 0, 1 }) {
        // Side 0 of a report is the attacker, while team 0 is the alliance's own. If the enemy
        // attacks, the two are swapped: side 0 takes team 1, and side 1 takes team 0.
        std::size_t team = fight.isOwnAttack ? side : 1 - side;
        report.alliances[side] = war.teams[team].id;
        report.servers[side] = war.teams[team].server;
        report.names[side] = war.teams[team].fighters[static_cast<std::size_t>(fight.fighters[team])].name;
    }
    report.battle = digitsOf(replay.unread());
    state.reports.push_back(std::move(report));
    // The list is shared by all alliances and isn't emptied when a new war begins, so the oldest
    // report makes room. A fight can therefore carry the number of a report that is gone.
    if (state.reports.size() > most)
        state.reports.erase(state.reports.begin());
}

void fight(RealmState& realm, War& war, const std::array<int, 2>& places, int number, int now)
{
    State& state = realm.part<HegemonyState>();
    Fighter& own = war.teams[War::Own].fighters[static_cast<std::size_t>(places[War::Own])];
    Fighter& enemy = war.teams[War::Enemy].fighters[static_cast<std::size_t>(places[War::Enemy])];
    const PlayerState* player = realm.find(own.id);
    // A fighter whose player no longer exists drops out without a battle: no fight or report is
    // recorded and the enemy gains no victory. It still uses up one of the round's fights, because
    // playRound has already counted it.
    if (!player) {
        own.isBeaten = true;
        return;
    }
    // The own side attacks in the fights with odd numbers and defends in the others. The report's
    // number is drawn only here, after the check above, so that a missing player doesn't use one
    // up.
    HegemonyFightState fight { ++state.lastReport, state.round, number, number % 2 == 1, false, places };
    BattleSide ownSide = withBuildings(realm, war.teams[War::Own].id, duelist(*player, own.fleets));
    // The enemy isn't stored as a player, so he is made again from his number. His fleets are
    // those that match gave him.
    BattleSide enemySide = duelist(foreigner(enemy.id, now), enemy.fleets);
    // The number makes the seeds of one round's fights differ, although they all happen at the
    // same time.
    auto seed = static_cast<unsigned>(now + number);
    Battle battle = fight.isOwnAttack ? Battle(ownSide, enemySide, seed) : Battle(enemySide, ownSide, seed);
    // Also right when the own side defends: if the attacker then loses, both values are false, and
    // so equal.
    fight.isOwnVictory = battle.attackerWins() == fight.isOwnAttack;
    Battle::Side ownPlace = fight.isOwnAttack ? Battle::Attacker : Battle::Defender;
    Battle::Side enemyPlace = fight.isOwnAttack ? Battle::Defender : Battle::Attacker;
    if (player->past != Past::Stranger)
        countDuel(realm.changeable(*player), battle, ownPlace);
    // Each fighter is credited with what was sunk at the other's place, which depends on who
    // attacked.
    own.sunk += battle.sunk(enemyPlace);
    enemy.sunk += battle.sunk(ownPlace);
    for (Fighter* fighter : { &own, &enemy })
        ++fighter->fights;
    ++(fight.isOwnVictory ? own : enemy).victories;
    (fight.isOwnVictory ? enemy : own).isBeaten = true;
    report(state, war, fight, battle, now);
    war.fights.push_back(fight);
}

// Some of the unbeaten fighters fight against an enemy of similar power. A fighter without such an enemy sits the round out, unless
// he is a real player who hasn't fought yet, or nobody else would fight. The war ends early if a team has nobody left.
void playRound(RealmState& realm, War& war, int now)
{
    constexpr int share = 3; // in a round, at most one in so many fighters of the smaller team fights, rounded up
    std::array<std::vector<int>, 2> busy;
    auto& [own, enemy] = war.teams;
    int round = realm.part<HegemonyState>().round;
    // Rounds up: with teams of 7 and 5, (5 + 2) / 3 gives 2 fights. Beaten fighters are counted as
    // well, so the limit is the same in every round of a war.
    int most = (static_cast<int>(std::min(own.fighters.size(), enemy.fighters.size())) + share - 1) / share;
    // Must be chosen before anybody is busy, as it is the pair that fights if the loop below finds
    // no suitable one.
    const std::array<int, 2> first = nextPair(realm, war, busy);
    int fights = 0;
    while (fights < most) {
        const std::array<int, 2> places = nextPair(realm, war, busy);
        if (places[War::Enemy] < 0)
            break;
        const Fighter& fighter = own.fighters[static_cast<std::size_t>(places[War::Own])];
        const bool isDue = fighter.fights == 0 && isPlayer(realm, fighter);
        // The own fighter is marked even if he then sits the round out. Otherwise nextPair would
        // return him again and the loop wouldn't end. The enemy is marked only when he fights, so
        // one who was too strong or too weak for this fighter stays free for the next.
        busy[War::Own].push_back(places[War::Own]);
        if (!isDue && !areEqual(fighter, enemy.fighters[static_cast<std::size_t>(places[War::Enemy])]))
            continue;
        busy[War::Enemy].push_back(places[War::Enemy]);
        fight(realm, war, places, ++fights, now);
    }
    // With unbeaten fighters on both sides, a round is thus never empty, however unequal the pair
    // is.
    if (fights == 0 && first[War::Enemy] >= 0)
        fight(realm, war, first, 1, now);
    // Worked out anew after each round, so the value after the last one is the war's result. If
    // the teams are level in both fighters and ships, the war counts as lost.
    war.isWon = isAhead(own, enemy);
    if (leftIn(own) == 0 || leftIn(enemy) == 0)
        war.rounds = round;
}

void playRounds(RealmState& realm, int now)
{
    State& state = realm.part<HegemonyState>();
    ++state.round;
    for (auto& [id, war] : state.wars) {
        // A war that ended early is skipped while the others go on. If a team had nobody left
        // after round 3, its rounds are 3, and from round 4 on nothing happens in it.
        if (state.round > war.rounds)
            continue;
        playRound(realm, war, now);
        tell(
            realm, id, NewsPush::HegemonyRound, [&state](IoBuffer& push) { push.writeShort(state.round); }, now);
    }
    state.nextAt = now + timeForRound;
}

// Mails prizes to the alliance's own fighters. They depend on whether it has won, and on who is among its three best.
void awardFighters(RealmState& realm, const War& war, int now)
{
    std::vector<const Fighter*> ranks;
    for (const Fighter& fighter : war.teams[War::Own].fighters)
        ranks.push_back(&fighter);
    // Victories count first, then ships sunk; those who are equal in both keep the order in which
    // they enrolled.
    std::ranges::stable_sort(ranks, std::greater(), [](const Fighter* fighter) { return std::pair(fighter->victories, fighter->sunk); });
    constexpr std::size_t best = 3;
    constexpr int percent = 10; // percent more gems for each level of the war council
    const int moreGems = percent * levelOf(realm, war.teams[War::Own].id, WarBuilding::WarCouncil);
    for (std::size_t i = 0; i < ranks.size(); ++i) {
        const PlayerState* player = realm.find(ranks[i]->id);
        // Skipped only after the ranking, so a member played by the server can take one of the
        // three best places without its prize going to somebody else.
        if (!player || player->past == Past::Stranger)
            continue;
        // Row 1 is for the three best of a winner and row 2 for its others; rows 3 and 4 are the
        // same for a loser. All four have to be in the table, since the result of find is used
        // without a test.
        const Template& prize = *Catalog::shipped().find("allianceWarNew", (war.isWon ? 1 : 3) + (i >= best));
        // Multiplied before dividing, so that whole numbers keep the bonus: 50 gems with a council
        // of level 3 give 50 * 130 / 100 = 65.
        std::vector<RewardState> rewards { { .type = RewardType::Gems, .amount = prize.number("gemNum") * (100 + moreGems) / 100 } };
        std::vector<int> props = prize.list("awardsid");
        // The list holds pairs of item and amount: 7, 2, 9, 1 means two of item 7 and one of item
        // 9. A last number without a partner is ignored.
        for (std::size_t place = 0; place + 1 < props.size(); place += 2)
            rewards.push_back({ .type = RewardType::Item, .amount = props[place + 1], .sid = props[place] });
        PlayerState& reader = realm.changeable(*player);
        deliver(reader,
            { .type = MailType::SystemMail2,
                .title = war.isWon ? "The server war is won" : "The server war is lost",
                .sender = "Headquarters",
                .text = "Against " + war.teams[War::Enemy].name + ", " + scoreOf(war) + " Your victories: "
                    + std::to_string(ranks[i]->victories) + " of " + std::to_string(ranks[i]->fights) + ". Here is your share.",
                .sentAt = now,
                .rewards = rewards });
    }
}

void advance(RealmState& realm, int now)
{
    State& state = realm.part<HegemonyState>();
    switch (state.stage) {
    case State::Enrolment:
        if (state.endsAt > now) {
            constexpr int patience = 60; // seconds until the server enrols alliances whose players can't do so themselves
            // True once fewer than 180 seconds are left. In an enrolment of 240 seconds that is
            // after one minute, in a longer one correspondingly later.
            if (state.endsAt - now < timeToEnrol - patience)
                enrolForPlayers(realm, now);
            enrolNext(realm, now);
            // Reads endsAt only now, since an enrolment just above may have moved it. The minimum
            // keeps the last step from running past the end.
            state.nextAt = std::min(now + pause, state.endsAt);
            return;
        }
        return enter(realm, State::Matching, now, timeToMatch);
    case State::Matching:
        for (auto& [id, war] : state.wars) {
            war.rounds = rounds;
            match(realm, war, now);
            const HegemonyTeamState& enemy = war.teams[War::Enemy];
            announce(realm, id,
                "The server war has begun: we fight " + enemy.name + " of " + enemy.server + ". Follow it under Alliance, Server war.",
                now);
        }
        return enter(realm, State::Fighting, now, timeToSail);
    case State::Fighting:
        // Goes on as long as at least one war has a round left. Prizes for all wars therefore come
        // together, after the longest one; if nobody has enrolled, the stage ends without a round.
        if (std::ranges::any_of(state.wars, [&](const auto& war) { return war.second.rounds > state.round; }))
            return playRounds(realm, now);
        for (const auto& [id, war] : state.wars) {
            awardFighters(realm, war, now);
            announce(realm, id, std::string("The server war is ") + (war.isWon ? "won: " : "lost: ") + scoreOf(war), now);
        }
        // Lasts until the next full interval of local time: at 1100 seconds, 1100 % 600 is 500, so
        // 100 remain. The next enrolment then gets its full length.
        return enter(realm, State::Finished, now, timeFromWarToWar - toLocalTime(now) % timeFromWarToWar);
    }
    // Only the Finished stage gets here, as the others have returned.
    beginHegemony(realm, now);
}

} // namespace

PlayerState foreigner(int number, int now)
{
    PlayerState player = PlayerState::stranger(strangerCount + number, now);
    player.name = strangersName(InServerWar + number);
    // Set back to the plain number, without strangerCount, so that fight can pass a fighter's id
    // to this function again.
    player.id = number;
    muster(player);
    return player;
}

// Only checks, and takes nothing from the chest. The enrol functions don't repeat these checks, so
// callers have to make them first.
bool canEnrol(RealmState& realm, const AllianceState& alliance)
{
    return realm.part<HegemonyState>().stage == State::Enrolment && !realm.part<HegemonyState>().wars.contains(alliance.id)
        && alliance.level >= AllianceLimits::hegemonyLevel && chestOf(realm, alliance).material >= AllianceLimits::hegemonyMaterial;
}

// Tells the members that their alliance can enrol. The officers' games then ask whether they can do so.
void tellThatItCan(RealmState& realm, const AllianceState& alliance, int now)
{
    tell(
        realm, alliance.id, NewsPush::HegemonyStage, [](IoBuffer& push) { push.writeInt(State::Enrolment); }, now);
}

bool hasEnrolled(const RealmState& realm, int alliance, int player)
{
    auto war = realm.part<HegemonyState>().wars.find(alliance);
    return war != realm.part<HegemonyState>().wars.end()
        && std::ranges::count(war->second.teams[War::Own].fighters, player, &Fighter::id) > 0;
}

void enrol(RealmState& realm, const AllianceState& alliance, int now)
{
    HegemonyState& state = realm.part<HegemonyState>();
    // Creates the war if there is none yet. This has to come before members are enrolled, because
    // they are added with at, which throws without it.
    HegemonyTeamState& team = state.wars[alliance.id].teams[War::Own];
    team.id = alliance.id;
    team.name = alliance.name;
    team.server = realms[realm.number()].name;
    // Only ever moves the end later: with 30 seconds left it becomes 90, with 200 left it stays.
    // Nothing has to be done about nextAt, since advance compares the end with the time again at
    // its next step.
    state.endsAt = std::max(state.endsAt, now + timeToJoin);
    tell(
        realm, alliance.id, NewsPush::HegemonyAlliance, [&](IoBuffer& push) { push.writeInt(alliance.id); }, now);
    announce(realm, alliance.id, "We sail into the server war! Join in now, under Alliance, Server war.", now);
}

// Doesn't look for duplicates or at the stage; a player enrolled twice would fight as two
// fighters, so hasEnrolled must be asked first.
void enrol(RealmState& realm, const AllianceState& alliance, const PlayerState& player, const std::vector<FleetState>& fleets, int now)
{
    std::vector<Fighter>& fighters = realm.part<HegemonyState>().wars.at(alliance.id).teams[War::Own].fighters;
    fighters.push_back(fighterOf(player, fleets));
    tellFighters(realm, alliance, now);
}

void forgetFighter(RealmState& realm, const AllianceState& alliance, int playerId, int now)
{
    State& state = realm.part<HegemonyState>();
    // After the enrolment a fighter stays in the team, since erasing him would shift the places
    // that fights refer to. If his player is gone by then, fight counts him as beaten.
    if (state.stage != State::Enrolment || !hasEnrolled(realm, alliance.id, playerId))
        return;
    std::erase_if(state.wars.at(alliance.id).teams[War::Own].fighters, [=](const Fighter& fighter) { return fighter.id == playerId; });
    tellFighters(realm, alliance, now);
}

int leftIn(const HegemonyTeamState& team) { return static_cast<int>(std::ranges::count(team.fighters, false, &Fighter::isBeaten)); }

bool isAhead(const HegemonyTeamState& team, const HegemonyTeamState& other)
{
    // Pairs compare their first values first: 3 unbeaten with 10 ships sunk are ahead of 2
    // unbeaten with 40. In a full tie neither team is ahead.
    auto key = [](const HegemonyTeamState& fighters) { return std::pair(leftIn(fighters), sunkBy(fighters)); };
    return key(team) > key(other);
}

void beginHegemony(RealmState& realm, int now)
{
    constexpr int shortest = 120;
    HegemonyState& state = realm.part<HegemonyState>();
    state.wars.clear();
    state.round = 0;
    ++state.number;
    // Enrolments are aligned to full intervals of local time. At 100 seconds into one, 140 are
    // left and the war begins at once; at 150 only 90 would be left, so the enrolment lasts 690
    // seconds.
    int left = timeToEnrol - toLocalTime(now) % timeFromWarToWar;
    if (left < shortest) // too short for an enrolment, so the war begins one interval later
        left += timeFromWarToWar;
    enter(realm, State::Enrolment, now, left);
}

// Goes on with the war as time passes. After a pause of the server, the war begins anew.
void liveInHegemony(RealmState& realm, int now)
{
    constexpr int longest = 60;
    State& state = realm.part<HegemonyState>();
    // Done before each step, so that no rounds are fought for an alliance that has been dissolved.
    std::erase_if(state.wars, [&](const auto& war) { return !realm.part<AlliancesState>().all.contains(war.first); });
    // A step that is at most 60 seconds late is still made. Beyond that the wars are dropped
    // without prizes, and a new enrolment begins.
    if (state.nextAt + longest < now)
        beginHegemony(realm, now);
    else if (state.nextAt <= now)
        advance(realm, now);
}

int nextInHegemony(const RealmState& realm) { return realm.part<HegemonyState>().nextAt; }

} // namespace practice
