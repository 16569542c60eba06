// The king of the server: everybody can fight for his crown. Ships come home unharmed, and points open chests.

#include "common/ClientPort.h"
#include "common/FightKind.h"
#include "common/GemsAMinute.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/activities/Week.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/KingNews.h"
#include "server/mail/MailboxState.h"
#include "server/mail/RewardMail.h"
#include "server/marquee/RunningNews.h"
#include "server/officers/OfficersState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"
#include "server/titles/TitlesState.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(CrownState& crown, Archive field)
{
    field("king", crown.king);
    field("fleets", crown.fleets);
    field("contest", crown.contest);
    field("endsAt", crown.endsAt);
    field("rivalAt", crown.rivalAt);
}

// hasNews isn't kept; it only has to last until the next tell.
template <class Archive> void fields(CrownFighterState& fighter, Archive field)
{
    field("contest", fighter.contest);
    field("points", fighter.points);
    field("chests", fighter.chests);
    field("waitsUntil", fighter.waitsUntil);
    field("supportDay", fighter.supportDay);
}

namespace {

using client::IoBuffer;

// In seconds: three hours of fighting, then ten minutes without. The next contest is due 3 hours
// and 10 minutes after the last one began.
constexpr int contestLength = 3 * 3600, pauseLength = 600;
constexpr int secondsBetweenFights = 600, secondsBetweenRivals = 600;
// Points go to the game in a single byte, which holds no more than this.
constexpr int mostPoints = 255;
constexpr int chests = 3;
constexpr int wholeLife = 100; // all of the king's ships, in percent

const Template& rules() { return Catalog::shipped().rules("roleFactory"); }

// A king of 0 means that nobody wears the crown.
const PlayerState* kingOf(const RealmState& realm)
{
    return realm.part<CrownState>().king ? realm.find(realm.part<CrownState>().king) : nullptr;
}

void writeKing(const RealmState& realm, IoBuffer& buffer, int time)
{
    const CrownState& crown = realm.part<CrownState>();
    const PlayerState* king = kingOf(realm);
    // During the pause endsAt has passed, and the game gets 0 instead of a negative time.
    buffer.writeInt(std::max(crown.endsAt - time, 0));
    buffer.writeBoolean(king != nullptr);
    // Without a king the message ends here; the false before it tells the game that nothing
    // follows about him.
    if (!king)
        return;
    buffer.writeUtf(king->name);
    buffer.writeUtf("");
    buffer.writeShort(king->headSid);
    buffer.writeShort(king->frameSid);
    buffer.writeShort(king->part<TitlesState>().worn);
    buffer.writeInt(king->fightScore);
    buffer.writeByte(static_cast<int>(crown.fleets.size()));
    for (const FleetState& fleet : crown.fleets) {
        buffer.writeShort(fleet.sid);
        buffer.writeShort(fleet.count);
        buffer.writeByte(fleet.slot);
        buffer.writeUtf(std::to_string(fleet.sid)); // only the sid: the game's tip on this ship then lacks what the king's research adds
    }
    // A Stranger gets his officers from withCrew instead of his own state. They are held in a
    // local object because crew points into it until the loop below is done.
    const OfficersState officers = king->past == Past::Stranger ? withCrew(*king).part<OfficersState>() : king->part<OfficersState>();
    std::vector<const OfficerState*> crew = officers.inFleet();
    buffer.writeByte(static_cast<int>(crew.size()));
    for (const OfficerState* officer : crew) {
        buffer.writeBoolean(true);
        buffer.writeShort(officer->sid);
        buffer.writeByte(officer->rank);
        buffer.writeByte(officer->level);
        // Locations in the fleet count from 1 here and from 0 in the message.
        buffer.writeByte(officer->location - 1);
        buffer.writeByte(static_cast<int>(officer->superChips.size()));
        for (int chip : officer->superChips)
            buffer.writeShort(chip);
    }
}

// Holds the day of the last support, whether free or paid, so there is one free support a day,
// whichever contest it falls in.
bool hasFreeSupport(const CrownFighterState& fighter, int time) { return fighter.supportDay != dayOf(time); }

void writeFighter(const PlayerState& player, IoBuffer& buffer, int time)
{
    const CrownFighterState& fighter = player.part<CrownFighterState>();
    buffer.writeInt(std::max(fighter.waitsUntil - time, 0));
    buffer.writeBoolean(hasFreeSupport(fighter, time));
    buffer.writeByte(fighter.chests);
    buffer.writeByte(fighter.points);
}

// Tells the old king by mail, since his ships have fought without him.
void mailDethroned(PlayerState& before, const PlayerState& king, int time)
{
    deliver(before,
        MailState::notice("You have lost the crown",
            king.name
                + " has beaten all of your ships, and wears the crown now. It can be won back: you find it under Missions, "
                  "King of the seas.",
            time));
}

// All changes of the crown end here. The new king defends it with the fleets that are handed in,
// which after a won fight are those he brought, without his losses.
void crownPlayer(RealmState& realm, const PlayerState& king, std::vector<FleetState> fleets, int time)
{
    CrownState& crown = realm.part<CrownState>();
    // Has to come before crown.king is overwritten, since kingOf reads it. Callers that set the
    // king to 0 first thereby prevent the mail.
    if (const PlayerState* before = kingOf(realm); before && before->past != Past::Stranger)
        mailDethroned(realm.changeable(*before), king, time);
    crown.king = king.id;
    crown.fleets = std::move(fleets);
    // A new king has ten minutes before the first rival comes.
    crown.rivalAt = time + secondsBetweenRivals;
    tellKing(realm, time);
}

// One of the strongest players whom the server plays, each turn another one. A real player only becomes king by fighting for the
// crown.
const PlayerState* rivalIn(const RealmState& realm, int turn)
{
    constexpr std::size_t strongest = 12;
    std::vector<const PlayerState*> players;
    for (const PlayerState* player : realm.everybody())
        if (player->past == Past::Stranger && player->level >= OpeningLevels::king && player->id != realm.part<CrownState>().king)
            players.push_back(player);
    // The id decides between equal scores, so the order doesn't depend on how the realm lists its
    // players.
    std::ranges::sort(players,
        [](const PlayerState* a, const PlayerState* b) { return std::pair(a->fightScore, a->id) > std::pair(b->fightScore, b->id); });
    std::size_t count = std::min(players.size(), strongest);
    // Steps of 5 through 12 players reach each of them before one returns: places 0, 5, 10, 3, 8,
    // 1 and so on. With nobody to choose from the result is null.
    return count ? players[static_cast<std::size_t>(turn) * 5 % count] : nullptr;
}

void beginContest(RealmState& realm, int time)
{
    CrownState& crown = realm.part<CrownState>();
    // Raised first, since rivalIn takes the number as its turn, and joinContest notices by it that
    // a new contest runs.
    ++crown.contest;
    crown.endsAt = time + contestLength;
    // Clears the crown before the choice: the last king may be chosen again if the server plays
    // him, and a real one gets no mail that he was beaten.
    crown.king = 0;
    if (const PlayerState* king = rivalIn(realm, crown.contest))
        crownPlayer(realm, *king, fullFleetOf(*king), time);
}

void endContest(RealmState& realm, int time)
{
    constexpr int kingsTitle = 20;
    // The title lasts as long as a pause and a contest together, so it runs out when the next
    // contest is due to end.
    if (const PlayerState* king = kingOf(realm))
        winTitle(realm.changeable(*king), kingsTitle, time + contestLength + pauseLength);
    // A rivalAt of 0 marks the pause. It keeps advanceContest from ending the contest twice and
    // from sending rivals, while the king himself stays in place.
    realm.part<CrownState>().rivalAt = 0;
}

// The king's losses stay until somebody else wears the crown. So weaker players can win it, too, and no king keeps it for long.
void weakenKing(RealmState& realm, const Battle& battle, int time)
{
    realm.part<CrownState>().fleets = battle.left(Battle::Defender);
    tellKing(realm, time);
}

void rewardDefence(PlayerState& king, const std::string& rival)
{
    constexpr int forDefence = 40; // points for the king, who can't get any by challenges
    CrownFighterState& fighter = king.part<CrownFighterState>();
    // The limit holds here as well: 230 points and 40 more give 255.
    fighter.points = std::min(fighter.points + forDefence, mostPoints);
    fighter.hasNews = true;
    king.realm->push(king, runningNews(rival + " wanted your crown, and lost. It earns you " + std::to_string(forDefence) + " points."));
}

// Crowns the rival if he has won. Otherwise the king keeps the crown with the ships that are left, and gets points if he is a
// real player.
void endFight(RealmState& realm, const PlayerState& rival, const std::vector<FleetState>& fleets, const Battle& battle, int time)
{
    // There has to be a king; both callers check that before they let the battle begin.
    const PlayerState& king = *kingOf(realm);
    const bool isPlayed = king.past != Past::Stranger;
    if (isPlayed)
        countDuel(realm.changeable(king), battle, Battle::Defender);
    // The return matters: a beaten king gets neither the points for a defence nor his remaining
    // ships back.
    if (battle.attackerWins())
        return crownPlayer(realm, rival, fleets, time);
    weakenKing(realm, battle, time);
    if (isPlayed)
        rewardDefence(realm.changeable(king), rival.name);
}

void sendRival(RealmState& realm, int time)
{
    CrownState& crown = realm.part<CrownState>();
    const PlayerState* king = kingOf(realm);
    // The turn moves on by one every ten minutes, so successive rivals differ.
    const PlayerState* rival = rivalIn(realm, crown.contest + time / secondsBetweenRivals);
    // Set before the checks, so that a turn without a fight also moves on by ten minutes.
    // Otherwise nextInContest would go on naming a time that has passed.
    crown.rivalAt = time + secondsBetweenRivals;
    if (!king || !rival || king->past == Past::Stranger) // players whom the server plays don't fight each other for the crown
        return;
    const std::vector<FleetState> fleets = fullFleetOf(*rival);
    endFight(realm, *rival, fleets, Battle(duelist(*rival, fleets), duelist(*king, crown.fleets), static_cast<unsigned>(time)), time);
}

void passCrown(RealmState& realm, const PlayerState& player, int time)
{
    CrownState& crown = realm.part<CrownState>();
    // Concerns only the king, and only while a contest runs; in the pause the crown stays as it
    // is.
    if (crown.king != player.id || crown.rivalAt == 0)
        return;
    // Asked while crown.king still names the player, because rivalIn leaves out the king and so
    // can't choose him again.
    const PlayerState* rival = rivalIn(realm, crown.contest + time / secondsBetweenRivals);
    crown.king = 0; // keeps crownPlayer from telling the old king that he was beaten
    if (rival)
        crownPlayer(realm, *rival, fullFleetOf(*rival), time);
}

// Names the time at which advanceContest next has something to do: in the pause the next
// beginning, else the next rival or the end, whichever comes first.
int nextInContest(const RealmState& realm)
{
    const CrownState& crown = realm.part<CrownState>();
    if (crown.rivalAt == 0)
        return crown.endsAt + pauseLength;
    return std::min(crown.rivalAt, crown.endsAt);
}

void advanceContest(RealmState& realm, int time)
{
    CrownState& crown = realm.part<CrownState>();
    // Gets endsAt rather than the present time, so a late call doesn't lengthen the title.
    if (crown.rivalAt && crown.endsAt <= time)
        endContest(realm, crown.endsAt);
    // A late call can end one contest and begin the next at once. The new one counts from now and
    // has its full three hours. With endsAt at 10800, a call at 11000 only ends the contest, while
    // one at 12000 does both.
    if (crown.endsAt + pauseLength <= time)
        return beginContest(realm, time);
    // In the pause rivalAt is 0, also when endContest has just run above, so no rival comes then.
    if (crown.rivalAt && crown.rivalAt <= time)
        sendRival(realm, time);
}

bool isReady(const CrownFighterState& fighter, int chest)
{
    // Bit number chest says that the chest has been opened: with chests at 4, chest 2 is open,
    // since 4 >> 2 & 1 is 1. The arrays of the rules count from 0, the chests from 1.
    return !(fighter.chests >> chest & 1) && fighter.points >= rules().at("king_of_server_process_point_array", chest - 1);
}

int bagOf(int chest) { return rules().at("king_of_server_award_array", chest - 1); }

void mailChests(PlayerState& player, int time)
{
    std::vector<RewardState> rewards;
    for (int chest = 1; chest <= chests; ++chest)
        if (isReady(player.part<CrownFighterState>(), chest))
            std::ranges::copy(contentOf(bagOf(chest)), std::back_inserter(rewards));
    mailRewards(player, "Your chests from the fight for the crown", "The next king is sought, and these were still waiting for you.",
        rewards, time);
}

// Brings a fighter into the running contest the first time he is advanced in it; later calls find
// the same number and change nothing.
void joinContest(PlayerState& player, int time)
{
    CrownFighterState& fighter = player.part<CrownFighterState>();
    int contest = player.realm->part<CrownState>().contest;
    int before = std::exchange(fighter.contest, contest);
    if (before == contest)
        return;
    // Has to come before the reset, because isReady goes by the old points and the chests opened
    // so far.
    mailChests(player, time);
    // supportDay isn't reset, since free support goes by days and not by contests.
    fighter.points = fighter.chests = fighter.waitsUntil = 0;
    // Nothing is pushed to a fighter whose former contest was 0, that is, who was in none before.
    fighter.hasNews = before != 0;
}

void tell(PlayerState& player, std::vector<Push>& pushes, int time)
{
    // Taking the flag clears it, so several changes since the last tell make a single push with
    // the present numbers.
    if (std::exchange(player.part<CrownFighterState>().hasNews, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::KingsChallenger, [&](IoBuffer& push) { writeFighter(player, push, time); }));
}

// Aircraft sink some of the king's ships before the battle.
BattleSide kingsSide(const PlayerState& king, const std::vector<FleetState>& fleets, int support)
{
    // Works on a copy: the crown's own fleets only change once the battle is decided.
    std::vector<FleetState> left = fleets;
    for (FleetState& fleet : left)
        fleet.count = std::max(fleet.count - fleet.count * support / wholeLife, 1);
    BattleSide side = duelist(king, left);
    side.isRaided = support > 0;
    return side;
}

int sumOf(const std::vector<FleetState>& fleets)
{
    int sum = 0;
    for (const FleetState& fleet : fleets)
        sum += fleet.count;
    // At least 1, because challenge divides by the sum.
    return std::max(sum, 1);
}

void challenge(CommandRequest& request)
{
    constexpr int supportValue = 15;
    PlayerState& player = request.player();
    CrownFighterState& fighter = player.part<CrownFighterState>();
    CrownState& crown = request.realm().part<CrownState>();
    const std::string name = request.body.readUtf();
    const bool hasSupport = request.body.readBoolean();
    const std::vector<FleetState> fleets = readDeployment(request).fleets;
    const PlayerState* king = kingOf(request.realm());
    if (player.level < OpeningLevels::king || king == &player)
        throw Refusal("not_now");
    if (crown.endsAt <= now())
        throw Refusal("crown_pause");
    if (fighter.waitsUntil > now())
        throw Refusal("crews_rest");
    // The game sends the name of the king whom the player saw. If the crown has passed on in the
    // meantime, he doesn't fight somebody he hasn't chosen.
    if (!king || king->name != name)
        throw Refusal("king_has_changed");
    checkShips(player, fleets);
    // Stands behind the checks above, so a challenge that they refuse costs no gems and doesn't
    // use up the free support.
    if (hasSupport && !hasFreeSupport(fighter, now()))
        player.payGems(rules().number("king_of_server_airSupport_gem_cost"));
    if (hasSupport)
        fighter.supportDay = dayOf(now());

    Battle battle(BattleSide::of(player, fleets), kingsSide(*king, crown.fleets, hasSupport ? supportValue : 0),
        static_cast<unsigned>(now() + player.id));
    countDuel(player, battle, Battle::Attacker);
    // Compares with the crown's fleets from before the raid, so this has to run before endFight
    // replaces them.
    int all = sumOf(crown.fleets), sunk = all - sumOf(battle.left(Battle::Defender)); // ships sunk by the aircraft count, too
    // Of 200 ships 120 are left: 80 sunk, and hurt is 40. A lost battle gives 99 at most, so that
    // 100 always means victory.
    int hurt = battle.attackerWins() ? wholeLife : std::min(sunk * wholeLife / all, wholeLife - 1);
    // Even a hopeless attack brings 5 points, and a victory brings 100.
    fighter.points = std::min(fighter.points + std::max(hurt, 5), mostPoints);
    fighter.waitsUntil = now() + secondsBetweenFights;
    fighter.hasNews = true;
    request.reply.writeByte(hasSupport ? supportValue : 0);
    request.reply.writeByte(hurt);
    battle.write(request.reply, BattleKind::King);
    // Comes last, as it changes the crown that the lines above still measure against. If the king
    // holds out, the ships sunk by aircraft stay lost to him, too.
    endFight(request.realm(), player, fleets, battle, now());
}

void skipWait(CommandRequest& request)
{
    PlayerState& player = request.player();
    int seconds = player.part<CrownFighterState>().waitsUntil - now();
    // A wait that is already over costs nothing and isn't an error.
    if (seconds <= 0)
        return;
    // joinContest sets the wait to 0 anyway, so gems spent in the pause would buy nothing.
    if (request.realm().part<CrownState>().endsAt <= now()) // nobody waits in the next contest
        throw Refusal("crown_pause");
    player.payGems(begunMinutes(seconds) * gemsAMinute);
    player.part<CrownFighterState>().waitsUntil = 0;
}

void openChest(CommandRequest& request)
{
    PlayerState& player = request.player();
    CrownFighterState& fighter = player.part<CrownFighterState>();
    int chest = request.body.readByte();
    // The range is checked first, since isReady shifts by this number and uses it as an index into
    // the rules.
    if (chest < 1 || chest > chests || !isReady(fighter, chest))
        throw Refusal("not_now");
    // Marked before the bag is opened. With chest 1 open chests is 2; opening chest 3 adds 8 and
    // makes it 10.
    fighter.chests |= 1 << chest;
    player.openBag(bagOf(chest));
    request.reply.writeByte(fighter.chests);
}

} // namespace

void tellKing(const RealmState& realm, int time)
{
    // One push is built for all players, so it contains nothing that depends on who receives it.
    realm.pushToAll(pushOf(ClientPort::news, NewsPush::King, [&](IoBuffer& push) { writeKing(realm, push, time); }));
}

extern const Area crownArea {
    .name = "crown",
    .commands = {
        { { ServerPort::arena, ArenaRequest::ChallengeKing }, challenge },
        { { ServerPort::arena, ArenaRequest::SkipKingsWait }, skipWait },
        { { ServerPort::arena, ArenaRequest::OpenKingsChest }, openChest },
    },
    .player = { .kept = kept<CrownFighterState>, .advance = joinContest },
    .realm = { .kept = kept<CrownState>, .begin = beginContest, .advance = advanceContest, .nextDue = nextInContest },
    .block = { { "king of the server",
        [](const PlayerState& player, IoBuffer& buffer, int time) {
            // The king comes first and the fighter's own numbers follow; later changes to either
            // are pushed separately, by tellKing and tell.
            writeKing(*player.realm, buffer, time);
            writeFighter(player, buffer, time);
        } } },
    .tell = tell,
    .gone = passCrown,
};

} // namespace practice
