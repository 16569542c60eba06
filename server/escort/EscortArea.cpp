// Convoys bring goods home, and other players lie in wait for them. No ship leaves port for a convoy, and none is lost.

#include "common/ClientPort.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "common/SeaTerms.h"
#include "kit/timeKit.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceState.h"
#include "server/escort/Convoys.h"
#include "server/escort/EscortState.h"
#include "server/mail/MailboxState.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <random>

namespace practice {

template <class Archive> void fields(EscortLossState& loss, Archive field)
{
    field("name", loss.name);
    field("report", loss.report);
}

template <class Archive> void fields(ConvoyRunState& run, Archive field)
{
    field("id", run.id);
    field("player", run.player);
    field("type", run.type);
    field("times", run.times);
    field("level", run.level);
    field("fleets", run.fleets);
    field("endsAt", run.endsAt);
    field("raidedAt", run.raidedAt);
    field("losses", run.losses);
}

// lastId is kept beside the runs, so new convoys go on from the last id even if the list is empty,
// and an old id in a player's `seen` doesn't come to mean another convoy.
template <class Archive> void fields(ConvoysState& convoys, Archive field)
{
    field("runs", convoys.runs);
    field("lastId", convoys.lastId);
}

// hasNews and hasNewConvoys are not listed: they only mark what tell still has to push.
template <class Archive> void fields(EscortState& escort, Archive field)
{
    field("day", escort.day);
    field("plunders", escort.plunders);
    field("escorts", escort.escorts);
    field("draws", escort.draws);
    field("type", escort.type);
    field("seen", escort.seen);
}

// setOut and sendConvoy both check with this method before they add a run, so an owner has at most
// one and the first match is enough. The pointer leads into `runs` and holds until that list
// changes.
ConvoyRunState* ConvoysState::of(int player)
{
    auto found = std::ranges::find(runs, player, &ConvoyRunState::player);
    return found == runs.end() ? nullptr : &*found;
}

std::vector<RewardState> escortRewards(int type, int times)
{
    constexpr const char* rewards[shipTypes] { "5,20000:1,20000", "5,35000:2,35000", "5,50000:3,35000:10,40", "5,80000:4,35000:10,80",
        "5,200000:4,50000:10,120" };
    // The clamp keeps the index within the five entries: type 0 reads the first, type 9 the last.
    // A usual convoy has 0 as `times`, which the maximum below turns into 1, so it still carries
    // its goods once.
    std::vector<RewardState> all = rewardsIn(rewards[std::clamp(type, 1, shipTypes) - 1]);
    for (RewardState& reward : all)
        reward.amount *= std::max(times, 1);
    return all;
}

namespace {

constexpr int plunderShare = 10; // percent of the cargo that a plunder takes

// Works with the level stored in the run, so an owner who rises while the convoy is at sea gets no
// more for it. The division rounds down: of 19, a share of 10 percent is 1 and a share of 90
// percent is 17. Goods that come to 0 are left out.
std::vector<RewardState> shareOf(const ConvoyRunState& run, int percent)
{
    std::vector<RewardState> rewards = grown(escortRewards(run.type, run.times), run.level);
    for (RewardState& reward : rewards)
        reward.amount = reward.amount * percent / 100;
    std::erase_if(rewards, [](const RewardState& reward) { return reward.amount == 0; });
    return rewards;
}

} // namespace

// Each plunder takes a tenth of the full cargo, not of what is left: after one loss 90 percent
// remain, after three 70. The limit mostPlunders keeps the rest from falling further.
std::vector<RewardState> ConvoyRunState::loot() const { return shareOf(*this, plunderShare); }
std::vector<RewardState> ConvoyRunState::cargo() const { return shareOf(*this, 100 - plunderShare * static_cast<int>(losses.size())); }

namespace {

using client::IoBuffer;

using enum EscortProgress::State;

const Template& rules() { return Catalog::shipped().rules("roleFactory"); }
ConvoysState& convoysOf(const PlayerState& player) { return player.realm->part<ConvoysState>(); }

// Goes by the convoy's id, whereas ConvoysState::of goes by its owner's. Null is a normal result,
// as `seen` may name convoys that have been collected or dropped since.
const ConvoyRunState* runOf(const PlayerState& player, int id)
{
    const std::vector<ConvoyRunState>& runs = convoysOf(player).runs;
    auto found = std::ranges::find(runs, id, &ConvoyRunState::id);
    return found == runs.end() ? nullptr : &*found;
}

// Chooses the convoys that the game shows: the player's own and some of others. If possible, four of those belong to
// players of about his level, of whom two are stronger than he.
void lookAround(PlayerState& player, int at)
{
    constexpr std::size_t most = 7, equals = 4, stronger = 2;
    EscortState& state = player.part<EscortState>();
    std::vector<int> shown;
    // `upTo` is the size that `shown` may reach in all, not a number to add. The ids come by value
    // because they are shuffled here, and one that is already shown is passed over.
    auto show = [&shown](std::vector<int> convoys, std::size_t upTo) {
        std::ranges::shuffle(convoys, chance());
        for (int id : convoys)
            if (shown.size() < upTo && std::ranges::count(shown, id) == 0)
                shown.push_back(id);
    };
    // If only one stronger owner is found, the second call asks for three who aren't stronger, to
    // make four in all. Both calls may send out convoys, so the loop over the runs comes after
    // them, and ids are collected instead of pointers.
    show(convoysOfEquals(*player.realm, player, true, stronger, at), stronger);
    show(convoysOfEquals(*player.realm, player, false, equals - shown.size(), at), equals);
    std::vector<int> own, others;
    for (const ConvoyRunState& run : convoysOf(player).runs)
        if (run.endsAt > at)
            (run.player == player.id ? own : others).push_back(run.id);
    // `others` names the equals again, but show skips them. A player with a convoy at sea sees his
    // own and at most six others.
    show(others, most - own.size());
    // Without this, the stronger owners would stand first in the list.
    std::ranges::shuffle(shown, chance());
    state.seen = own;
    state.seen.insert(state.seen.end(), shown.begin(), shown.end());
}

// An empty list is stale only if there are convoys at all. In a filled one, a single id that is
// gone or has arrived is enough to have the whole list chosen anew.
bool isStale(const PlayerState& player, int at)
{
    const std::vector<int>& seen = player.part<EscortState>().seen;
    return (seen.empty() && !convoysOf(player).runs.empty()) || std::ranges::any_of(seen, [&](int id) {
        const ConvoyRunState* run = runOf(player, id);
        return !run || run->endsAt <= at;
    });
}

void advance(PlayerState& player, int at)
{
    EscortState& escort = player.part<EscortState>();
    // exchange stores the new day and returns the old one, so the counts are reset once when the
    // day changes. The drawn type of ship outlasts the day.
    if (int day = dayOf(at); std::exchange(escort.day, day) != day) {
        escort.hasNews = escort.plunders + escort.escorts + escort.draws > 0;
        escort.plunders = escort.escorts = escort.draws = 0;
    }
    // Strangers have their counts reset like everybody, but get no list of convoys.
    if (player.past == Past::Stranger || !isStale(player, at))
        return;
    std::vector<int> before = escort.seen;
    lookAround(player, at);
    // `|=` keeps an earlier change that hasn't been told yet.
    escort.hasNewConvoys |= before != escort.seen;
}

void writeState(const PlayerState& player, IoBuffer& buffer, int at)
{
    const EscortState& escort = player.part<EscortState>();
    const ConvoyRunState* own = convoysOf(player).of(player.id);
    buffer.writeByte(escort.plunders);
    buffer.writeByte(escort.escorts);
    // A convoy whose time is up stays in the list until it is collected and is reported as
    // arrived, with 0 seconds left. With an endsAt of 1000 and `at` 940, it is under way with 60
    // seconds to go.
    buffer.writeByte(!own ? NoEscort : own->endsAt > at ? UnderWay : Arrived);
    buffer.writeShort(escort.draws);
    buffer.writeByte(escort.type);
    buffer.writeInt(own ? std::max(own->endsAt - at, 0) : 0);
    buffer.writeBoolean(false);
}

void writeConvoys(const PlayerState& player, IoBuffer& buffer)
{
    // The number goes before the entries, so the runs are gathered first. An id whose convoy or
    // owner is gone is left out, and the number still matches what follows.
    std::vector<std::pair<const ConvoyRunState*, const PlayerState*>> runs;
    for (int id : player.part<EscortState>().seen)
        if (const ConvoyRunState* run = runOf(player, id))
            if (const PlayerState* owner = player.realm->find(run->player))
                runs.emplace_back(run, owner);
    buffer.writeByte(static_cast<int>(runs.size()));
    for (auto [run, owner] : runs) {
        buffer.writeUtf(owner->name);
        buffer.writeInt(owner->id);
        buffer.writeByte(run->type);
        buffer.writeBoolean(run->times > 0);
    }
}

void writeBlock(const PlayerState& player, IoBuffer& buffer, int at)
{
    buffer.writeBoolean(true);
    writeState(player, buffer, at);
    writeConvoys(player, buffer);
}

// exchange clears each flag as it reads it, so a change is pushed once. Commands such as plunder,
// as well as advance, set the flags and leave the pushing to this method.
void tell(PlayerState& player, std::vector<Push>& pushes, int at)
{
    if (std::exchange(player.part<EscortState>().hasNews, false))
        pushes.push_back(pushOf(ClientPort::escort, EscortPush::State, [&](IoBuffer& push) { writeState(player, push, at); }));
    if (std::exchange(player.part<EscortState>().hasNewConvoys, false))
        pushes.push_back(pushOf(ClientPort::escort, EscortPush::Convoys, [&](IoBuffer& push) { writeConvoys(player, push); }));
}

// The first draw of the day is free. Good ships are rare, and each draw brings another ship than before.
void drawType(CommandRequest& request)
{
    static std::discrete_distribution<int> types { 30, 28, 22, 14, 6 };
    PlayerState& player = request.player();
    EscortState& state = player.part<EscortState>();
    request.body.readUnsignedByte(); // skips how often the player has drawn a ship, by the game's own count
    // The payment comes first, so if it is refused, neither the count nor the ship has changed.
    if (state.draws >= rules().number("CDfreeFlushGoodsTypeCount"))
        player.payGems(rules().number("CDflushGoodsTypeGemCost"));
    ++state.draws;
    // Draws until the type differs from the last one, which shifts the chances. The weights add up
    // to 100, but after type 1 only 70 of them count, so type 5 then comes in 6 of 70 cases
    // instead of 6 of 100.
    for (int before = state.type; state.type == before;)
        state.type = types(chance()) + 1;
    request.reply.writeByte(state.type);
}

void showOthers(CommandRequest& request)
{
    request.body.readInt();
    // Chooses anew even if the list isn't stale. hasNewConvoys stays as it is, because the answer
    // itself carries the new list.
    lookAround(request.player(), now());
    writeConvoys(request.player(), request.reply);
}

// Finds a convoy that can still be looked at or plundered, by its owner's id; one that has arrived
// is refused although it is still in the list. Afterwards the owner is known to exist, so
// showOwner and raid look him up without a check. The reference leads into `runs` and doesn't
// outlast a change of that list.
ConvoyRunState& convoyOf(CommandRequest& request, int owner)
{
    ConvoyRunState* run = request.realm().part<ConvoysState>().of(owner);
    if (!run || run->endsAt <= now() || !request.realm().find(owner))
        throw Refusal("escort_is_gone");
    return *run;
}

void showFleets(CommandRequest& request) { writeFleets(request.reply, convoyOf(request, request.body.readInt()).fleets); }

// Brings the id down to one byte: 300 becomes 44. showOwner sends the marker and plunder compares
// it, so a player who has looked at one convoy doesn't attack the next one of the same owner by
// mistake.
int markerOf(const ConvoyRunState& run) { return run.id % 256; }

void showOwner(CommandRequest& request)
{
    const ConvoyRunState& run = convoyOf(request, request.body.readInt());
    const PlayerState& owner = *request.realm().find(run.player);
    IoBuffer& reply = request.reply;
    reply.writeInt(owner.id);
    reply.writeUtf(owner.name);
    reply.writeUtf(request.realm().part<AlliancesState>().nameOf(owner.id));
    reply.writeByte(owner.level);
    reply.writeInt(owner.fightScore);
    reply.writeByte(static_cast<int>(run.losses.size()));
    reply.writeByte(ConvoyRunState::mostPlunders);
    reply.writeByte(markerOf(run));
    reply.writeByte(owner.rank);
    reply.writeInt(owner.prosperity);
    reply.writeInt(owner.mostProsperity);
    reply.writeInt(owner.headSid);
    reply.writeInt(owner.frameSid);
    reply.writeByte(0);
    writeRewards(reply, run.loot());
    reply.writeShort(owner.part<TitlesState>().worn);
}

std::vector<FleetState> readFleets(CommandRequest& request)
{
    std::vector<FleetState> fleets = readSquadrons(request);
    checkShips(request.player(), fleets);
    return fleets;
}

void plunder(CommandRequest& request)
{
    PlayerState& player = request.player();
    EscortState& state = player.part<EscortState>();
    // The reads follow the order of the message: owner, marker, fleets. The checks come after
    // them, and nothing is counted until all have passed.
    ConvoyRunState& run = convoyOf(request, request.body.readInt());
    int marker = request.body.readUnsignedByte();
    std::vector<FleetState> fleets = readFleets(request);
    if (player.level < rules().number("CDchargeDartLvLimit") || run.player == player.id)
        throw Refusal("not_now");
    if (marker != markerOf(run) || run.losses.size() >= ConvoyRunState::mostPlunders)
        throw Refusal("escort_is_gone");
    if (state.plunders >= rules().number("CDplunderLimitCount"))
        throw Refusal("escort_no_plunder_left");
    // The attempt counts whatever its outcome. After a defeat, raid returns an empty loot, so
    // giveAll has nothing to give.
    ++state.plunders;
    state.hasNews = true;
    player.giveAll(raid(player, fleets, run, now()).loot);
    // Takes the last mail for the report that raid has just filed, so nothing that adds a mail for
    // this player may come between. It is marked as read because the answer shows it at once.
    MailState& report = mailsOf(player).back();
    report.isRead = true;
    report.writeHead(request.reply);
    report.writeDetails(request.reply);
}

void sendConvoy(CommandRequest& request)
{
    // A convoy is at sea for `shortest` minutes, and for `more` minutes times its type of ship, which counts from 1.
    constexpr int shortest = 10, more = 5;
    PlayerState& player = request.player();
    EscortState& escort = player.part<EscortState>();
    bool isHigh = request.body.readBoolean();
    int type = request.body.readUnsignedByte();
    std::vector<FleetState> fleets = readFleets(request);
    // A high escort uses up all escorts left on this day in one convoy: with two left, it costs
    // twice the price of its type, carries twice the goods and counts as two.
    int left = rules().number("CDchargeDartLimitCount") - escort.escorts;
    // `type` has to be in range before it serves as an index into the prices below. A usual escort
    // must sail with the drawn ship, while a high one may take any type but needs the VIP level.
    if (player.level < rules().number("CDchargeDartLvLimit") || type < 1 || type > shipTypes
        || (isHigh ? player.vipLevel() < OpeningLevels::vipForHighEscorts : type != escort.type))
        throw Refusal("not_now");
    // This also holds for a convoy that has arrived but isn't collected yet.
    if (convoysOf(player).of(player.id))
        throw Refusal("convoy_at_sea");
    if (left <= 0)
        throw Refusal("escort_none_left");
    if (isHigh)
        player.payGems(rules().at("CDhighTypeGemCostArray", type - 1) * left);
    ConvoysState& convoys = convoysOf(player);
    // Type 1 is at sea for 10 + 5 * 1 = 15 minutes, type 5 for 35.
    int seconds = secondsAMinute * (shortest + more * type);
    int id = ++convoys.lastId;
    // A convoy with an even id is due for a raid by a stranger at half time, for type 1 after 450
    // of its 900 seconds; liveOnTheRoute carries it out. With an odd id, none is planned.
    convoys.runs.push_back({ .id = id,
        .player = player.id,
        .type = type,
        .times = isHigh ? left : 0,
        .level = player.level,
        .fleets = fleets,
        .endsAt = now() + seconds,
        .raidedAt = id % 2 == 0 ? now() + seconds / 2 : 0 });
    // Comes before lookAround, which may send out more convoys, so that back() is still this one.
    announce(player, convoys.runs.back());
    escort.escorts += isHigh ? left : 1;
    // The drawn ship is used up, also by a high escort that sailed with another type.
    escort.type = 1;
    escort.hasNews = escort.hasNewConvoys = true;
    lookAround(player, now());
}

void collect(CommandRequest& request)
{
    PlayerState& player = request.player();
    ConvoyRunState* own = convoysOf(player).of(player.id);
    if (!own)
        throw Refusal("not_now");
    if (own->endsAt > now())
        throw Refusal("convoy_at_sea");
    // `own` points into the list that is changed next, so the cargo and the losses are read from a
    // copy. The id stays in `seen`, where isStale notices that the convoy is gone and has advance
    // choose a new list.
    ConvoyRunState run = *own;
    std::erase_if(convoysOf(player).runs, [&run](const ConvoyRunState& other) { return other.id == run.id; });
    player.part<EscortState>().hasNews = true;
    request.award(run.cargo());
    request.reply.writeByte(static_cast<int>(run.losses.size()));
    for (const EscortLossState& loss : run.losses) {
        request.reply.writeUtf(loss.name);
        request.reply.writeInt(loss.report);
    }
}

void showTypes(CommandRequest& request)
{
    request.reply.writeByte(shipTypes);
    for (int type = 1; type <= shipTypes; ++type) {
        request.reply.writeByte(type);
        // Uses the player's present level, the one that a convoy sent now would store.
        writeRewards(request.reply, grown(escortRewards(type), request.player().level));
    }
}

// `player` is the one whose list may need the new name, renaming.player the one who bears it. Only
// owners of convoys matter, as writeConvoys sends their names.
void noteNewName(PlayerState& player, const Renaming& renaming)
{
    player.part<EscortState>().hasNewConvoys |= player.past != Past::Stranger && player.realm->part<ConvoysState>().of(renaming.player.id);
}

// A loss holds a copy of the attacker's name, whereas the owner's name is looked up whenever it is
// written.
void follow(RealmState& realm, const Renaming& renaming)
{
    for (ConvoyRunState& run : realm.part<ConvoysState>().runs)
        for (EscortLossState& loss : run.losses)
            renaming.follow(loss.name);
}

// Without this, isStrangers would take the convoy for a stranger's and it would sail on to its
// end. The losses that the player has caused to others keep his name.
void endConvoys(RealmState& realm, const PlayerState& player, int)
{
    std::erase_if(realm.part<ConvoysState>().runs, [&player](const ConvoyRunState& run) { return run.player == player.id; });
}

} // namespace

// liveOnTheRoute serves as both `begin` and `advance` of the realm, so the same step that keeps
// the route going also fills it at the start.
extern const Area escortArea {
    .name = "escort",
    .commands = {
        { { ServerPort::escort, EscortRequest::DrawShipType }, drawType },
        { { ServerPort::escort, EscortRequest::GetConvoys }, showOthers },
        { { ServerPort::escort, EscortRequest::GetFleets }, showFleets },
        { { ServerPort::escort, EscortRequest::GetOwner }, showOwner },
        { { ServerPort::escort, EscortRequest::Plunder }, plunder },
        { { ServerPort::escort, EscortRequest::SendConvoy }, sendConvoy },
        { { ServerPort::escort, EscortRequest::Collect }, collect },
        { { ServerPort::escort, EscortRequest::GetShipTypes }, showTypes },
    },
    .player = { .kept = kept<EscortState>, .advance = advance, .renamed = noteNewName },
    .realm = { .kept = kept<ConvoysState>, .begin = liveOnTheRoute, .advance = liveOnTheRoute, .nextDue = nextOnTheRoute, .renamed = follow },
    .block = { { "escort", writeBlock } },
    .tell = tell,
    .gone = endConvoys,
};

} // namespace practice
