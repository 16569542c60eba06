/*
 * Runs the wars between alliances from the declaration to the result. A war is Declared, then
 * Ready, then Fighting, and is taken off the list in AllianceBattlesState when it is over or
 * refused. liveInWars is the clock: it calls advance for each war whose nextAt has come, and
 * advance answers for a leader whom the server plays, starts the next phase or lets members fight.
 * Battles add points through report, whether players fought them or the server did. As end erases
 * from the list and declareWar appends to it, no pointer or reference to a war may be used after
 * either.
 */
#include "server/alliancebattle/Wars.h"

#include "client/ClientHelpers.h"
#include "common/FightKind.h"
#include "common/GemsAMinute.h"
#include "common/MapGrid.h"
#include "common/MessageKind.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/WarState.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"
#include "server/player/Growth.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

// Once accepted, a war takes 1860 seconds in all, unless the server is off meanwhile.
constexpr int timeToPrepare = 60, timeToFight = 1800; // seconds
constexpr int patience = 20; // seconds until the server answers for a leader whom it plays
constexpr int pause = 90; // seconds between the battles of members whom the server plays
constexpr int longestWait = 60; // seconds; if a war's next step comes later than this, the server was off

// The same price is read for the payment, the refund and the count of spent gems, so all three
// agree as long as the catalog doesn't change in between.
int priceOfWar() { return Catalog::shipped().rules("roleFactory").number("allianceDeclareWarPrice"); }

// Finds the war whichever of the two declared it. The pointer leads into the list itself and holds
// only until a war is added or removed.
WarState* find(RealmState& realm, int one, int other)
{
    std::vector<WarState>& wars = realm.part<AllianceBattlesState>().wars;
    auto found = std::ranges::find_if(wars, [=](const WarState& war) { return war.isBetween(one, other); });
    return found == wars.end() ? nullptr : &*found;
}

// The player who leads the alliance; null if the server plays its leader
const PlayerState* playingLeader(const RealmState& realm, const AllianceState& alliance)
{
    const PlayerState* leader = realm.find(alliance.leader());
    return leader && leader->past != Past::Stranger ? leader : nullptr;
}

void tellBoth(RealmState& realm, const std::array<int, 2>& alliances, int now)
{
    // An alliance that no longer exists is passed over, since a war is also ended because one side
    // is gone.
    for (int id : alliances)
        if (const AllianceState* alliance = realm.part<AlliancesState>().find(id))
            tellWars(realm, *alliance, now);
}

void mailTo(RealmState& realm, const PlayerState& reader, MailState mail) { deliver(realm.changeable(reader), std::move(mail)); }

// The declaration names the attacker by id, since an alliance can change its name before the answer comes.
std::string targetFor(const AllianceState& attacker) { return std::to_string(attacker.id); }

// endsAt has to be the war's own deadline: askNewLeader compares the two to see whether a leader
// already has this letter.
void askLeader(RealmState& realm, const PlayerState& leader, const AllianceState& attacker, int endsAt, int now)
{
    mailTo(realm, leader,
        { .type = MailType::WarDeclaration,
            .title = attacker.name + " declares war on us",
            .sender = nameOf(realm, attacker.leader()),
            .text = "Meet us at sea: " + attacker.name
                + " wants to know who is better. It will be over within the hour. The winners get gold and reputation. Losing costs "
                  "you nothing but the ships that you send yourselves.",
            .sentAt = now,
            .endsAt = endsAt,
            .target = targetFor(attacker) });
}

void payBack(RealmState& realm, const WarState& war, const AllianceState& attacker, const AllianceState& defender, int now)
{
    // The gems go to the one who paid, even if another leads the alliance by now. If he can't be
    // found, the present leader gets them.
    const PlayerState* payer = realm.find(war.payer);
    if (!payer)
        payer = realm.find(attacker.leader());
    // Leaders whom the server plays get nothing back, as challengePlayers takes no gems for their
    // declarations.
    if (payer && payer->past != Past::Stranger)
        mailTo(realm, *payer,
            { .type = MailType::SystemMail2,
                .title = "No war with " + defender.name,
                .sender = "Headquarters",
                .text = defender.name + " stays in port. Here are your gems.",
                .sentAt = now,
                .rewards = { { .type = RewardType::Gems, .amount = priceOfWar() } } });
}

// Tells the defender's leader that his time has run out. It is sent apart from answerWar, which is
// also called when he says no himself and needs no such notice.
void tellThatItIsTooLate(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, int now)
{
    if (const PlayerState* leader = playingLeader(realm, defender))
        mailTo(realm, *leader,
            MailState::notice(
                attacker.name + " sails home", "Nobody has answered " + attacker.name + " in time, so there is no war.", now));
}

void addReport(AllianceState& alliance, WarReportState report)
{
    constexpr std::size_t most = 60;
    std::vector<WarReportState>& reports = alliance.battle.warReports;
    // The newest report goes to the front, so the cut below drops the oldest: with 60 in the list,
    // a new one pushes out the last.
    reports.insert(reports.begin(), std::move(report));
    reports.resize(std::min(reports.size(), most));
}

// A side gets one point for each ten enemy ships sunk, rounded down, and ten for winning the
// battle. A winner who sinks 37 ships gets 3 + 10 = 13 points, a loser who sinks 37 gets 3.
int pointsFor(const Battle& battle, WarState::Side side)
{
    constexpr int forVictory = 10, shipsAPoint = 10;
    Battle::Side other = side == WarState::Attacker ? Battle::Defender : Battle::Attacker;
    // If the defender won, attackerWins() is false, which equals the comparison for the defender's
    // side only.
    bool isWinner = battle.attackerWins() == (side == WarState::Attacker);
    return battle.sunk(other) / shipsAPoint + (isWinner ? forVictory : 0);
}

// A member whom the server plays and who has a fleet, each turn another one; null if there is none
const PlayerState* fighterOf(const RealmState& realm, int alliance, int turn)
{
    std::vector<const PlayerState*> ready;
    for (const MemberState& member : realm.part<AlliancesState>().all.at(alliance).members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger && !player->defence.empty())
            ready.push_back(player);
    // The turn picks the member by remainder: of three who are ready, turn 7 takes the one at
    // index 1. The list is built anew each time, so it follows members who join, leave or lose
    // their fleet.
    return ready.empty() ? nullptr : ready[static_cast<std::size_t>(turn) % ready.size()];
}

// In each of the two alliances, a member whom the server plays tells the score in the chat.
void tellScore(RealmState& realm, const WarState& war, int now)
{
    for (int own : { WarState::Attacker, WarState::Defender }) {
        auto side = static_cast<std::size_t>(own), other = 1 - side;
        // The time serves as the turn, so that different members speak up.
        const PlayerState* speaker = fighterOf(realm, war.alliances[side], now);
        if (!speaker)
            continue;
        const std::string& enemy = realm.part<AlliancesState>().all.at(war.alliances[other]).name;
        int ours = war.points[side], theirs = war.points[other];
        // The higher number comes first for both sides, and the words around it say whose it is.
        // At 30 to 23, one side reads that it leads 30 : 23, the other that the enemy leads 30 :
        // 23.
        std::string score = std::to_string(std::max(ours, theirs)) + " : " + std::to_string(std::min(ours, theirs));
        std::string text = ours > theirs ? "We lead " + score + " against " + enemy + ". Keep it up!"
            : ours < theirs              ? enemy + " leads " + score + ". To sea!"
                                         : "It's " + score + " against " + enemy + ". One more victory!";
        say(realm, *speaker, { .type = MessageKind::ToAlliance, .text = text, .alliance = war.alliances[side] });
    }
}

// Adds the battle's points to the war, and a report to each of the two alliances.
void report(RealmState& realm, WarState& war, const std::array<const PlayerState*, 2>& players, const Battle& battle, int now)
{
    IoBuffer replay;
    battle.write(replay, BattleKind::Home);
    // The number goes up before it is used, since 0 in a report means that there was no battle.
    // Both alliances' reports share the id.
    int id = ++realm.part<AllianceBattlesState>().lastBattle;
    std::array<int, 2> points { pointsFor(battle, WarState::Attacker), pointsFor(battle, WarState::Defender) };
    // Ships that each fleet has sunk, not lost: the attacker's count comes from the defender's
    // losses.
    std::array<int, 2> sunk { battle.sunk(Battle::Defender), battle.sunk(Battle::Attacker) };
    // Who leads before this battle, or whether it is a draw. The chat hears of the score only if
    // this changes: from 10 : 10 to 23 : 11 it does, from 23 : 11 to 36 : 12 it doesn't.
    auto before = war.points[0] <=> war.points[1];
    for (std::size_t fleet : { 0, 1 }) { // 0 is the attacker's fleet, 1 the defender's
        bool isWinner = battle.attackerWins() == (fleet == 0);
        AllianceState& alliance = *realm.part<AlliancesState>().of(players[fleet]->id);
        // The fleet that attacks in a battle may belong to the alliance that was attacked in the
        // war. So victories and points are booked by the war's side, while ships and points of the
        // battle are looked up by fleet.
        auto side = static_cast<std::size_t>(war.sideOf(alliance.id));
        const std::string& enemy = realm.part<AlliancesState>().all.at(war.alliances[1 - side]).name;
        war.victories[side] += isWinner;
        war.points[side] += points[fleet];
        addReport(alliance,
            { .type = isWinner ? WarReportState::Victory : WarReportState::Defeat,
                .at = now,
                .player = players[fleet]->name,
                .enemy = players[1 - fleet]->name + " (" + enemy + ")", // the alliance is named, since there can be several wars
                .numbers = { sunk[fleet], sunk[1 - fleet], points[fleet], points[1 - fleet] },
                .battle = id,
                .replay = digitsOf(replay.unread()) });
    }
    if (before != war.points[0] <=> war.points[1])
        tellScore(realm, war, now);
}

// Mails the war's result to all players of the alliance, so that nobody has to look for it.
void mailResult(RealmState& realm, const AllianceState& alliance, const WarReportState& result, int now)
{
    // Only the winners get this, grown to the level of each reader, so members of the same
    // alliance can receive different amounts.
    constexpr const char* spoils = "5,20000:10,50"; // gold and reputation
    bool hasWon = result.type == WarReportState::WonWar;
    std::string title = hasWon                   ? "Victory over " + result.enemy
        : result.type == WarReportState::LostWar ? result.enemy + " has won the war"
                                                 : "No winner against " + result.enemy;
    // The numbers are in the order in which reportEnd fills them: own victories, own points, the
    // enemy's victories, the enemy's points. So 1 and 3 are the two scores.
    std::string text = "The war is over. " + alliance.name + " has " + std::to_string(result.numbers[1]) + " points, " + result.enemy + " "
        + std::to_string(result.numbers[3]) + "." + (hasWon ? " This is your part of the spoils." : "");
    for (PlayerState* reader : readersOf(realm, alliance))
        deliver(*reader,
            { .type = hasWon ? MailType::SystemMail2 : MailType::SystemMail,
                .title = title,
                .sender = "Headquarters",
                .text = text,
                .sentAt = now,
                .rewards = hasWon ? grownSpoils(rewardsIn(spoils), reader->level) : std::vector<RewardState>() });
}

// Writes the result for both sides, each from its own view. It reads names and scores, so it has
// to run before end takes the war off the list.
void reportEnd(RealmState& realm, const WarState& war, int now)
{
    for (int own : { WarState::Attacker, WarState::Defender }) {
        auto side = static_cast<std::size_t>(own), other = 1 - side;
        AllianceState& alliance = realm.part<AlliancesState>().all.at(war.alliances[side]);
        const std::string& enemy = realm.part<AlliancesState>().all.at(war.alliances[other]).name;
        // Points alone decide the war. Victories are only shown, so an alliance with fewer of them
        // can still win by sinking more ships.
        bool isDraw = war.points[side] == war.points[other];
        WarReportState report { .type = isDraw         ? WarReportState::Draw
                : war.points[side] > war.points[other] ? WarReportState::WonWar
                                                       : WarReportState::LostWar,
            .at = now,
            .player = alliance.name,
            .enemy = enemy,
            .numbers = { war.victories[side], war.points[side], war.victories[other], war.points[other] } };
        // The result goes to three places: the alliance's own events, a letter to its players, and
        // the list of war reports.
        alliance.note({ .type = report.type, .at = now, .player = report.player, .passive = enemy, .info = report.info() });
        mailResult(realm, alliance, report, now);
        addReport(alliance, report);
    }
}

// Lets one member whom the server plays attack another one. The battle goes straight to report,
// without countInWar, as the war is already known here.
void sendMembers(RealmState& realm, WarState& war, int now)
{
    // The turn grows by one every 90 seconds, so the sides swap roles from one battle to the next:
    // at 900 seconds it is turn 10 and the attacker of the war strikes, at 990 it is turn 11 and
    // the defender does.
    int turn = now / pause;
    auto first = static_cast<std::size_t>(turn % 2); // index of the alliance that attacks this time
    const PlayerState* attacker = fighterOf(realm, war.alliances[first], turn);
    const PlayerState* defender = fighterOf(realm, war.alliances[1 - first], turn / 2);
    // If one side has nobody with a fleet whom the server plays, this turn passes without a
    // battle, and the war goes on.
    if (!attacker || !defender)
        return;
    Battle battle(BattleSide::of(*attacker, attacker->defence), BattleSide::of(*defender, defender->defence), static_cast<unsigned>(now));
    report(realm, war, { attacker, defender }, battle, now);
}

// Lists the nearest enemies whom the server plays, if a fleet can reach them before the war ends. Other players have to be found
// by spies.
std::string nearestOf(const RealmState& realm, const AllianceState& enemy, const PlayerState& reader)
{
    constexpr std::size_t most = 5;
    std::vector<std::pair<int, const PlayerState*>> ports; // each enemy, and the seconds that a fleet sails to his port
    for (const MemberState& member : enemy.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger)
            if (int time = MapGrid::sailingTime(reader.cell, player->cell); time < timeToPrepare + timeToFight)
                ports.emplace_back(time, player);
    // Members at the same distance keep their order in the alliance. The list is cut to five only
    // after sorting, so those five are the nearest.
    std::ranges::stable_sort(ports, {}, &std::pair<int, const PlayerState*>::first);
    ports.resize(std::min(ports.size(), most));
    // Without a port in reach, the heading is left out too, and the letter goes on with its next
    // sentence.
    if (ports.empty())
        return {};
    std::string text = "Nearest to you:\n";
    // Columns and rows count from 0 in the grid but from 1 in the letter, so column 0 is written
    // as 1.
    for (auto [time, player] : ports)
        text += player->name + " at " + std::to_string(MapGrid::getColByindex(player->cell) + 1) + ", "
            + std::to_string(MapGrid::getRowByindex(player->cell) + 1) + ": " + std::to_string(begunMinutes(time)) + " minutes\n";
    return text + "\n";
}

// Tells all players of both alliances that a war is about to begin, since only the leaders have agreed to it.
void mailBeginning(RealmState& realm, const WarState& war, int now)
{
    static_assert(timeToPrepare == 60 && timeToFight == 1800); // the letter's text names these times
    for (int own : { WarState::Attacker, WarState::Defender }) {
        auto side = static_cast<std::size_t>(own), other = 1 - side;
        const AllianceState& enemy = realm.part<AlliancesState>().all.at(war.alliances[other]);
        // The letter is made for each reader, because the nearest ports depend on where his own
        // is.
        for (PlayerState* reader : readersOf(realm, realm.part<AlliancesState>().all.at(war.alliances[side])))
            deliver(*reader,
                MailState::notice("War with " + enemy.name,
                    "It begins a minute after this notice, and lasts half an hour. "
                    "Each battle between a member of your alliance and one of "
                        + enemy.name + " counts.\n\n" + nearestOf(realm, enemy, *reader) + "A spy with \"Pinpoint\" finds others by name.",
                    now));
    }
}

// Starts the phase Ready or Fighting and sets its times from now, not from the planned end of the
// phase before. A step that comes late therefore doesn't shorten the new phase.
void enter(RealmState& realm, WarState& war, AllianceWarPhase::Phase phase, int now)
{
    war.phase = phase;
    war.endsAt = now + (phase == WarState::Ready ? timeToPrepare : timeToFight);
    // While the fleets get ready there is nothing to do until the phase ends. In the fight, the
    // first battle between members whom the server plays comes after 90 seconds.
    war.nextAt = phase == WarState::Ready ? war.endsAt : now + pause;
    tellBoth(realm, war.alliances, now);
    if (phase == WarState::Ready)
        mailBeginning(realm, war, now);
}

void end(RealmState& realm, const WarState& war, int now)
{
    // The ids are copied first, since `war` is often a reference into the list from which it is
    // erased next. After that it may stand for another war or for none.
    std::array<int, 2> alliances = war.alliances;
    std::erase_if(realm.part<AllianceBattlesState>().wars, [&](const WarState& other) { return other.alliances == alliances; });
    // The alliances are told after the war is erased, so the list that they get no longer holds
    // it.
    tellBoth(realm, alliances, now);
}

// Does the one step that is due for a war. Each way through either sets a new nextAt or removes
// the war; otherwise liveInWars would repeat the step each time.
void advance(RealmState& realm, WarState& war, int now)
{
    const AllianceState& attacker = realm.part<AlliancesState>().all.at(war.alliances[WarState::Attacker]);
    const AllianceState& defender = realm.part<AlliancesState>().all.at(war.alliances[WarState::Defender]);
    switch (war.phase) {
    case WarState::Declared:
        // The deadline is checked first, so a declaration that ran out while the server was off
        // counts as unanswered, even if the server plays the leader now.
        if (war.endsAt <= now) {
            tellThatItIsTooLate(realm, attacker, defender, now);
            // A refusal erases the war, so nothing may touch `war` between here and the return.
            answerWar(realm, attacker, defender, false, now);
        } else if (!playingLeader(realm, defender))
            answerWar(realm, attacker, defender, true, now);
        else
            war.nextAt = war.endsAt;
        return;
    case WarState::Ready:
        return enter(realm, war, WarState::Fighting, now);
    case WarState::Fighting:
        // The server was off, so the war goes on for the time that was left. With a new half hour, it would never end for players
        // who play less than that a day.
        if (const int late = now - war.nextAt; late > longestWait) {
            // If a step was due at 1000 and comes at 4600, it is 3600 seconds late. A war that
            // should have ended at 1900 now ends at 5500, so the 900 seconds that were left are
            // still to be fought.
            war.endsAt += late;
            tellBoth(realm, war.alliances, now);
        }
        if (war.endsAt > now) {
            // The last step falls on the war's end: with 40 seconds left, it comes in 40 seconds,
            // not in 90.
            war.nextAt = std::min(now + pause, war.endsAt);
            return sendMembers(realm, war, now);
        }
        // The result is written first, as end erases the war from which it is read.
        reportEnd(realm, war, now);
        end(realm, war, now);
    }
}

// From time to time, an alliance that the server leads declares war on this one, if a player leads it and is online.
void challengePlayers(RealmState& realm, AllianceState& alliance, int now)
{
    constexpr int first = 900, interval = 4 * 3600;
    int& at = alliance.battle.challengedAt;
    // An alliance seen for the first time gets a time in the past, so that its first challenge is
    // due after 900 seconds and not after four hours: at 100000, this becomes 86500, and 86500 +
    // 14400 is 100900.
    if (at == 0)
        at = now + first - interval;
    const PlayerState* leader = playingLeader(realm, alliance);
    // While the leader is away, the time stays as it is, so an overdue challenge comes once he is
    // online.
    if (at + interval > now || !leader || !realm.isPlayed(*leader))
        return;
    // The time is set even if there is no rival, so the next try comes four hours later in that
    // case too.
    at = now;
    std::vector<const AllianceState*> rivals;
    // Alliances with a war or an open declaration against this one are left out, which keeps to
    // one war for each pair. This alliance can't be its own rival, since liveInWars calls this
    // only for those that the server doesn't lead.
    for (const auto& [id, other] : realm.part<AlliancesState>().all)
        if (other.isLedByServer && !areAtWar(realm, alliance.id, id))
            rivals.push_back(&other);
    // Each interval of four hours moves on to the next rival in the list, and begins again after
    // the last.
    if (!rivals.empty())
        declareWar(realm, *rivals[static_cast<std::size_t>(now / interval) % rivals.size()], alliance, now);
}

} // namespace

// The text has four numbers and then the battle's id, with 0 for numbers that the report lacks. A
// war's end with 3 victories and 35 points against 1 and 12 gives "3,35,1,12,0".
std::string WarReportState::info() const
{
    constexpr std::size_t most = 4;
    std::string text;
    for (std::size_t i = 0; i < most; ++i)
        text += std::to_string(i < numbers.size() ? numbers[i] : 0) + ",";
    return text + std::to_string(battle);
}

// True from the declaration on, not only while the two fight.
bool areAtWar(const RealmState& realm, int alliance, int other)
{
    return std::ranges::any_of(
        realm.part<AllianceBattlesState>().wars, [=](const WarState& war) { return war.isBetween(alliance, other); });
}

// Enters the war without checking whether there is one already, and takes no gems: both are up to
// the caller. The phase stays at its default, Declared.
void declareWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, int now)
{
    // The first step comes after 20 seconds. If the server plays the defender's leader, advance
    // accepts then; if a player leads, it only moves nextAt to the deadline.
    realm.part<AllianceBattlesState>().wars.push_back(
        { .alliances = { attacker.id, defender.id }, .payer = attacker.leader(), .endsAt = now + timeToAnswer, .nextAt = now + patience });
    if (const PlayerState* leader = playingLeader(realm, defender))
        askLeader(realm, *leader, attacker, now + timeToAnswer, now);
    tellBoth(realm, { attacker.id, defender.id }, now);
}

// Goes by the id in the letter, so a new name doesn't matter. The result is null if that alliance
// no longer exists.
const AllianceState* whoDeclares(const RealmState& realm, const MailState& declaration)
{
    auto found = std::ranges::find_if(
        realm.part<AlliancesState>().all, [&](const auto& entry) { return targetFor(entry.second) == declaration.target; });
    return found == realm.part<AlliancesState>().all.end() ? nullptr : &found->second;
}

// Carries open declarations over to a new leader, since the letter went to the one before him.
// Wars that have been accepted, or that this alliance declared itself, stay as they are.
void askNewLeader(RealmState& realm, const AllianceState& alliance, int leaderId, int now)
{
    const PlayerState* leader = realm.find(leaderId);
    for (WarState& war : realm.part<AllianceBattlesState>().wars) {
        const AllianceState* attacker = realm.part<AlliancesState>().find(war.alliances[WarState::Attacker]);
        if (war.phase != WarState::Declared || war.alliances[WarState::Defender] != alliance.id || !attacker)
            continue;
        if (!leader || leader->past == Past::Stranger) {
            // advance may have set the next step to the deadline, because a player led the
            // alliance. Now that the server answers, the step is moved up to 20 seconds from now,
            // unless it comes sooner anyway.
            war.nextAt = std::min(war.nextAt, now + patience);
            continue;
        }
        // A player who led the alliance before may still have the letter. The deadline and the
        // attacker's id tell it from letters about other wars.
        bool isAsked = std::ranges::any_of(mailsOf(*leader), [&](const MailState& mail) {
            return mail.type == MailType::WarDeclaration && mail.endsAt == war.endsAt && mail.target == targetFor(*attacker);
        });
        if (!isAsked)
            askLeader(realm, *leader, *attacker, war.endsAt, now);
    }
}

// Settles a declaration, for a player's answer as well as for the server's and for one that came
// too late. Without a war in the phase Declared nothing happens, so a second answer neither
// restarts the war nor pays twice.
void answerWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, bool isAccepted, int now)
{
    WarState* war = find(realm, attacker.id, defender.id);
    if (!war || war->phase != WarState::Declared)
        return;
    // The price counts as spent only now that it can't come back any more. Leaders whom the server
    // plays are left out, as in payBack.
    if (isAccepted) {
        if (const PlayerState* payer = realm.find(war->payer); payer && payer->past != Past::Stranger)
            realm.changeable(*payer).countSpentGems(priceOfWar());
        return enter(realm, *war, WarState::Ready, now);
    }
    // The refund reads who paid from the war, so it has to come before end.
    payBack(realm, *war, attacker, defender, now);
    end(realm, *war, now);
}

// Ends all wars of an alliance that is dismissed. It has to run while the alliance still exists,
// since its name goes into the letters.
void giveUpWars(RealmState& realm, const AllianceState& alliance, int now)
{
    // The loop runs over a copy, because end and answerWar erase from the list.
    for (const WarState& war : std::vector(realm.part<AllianceBattlesState>().wars)) {
        if (std::ranges::count(war.alliances, alliance.id) == 0)
            continue;
        const AllianceState& other
            = realm.part<AlliancesState>().all.at(war.alliances[1 - static_cast<std::size_t>(war.sideOf(alliance.id))]);
        // A declaration that this alliance hasn't answered counts as refused, so the attacker gets
        // his gems back. In all other cases, the other side's players get a notice instead, and
        // the war ends without a result.
        if (war.phase == WarState::Declared && war.sideOf(alliance.id) == WarState::Defender) {
            answerWar(realm, other, alliance, false, now);
            continue;
        }
        for (PlayerState* reader : readersOf(realm, other))
            deliver(*reader,
                MailState::notice(
                    alliance.name + " is no more", alliance.name + " was dismissed, and so there is no war with it any more.", now));
        end(realm, war, now);
    }
}

// Counts a battle between two players if their alliances are fighting each other. Battles before
// the war begins, and those of players without an alliance, change nothing.
void countInWar(RealmState& realm, const PlayerState& attacker, const PlayerState& defender, const Battle& battle, int now)
{
    const AllianceState* own = realm.part<AlliancesState>().of(attacker.id);
    const AllianceState* other = realm.part<AlliancesState>().of(defender.id);
    // Either side of the war may have attacked here; report sorts that out.
    WarState* war = own && other ? find(realm, own->id, other->id) : nullptr;
    if (war && war->phase == WarState::Fighting)
        report(realm, *war, { &attacker, &defender }, battle, now);
}

void writeWars(IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now)
{
    // The wars are collected first, since their number is written ahead of them. A war whose other
    // alliance is gone doesn't get into the list, so the number fits what follows.
    std::vector<std::pair<const WarState*, const AllianceState*>> wars; // each war, and the alliance on the other side
    for (const WarState& war : realm.part<AllianceBattlesState>().wars)
        for (const auto& [id, other] : realm.part<AlliancesState>().all)
            if (war.isBetween(alliance.id, id))
                wars.emplace_back(&war, &other);
    buffer.writeShort(static_cast<int>(wars.size()));
    for (auto [war, other] : wars) {
        buffer.writeUtf(other->name);
        for (int sid : other->banner)
            buffer.writeShort(sid);
        buffer.writeByte(war->phase);
        // The game gets the seconds that are left, not a point in time.
        buffer.writeInt(war->endsAt - now);
    }
}

// Sends the whole list each time, not just the change, so a war that is over vanishes from the
// game by being absent.
void tellWars(RealmState& realm, const AllianceState& alliance, int now)
{
    AllianceNews(realm, alliance, now).tell(AlliancePush::Wars, [&](IoBuffer& push) { writeWars(push, realm, alliance, now); });
}

void liveInWars(RealmState& realm, int now)
{
    // `now` is in the past while the server makes up for the time that it was off. Nobody could sail for his alliance then, so
    // wars wait. Only a war's beginning doesn't, since fleets are already on their way.
    const bool isPresent = now + longestWait >= client::currentTimeSeconds();
    auto isGone = [&](int alliance) { return !realm.part<AlliancesState>().all.contains(alliance); };
    // The loop runs over a copy, as steps can erase wars. Each war is then looked up in the real
    // list, since changes to the copy would be lost.
    for (const WarState& before : std::vector(realm.part<AllianceBattlesState>().wars))
        if (std::ranges::any_of(before.alliances, isGone))
            end(realm, before, now);
        else if (WarState* war = find(realm, before.alliances[0], before.alliances[1]);
                 (isPresent || war->phase == WarState::Ready) && war->nextAt <= now)
            advance(realm, *war, now);
    // Challenges come after the steps, so a war that has just ended no longer keeps its two
    // alliances from a new one.
    for (auto& [id, alliance] : realm.part<AlliancesState>().all)
        if (!alliance.isLedByServer)
            challengePlayers(realm, alliance, now);
}

// Tells when liveInWars has something to do next; the largest int means that there is no war.
// Challenges aren't counted here.
int nextInWars(const RealmState& realm)
{
    int next = std::numeric_limits<int>::max();
    for (const WarState& war : realm.part<AllianceBattlesState>().wars)
        next = std::min(next, war.phase == WarState::Ready ? war.nextAt : std::max(war.nextAt, now()));
    return next;
}

} // namespace practice
