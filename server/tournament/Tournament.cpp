/*
 * Runs the tournament on the server's clock: qualifying fights, six stages of finals, rewards,
 * then the next tournament. advanceTournament compares the due time of the cup's next step with
 * the clock, and happen passes a due step to qualify, beginStage, endStage or begin. They share
 * the realm's CupState, with the step counter, the finalists and their stages, and each player's
 * TournamentState, with his fleets, bets and reports. Steps must run in order, since a stage takes
 * its seats from the winners of the one before. The write functions put this state into pushes and
 * replies.
 */
#include "server/tournament/Tournament.h"

#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "kit/timeKit.h"
#include "server/LocalTime.h"
#include "server/Realm.h"
#include "server/RealmState.h"
#include "server/mail/MailboxState.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/tasks/Deeds.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

using client::IoBuffer;

// Must stay 2 to the power of Timetable::stages: 64 seats halve to 32, 16, 8, 4 and 2, and the
// sixth stage leaves one winner.
constexpr int finalistCount = 64;
constexpr int qualifyingRounds = 3; // each takes a minute
constexpr int fightsARound = 8;
// 12 of the 24 fights. The one without an opponent counts too, so 11 wins in real fights are
// enough.
constexpr int winsToPass = qualifyingRounds * fightsARound / 2;
constexpr int finalEight = 4; // the stage in which eight captains are left, who share one bracket from then on

// The steps of a tournament: the qualifying rounds, the beginning and the end of each stage, and the end
constexpr int firstStageStep = qualifyingRounds;
constexpr int lastStep = firstStageStep + 2 * Timetable::stages;

// Gives the second at which a step is due. Steps 0 to 2 fall at the end of a qualifying round's
// minute. Steps 2 and 3 share one time, and the counter's order makes the last round run before
// the first stage begins. Step 6 lies 3 after the first stage step: the stage is 1 + 3 / 2 = 2,
// and the odd remainder means the end of its fight.
int timeOf(const CupState& cup, int step)
{
    Timetable times(cup);
    if (step < firstStageStep)
        return times.qualifyingBegins + (step + 1) * secondsAMinute;
    if (step == lastStep)
        return times.ends();
    int stage = 1 + (step - firstStageStep) / 2;
    return (step - firstStageStep) % 2 == 0 ? times.stageBegins(stage) : times.fightEnds(stage);
}

void writePairing(const RealmState& realm, const PairingState& pairing, IoBuffer& buffer)
{
    buffer.writeInt(pairing.id);
    buffer.writeInt(pairing.at);
    buffer.writeByte(pairing.result);
    for (bool wins : pairing.firstWins)
        buffer.writeBoolean(wins);
    for (int id : { pairing.first, pairing.second }) {
        CaptainState captain = id ? captainOf(realm, id) : CaptainState();
        for (const std::string* text : { &captain.name, &captain.server, &captain.country })
            buffer.writeUtf(*text);
    }
    for (int lost : pairing.lost)
        buffer.writeShort(lost);
    // The share of its ships that each side has lost. The minimum of 1 avoids a division by zero
    // for a side that sent none.
    for (std::size_t side : { 0U, 1U })
        buffer.writeFloat(static_cast<float>(pairing.lost[side]) / static_cast<float>(std::max(pairing.sailed[side], 1)));
}

template <class List, class Write> void writeList(IoBuffer& buffer, const List& list, Write write)
{
    buffer.writeShort(static_cast<int>(list.size()));
    for (const auto& item : list)
        write(item);
}

void writePairings(const RealmState& realm, const std::vector<PairingState>& pairings, IoBuffer& buffer)
{
    writeList(buffer, pairings, [&](const PairingState& pairing) { writePairing(realm, pairing, buffer); });
}

void writeBrief(const CupState& cup, IoBuffer& buffer)
{
    Timetable times(cup);
    int stage = stageOf(cup);
    buffer.writeBoolean(true);
    // Before the finals the stage is 0, and fightBegins(0) would lie in the middle of qualifying,
    // 570 seconds after the start. The minimum of 1 gives the first stage's times instead.
    for (int value : { cup.startsAt, times.ends(), times.enrolmentBegins, times.enrolmentEnds, times.qualifyingBegins, times.qualifyingEnds,
             lowestTournamentLevel, times.fightBegins(std::max(stage, 1)), times.fightEnds(std::max(stage, 1)), stage })
        buffer.writeInt(value);
}

void writeChallengers(const CupState& cup, IoBuffer& buffer)
{
    writeList(buffer, cup.finalists, [&](const CaptainState& captain) {
        buffer.writeInt(captain.id);
        for (const std::string* text : { &captain.name, &captain.server, &captain.country, &captain.picture })
            buffer.writeUtf(*text);
        buffer.writeInt(captain.power);
        buffer.writeInt(captain.won);
    });
}

// Writes the brackets: one for each of the first three stages, and a single one for all later stages.
void writeMatches(const RealmState& realm, IoBuffer& buffer)
{
    const std::vector<CupStageState>& stages = realm.part<CupState>().stages;
    int matches = std::min(stageOf(realm.part<CupState>()), finalEight);
    buffer.writeShort(matches);
    for (int match = 1; match <= matches; ++match) {
        auto first = static_cast<std::size_t>(match - 1);
        std::vector<PairingState> pairings = stages[first].pairings;
        // The fourth bracket grows with the later stages: 4 pairings, then 2 more, then 1 more, so
        // 7 in the end. Its seats remain those of the eight captains with whom stage 4 began.
        for (std::size_t later = first + 1; match == finalEight && later < stages.size(); ++later)
            pairings.insert(pairings.end(), stages[later].pairings.begin(), stages[later].pairings.end());
        buffer.writeShort(match);
        buffer.writeInt(static_cast<int>(stages[first].seats.size()));
        for (int seat : stages[first].seats)
            buffer.writeInt(seat);
        buffer.writeInt(static_cast<int>(pairings.size()));
        for (const PairingState& pairing : pairings)
            writePairing(realm, pairing, buffer);
    }
}

void writeRewardStatuses(const PlayerState& player, IoBuffer& buffer)
{
    buffer.writeByte(tournamentOf(player).betReward);
    buffer.writeByte(tournamentOf(player).rankReward);
}

void writeAllRewards(const PlayerState& player, IoBuffer& buffer)
{
    // Type 0 for the bets and 1 to 8 for the places, as tournamentRewards understands them.
    constexpr int types = 9;
    buffer.writeShort(types);
    for (int type = 0; type < types; ++type) {
        buffer.writeShort(type);
        writeRewards(buffer, tournamentRewards(player, type));
    }
}

std::vector<const PlayerState*> watchers(const RealmState& realm)
{
    std::vector<const PlayerState*> all;
    for (const PlayerState* player : realm.everybody())
        if (player->level >= lowestTournamentLevel && realm.isPlayed(*player))
            all.push_back(player);
    return all;
}

template <class Write> void tellAll(const RealmState& realm, int type, Write write)
{
    for (const PlayerState* player : watchers(realm))
        realm.push(*player, pushOf(ClientPort::tournament, type, [&](IoBuffer& push) { write(*player, push); }));
}

// Sends the finals as a whole rather than what has changed, so call it after the cup is up to
// date.
void tellFinals(const RealmState& realm)
{
    tellAll(realm, TournamentPush::Brief, [&](const PlayerState&, IoBuffer& push) { writeBrief(realm.part<CupState>(), push); });
    tellAll(
        realm, TournamentPush::Challengers, [&](const PlayerState&, IoBuffer& push) { writeChallengers(realm.part<CupState>(), push); });
    tellAll(realm, TournamentPush::Matches, [&](const PlayerState&, IoBuffer& push) { writeMatches(realm, push); });
}

std::vector<PlayerState*> enrolled(const RealmState& realm)
{
    std::vector<PlayerState*> all;
    // A saved attack fleet marks a participant. Saving either kind of fleet fills both, so a look
    // at one is enough.
    for (const PlayerState* player : realm.everybody())
        if (!tournamentOf(*player).attack.empty())
            all.push_back(&realm.changeable(*player));
    return all;
}

PairingState pair(CupState& cup, int at, int first, int second)
{
    // Ids go on counting from one tournament to the next, because begin carries lastPairing over.
    // The seed follows from the start and the id alone: a start that ends in 12340 and id 20 give
    // 12340 + 20 * 13 = 12600.
    int id = ++cup.lastPairing;
    return { .id = id, .at = at, .first = first, .second = second, .seed = cup.startsAt % 100000 + id * 13 };
}

// Counts for the player's tasks how many ships he has sunk in the pairing, and whether he has won it.
void countDuel(PlayerState& player, const PairingState& pairing)
{
    if (!pairing.second)
        return;
    const bool isFirst = pairing.first == player.id;
    // Each side's entry holds its own losses, so what a player has sunk stands under the other
    // side's index.
    note(player, Deed::Sinking, pairing.lost[isFirst ? 1 : 0]);
    if (pairing.result == (isFirst ? PairingState::FirstWon : PairingState::SecondWon))
        note(player, Deed::Duel);
}

// Fights one round of eight for each participant. The fights are dated back over the minute that
// ends with the step, from 56 to 7 seconds before it. A pairing is copied for the push after it
// has been fought, since the push has to show the result.
void qualify(RealmState& realm, int at)
{
    constexpr int alone = 13; // index of the qualifying fight that each player wins without an opponent
    std::vector<PlayerState*> players = enrolled(realm);
    std::map<int, std::vector<PairingState>> fought;
    for (PlayerState* player : players) {
        TournamentState& own = tournamentOf(*player);
        for (int fightOfRound = 0; fightOfRound < fightsARound; ++fightOfRound) {
            // The length of the list numbers the fights through all rounds, from 0 to 23, so
            // number 13 comes up once, in the second round. Without the player's id, players of
            // one level would ask for the same opponents.
            int number = static_cast<int>(own.qualifying.size());
            int opponent = number == alone ? 0 : captainNear(player->level, number + player->id);
            own.qualifying.push_back(pair(realm.part<CupState>(), at - (fightsARound - fightOfRound) * 7, player->id, opponent));
            fight(realm, own.qualifying.back());
            countDuel(*player, own.qualifying.back());
            fought[player->id].push_back(own.qualifying.back());
        }
        own.hasNewReports = true;
    }
    for (const PlayerState* player : watchers(realm))
        if (fought.contains(player->id))
            realm.push(*player, pushOf(ClientPort::tournament, TournamentPush::Reports, [&](IoBuffer& push) {
                writePairings(realm, fought[player->id], push);
            }));
}

void chooseFinalists(RealmState& realm)
{
    CupState& cup = realm.part<CupState>();
    std::vector<CaptainState> finalists;
    // All seats get an invented captain first, so the bracket is full however few players pass.
    for (int seat = 0; seat < finalistCount; ++seat) {
        CaptainState captain = captainOf(realm, finalistOf(cup, seat));
        captain.power = powerOf(captain.id);
        finalists.push_back(captain);
    }
    // Players who pass take seats 5, 16, 27, 38, 49, 60, 7 and so on. The first six sit in
    // different groups of four and can't meet in the first stage. As 11 and 64 share no factor, no
    // seat repeats within 64 players.
    std::size_t seat = 5;
    for (PlayerState* player : enrolled(realm)) {
        // The player stands first in all his qualifying pairings, so FirstWon means that he has
        // won.
        const auto victories = std::ranges::count(tournamentOf(*player).qualifying, PairingState::FirstWon, &PairingState::result);
        const bool isThrough = victories >= winsToPass;
        if (player->past != Past::Stranger)
            deliver(*player,
                MailState::notice("Servers' tournament",
                    isThrough ? "You're through to the finals! Before each round you can change your fleets."
                              : "You didn't make it to the finals this time.",
                    Timetable(cup).qualifyingEnds));
        if (!isThrough)
            continue;
        finalists[seat % finalistCount] = captainOf(realm, player->id);
        seat += 11;
    }
    cup.finalists = std::move(finalists);
}

// Ids of the winners, in the order of the pairings
std::vector<int> winnersOf(const CupStageState& stage)
{
    // Any result other than FirstWon counts for the second captain, so the stage must have been
    // fought before this is called.
    std::vector<int> winners;
    for (const PairingState& pairing : stage.pairings)
        winners.push_back(pairing.result == PairingState::FirstWon ? pairing.first : pairing.second);
    return winners;
}

// Of each four captains, the first one meets the third, and the second one meets the fourth. The last four meet their neighbours.
void beginStage(RealmState& realm, int)
{
    // Sets up the pairings without fighting them, which leaves players time to change their fleets
    // until endStage. The new stage is appended last: until then stages.back() is the previous
    // stage, and the new one's number is the size plus 1.
    CupState& cup = realm.part<CupState>();
    if (cup.stages.empty())
        chooseFinalists(realm);
    CupStageState stage;
    if (cup.stages.empty())
        for (const CaptainState& captain : cup.finalists)
            stage.seats.push_back(captain.id);
    else
        stage.seats = winnersOf(cup.stages.back());
    const std::vector<int>& seats = stage.seats;
    int fightAt = Timetable(cup).fightBegins(static_cast<int>(cup.stages.size()) + 1);
    // Eight seats give the pairings 0-2, 1-3, 4-6 and 5-7, and the winners in this order are the
    // next stage's seats. Four seats give 0-1 and 2-3, and two give 0-1, where i + 2 would be out
    // of range.
    for (std::size_t i = 0; i < seats.size(); i += 4) {
        if (seats.size() <= 4) {
            for (std::size_t seat = 0; seat < seats.size(); seat += 2)
                stage.pairings.push_back(pair(cup, fightAt, seats[seat], seats[seat + 1]));
            break;
        }
        stage.pairings.push_back(pair(cup, fightAt, seats[i], seats[i + 2]));
        stage.pairings.push_back(pair(cup, fightAt, seats[i + 1], seats[i + 3]));
    }
    cup.stages.push_back(std::move(stage));
    tellFinals(realm);
}

void giveOut(RealmState& realm)
{
    constexpr int champion = 1, championsTitle = 19, titleLasts = 7 * secondsADay;
    for (const PlayerState* known : realm.everybody()) {
        const TournamentState& tournament = tournamentOf(*known);
        if (tournament.attack.empty() && tournament.bets.empty())
            continue;
        PlayerState& player = realm.changeable(*known);
        TournamentState& own = tournamentOf(player);
        // Bets can be claimed if they won something, but a participant has a place in any case, if
        // only that of qualifying.
        own.betReward = tournamentRewards(player, 0).empty() ? TournamentState::NotClaimable : TournamentState::Claimable;
        own.rankReward = own.attack.empty() ? TournamentState::NotClaimable : TournamentState::Claimable;
        if (!own.attack.empty() && placeReward(player) == champion)
            winTitle(player, championsTitle, realm.clock + titleLasts);
    }
    tellAll(realm, TournamentPush::Rewards, writeAllRewards);
    tellAll(realm, TournamentPush::RewardStatuses, writeRewardStatuses);
}

void endStage(RealmState& realm, int)
{
    CupState& cup = realm.part<CupState>();
    CupStageState& stage = cup.stages.back();
    for (PairingState& pairing : stage.pairings) {
        fight(realm, pairing);
        for (int captain : { pairing.first, pairing.second })
            if (const PlayerState* player = isPlayer(captain) ? realm.find(captain) : nullptr)
                countDuel(realm.changeable(*player), pairing);
    }
    // The counts must rise before tellFinals and giveOut, which read them. The search isn't
    // checked for failure: seats go back to the finalists, so entries there must keep their ids
    // throughout the finals.
    for (int winner : winnersOf(stage))
        ++std::ranges::find(cup.finalists, winner, &CaptainState::id)->won;
    tellFinals(realm);
    if (stageOf(cup) == Timetable::stages)
        giveOut(realm);
}

// Names of the places, as the page with their rewards has them
constexpr const char* placeNames[] { "champion", "second place", "last 4", "last 8", "last 16", "last 32", "last 64", "qualifying" };

// Mails the rewards that players haven't taken. If a pause of the server has broken the tournament off, players get the reward
// for the place that they had reached, and get back their stakes on captains who were still in it. Other stakes are lost:
// otherwise a player could save them by closing the game as soon as his captain is out.
void mailRest(const RealmState& realm, int now)
{
    const std::vector<CaptainState>& finalists = realm.part<CupState>().finalists;
    int mostWon = 0; // rounds won by the captains who are still in the tournament
    for (const CaptainState& captain : finalists)
        mostWon = std::max(mostWon, captain.won);
    // Six rounds won means that the final has been fought. Otherwise the highest count marks those
    // still in: after a break in stage 4 they have won 3, and a player among them gets place 1 + 6
    // - 3 = 4, "last 8".
    const bool isDecided = mostWon == Timetable::stages;
    for (const PlayerState* player : realm.everybody()) {
        const TournamentState& own = tournamentOf(*player);
        std::vector<RewardState> rewards, places;
        if (own.betReward == TournamentState::Claimable)
            rewards = tournamentRewards(*player, 0);
        std::string won;
        // If the tournament was broken off, giveOut hasn't run and rankReward can't tell who is
        // owed something. Participants are then paid by their place, provided that the finalists
        // had been chosen.
        if (own.rankReward == TournamentState::Claimable || (!isDecided && !finalists.empty() && !own.attack.empty())) {
            places = tournamentRewards(*player, placeReward(*player));
            won = std::string("Your place: ") + placeNames[placeReward(*player) - 1] + ". ";
        }
        std::ranges::copy(places, std::back_inserter(rewards));
        for (auto [captain, stake] : own.bets)
            if (!isDecided && captainOf(realm, captain).won == mostWon)
                rewards.push_back({ RewardType::Gems, stake });
        if (!rewards.empty())
            mailRewards(realm.changeable(*player), "From the tournament",
                isDecided         ? won + "The next one begins, and this was still waiting for you."
                    : won.empty() ? "It was broken off. Stakes on captains who were still in it come back to you."
                                  : won + "The tournament was broken off, but this is still yours.",
                rewards, now);
    }
}

void begin(RealmState& realm, int now)
{
    // The mails need the old finalists, so they go out before the cup is replaced. Fields that
    // aren't named here, such as step and stages, return to their defaults. The higher number is
    // how tell recognises a tournament that a player hasn't received.
    CupState& cup = realm.part<CupState>();
    mailRest(realm, now);
    cup = { .number = cup.number + 1, .startsAt = now / secondsAMinute * secondsAMinute, .lastPairing = cup.lastPairing };
    tellAll(realm, TournamentPush::Everything, writeTournament);
}

void happen(RealmState& realm, int step, int at)
{
    // The next tournament counts from the realm's clock and not from the due time, so it doesn't
    // begin in the past after a pause.
    if (step == lastStep)
        return begin(realm, realm.clock);
    if (step < firstStageStep)
        return qualify(realm, at);
    (step - firstStageStep) % 2 == 0 ? beginStage(realm, at) : endStage(realm, at);
}

} // namespace

// The later times build on the earlier ones, so the members must stay declared in this order.
// Enrolment runs from 60 to 420 seconds after the start, and qualifying from 480 to 660.
Timetable::Timetable(const CupState& cup)
    : enrolmentBegins(cup.startsAt + secondsAMinute)
    , enrolmentEnds(cup.startsAt + 7 * secondsAMinute)
    , qualifyingBegins(enrolmentEnds + secondsAMinute)
    , qualifyingEnds(qualifyingBegins + qualifyingRounds * secondsAMinute)
{
}

int stageOf(const CupState& cup) { return static_cast<int>(cup.stages.size()); }

bool canSaveFleets(const PlayerState& player, int now)
{
    const CupState& cup = player.realm->part<CupState>();
    Timetable times(cup);
    // Anybody may save during enrolment. In the finals participants may do so from the beginning
    // of a stage until its fight: in stage 2 from 840 to 930 seconds after the start. It's closed
    // in between, so fleets can't change during a fight.
    if (now >= times.enrolmentBegins && now <= times.enrolmentEnds)
        return true;
    int stage = stageOf(cup);
    return stage > 0 && now <= times.fightBegins(stage) && !tournamentOf(player).attack.empty();
}

// Bets close before the first fight of the finals, 750 seconds after the start, when no finalist
// has won a round yet.
bool canBet(const CupState& cup, int now) { return stageOf(cup) == 1 && now <= Timetable(cup).fightBegins(1); }

void beginTournaments(RealmState& realm, int now) { begin(realm, now); }

// Nothing is fought while the server makes up for a pause. If the tournament has ended meanwhile, the next one begins.
void advanceTournament(RealmState& realm, int now)
{
    if (now + secondsAMinute < client::currentTimeSeconds())
        return;
    CupState& cup = realm.part<CupState>();
    // Skips all steps that were missed, so the old tournament is broken off and begin settles it.
    // After a shorter pause, the loop below catches up step by step.
    if (now > Timetable(cup).ends())
        cup.step = lastStep;
    while (timeOf(cup, cup.step) <= now) {
        // The counter moves on before the step happens, because begin replaces the whole cup. An
        // increment afterwards would change the new tournament's step.
        int step = cup.step++;
        happen(realm, step, timeOf(cup, step));
    }
}

void followFinalist(RealmState& realm, const PlayerState& player)
{
    auto finalist = std::ranges::find(realm.part<CupState>().finalists, player.id, &CaptainState::id);
    if (finalist == realm.part<CupState>().finalists.end())
        return;
    CaptainState now = captainOf(player);
    // The captain made from the player doesn't bring the rounds he has won. Without them he would
    // drop to a lower place, and bets on him would lose their value.
    now.won = finalist->won;
    *finalist = now;
    tellFinals(realm);
}

// When the tournament's next step is due: now, if it has come late because of a pause of the server.
int nextInTournament(const RealmState& realm) { return std::max(timeOf(realm.part<CupState>(), realm.part<CupState>().step), now()); }

// Type 0 pays the player's bets: the stake on the captain in second place, and twice the stake on the champion.
std::vector<RewardState> tournamentRewards(const PlayerState& player, int type)
{
    constexpr int secondPlace = 5; // rounds that the captain in second place has won
    constexpr const char* byPlace[] { "7,1000:5,500000:10,1000", "7,600:5,300000:10,600", "7,400:5,200000:10,400", "7,250:5,150000:10,300",
        "7,150:5,100000:10,200", "7,100:5,80000:10,150", "7,60:5,60000:10,100", "7,20:5,30000:10,50" };
    // The table starts with the champion at index 0, so type 8 is the last valid one.
    if (type > 0)
        return grown(rewardsIn(byPlace[type - 1]), player.level);
    std::int64_t won = 0;
    // A stake of 500 pays 500 * (5 - 5 + 1) = 500 on second place and 1000 on the champion. Before
    // the final both remaining captains have won 5, so the result is settled only after the last
    // stage.
    for (auto [captain, stake] : tournamentOf(player).bets)
        if (CaptainState known = captainOf(*player.realm, captain); known.won >= secondPlace)
            won += static_cast<std::int64_t>(stake) * (known.won - secondPlace + 1);
    return won ? std::vector<RewardState> { { RewardType::Gems, won } } : std::vector<RewardState>();
}

int placeReward(const PlayerState& player)
{
    constexpr int notInFinals = 8;
    const std::vector<CaptainState>& finalists = player.realm->part<CupState>().finalists;
    auto own = std::ranges::find(finalists, player.id, &CaptainState::id);
    // The champion has won 6 and gets 1 + 6 - 6 = 1. A finalist who lost his first fight gets 7,
    // and 8 is left for those who never reached the finals.
    return own == finalists.end() ? notInFinals : 1 + Timetable::stages - own->won;
}

void writeBets(const PlayerState& player, IoBuffer& buffer)
{
    writeList(buffer, tournamentOf(player).bets, [&](const auto& bet) {
        buffer.writeInt(bet.first);
        buffer.writeInt(bet.second);
    });
}

// The values carry no names, so their order is the format and has to stay as it is. The same
// layout serves the push of a new tournament and the player's record.
void writeTournament(const PlayerState& player, IoBuffer& buffer)
{
    const RealmState& realm = *player.realm;
    const TournamentState& own = tournamentOf(player);
    writeBrief(realm.part<CupState>(), buffer);
    writeFleets(buffer, own.defence);
    writeFleets(buffer, own.attack);
    writePairings(realm, own.qualifying, buffer);
    writeChallengers(realm.part<CupState>(), buffer);
    writeMatches(realm, buffer);
    writeBets(player, buffer);
    buffer.writeInt(own.attack.empty() ? 0 : player.id);
    writeRewardStatuses(player, buffer);
    writeAllRewards(player, buffer);
    CaptainState self = captainOf(realm, player.id);
    buffer.writeUtf(self.server);
    buffer.writeUtf(self.country);
    buffer.writeBoolean(own.hasNewReports);
}

} // namespace practice
