// The great channel: places, called points, that a player attacks with three fleets, in periods of an hour. His ships
// are whole again after each fight.

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "common/ShipType.h"
#include "server/LocalTime.h"
#include "server/channel/ChannelPeriods.h"
#include "server/channel/ChannelState.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

// The archive gets every member under a name of its own. A member added to the struct isn't kept
// until it is also named here.
template <class Archive> void fields(ChannelPointState& point, Archive field)
{
    field("sid", point.sid);
    field("state", point.state);
    field("stars", point.stars);
    field("score", point.score);
    field("tasks", point.tasks);
}

// knowsEnd and hasNews are left out on purpose of the kept data: they only describe what the
// running game has been told, and begin() sets both afresh.
template <class Archive> void fields(ChannelState& channel, Archive field)
{
    field("period", channel.period);
    field("degree", channel.degree);
    field("points", channel.points);
    field("lastPeriod", channel.lastPeriod);
    field("lastDegree", channel.lastDegree);
    field("lastRank", channel.lastRank);
    field("isAwardWaiting", channel.isAwardWaiting);
}

template <class Archive> void fields(ChannelRecordState& record, Archive field)
{
    field("point", record.point);
    field("name", record.name);
    field("level", record.level);
    field("stars", record.stars);
    field("score", record.score);
    field("replay", record.replay);
}

template <class Archive> void fields(ChannelPeriodState& channel, Archive field)
{
    field("number", channel.number);
    field("endsAt", channel.endsAt);
    field("nextAt", channel.nextAt);
    field("isSettled", channel.isSettled);
    field("records", channel.records);
}

namespace {

using client::IoBuffer;

// A fight's request has to name exactly this number of groups, but a group may be empty, so fewer
// fleets can take part.
constexpr std::size_t groups = 3;

// Tasks and their conditions stand in the same factory, so judgeTasks() looks up both here. The
// callers dereference the result, so the sid must exist in the catalog.
const Template* findTask(int sid) { return Catalog::shipped().find("taskFactory", sid); }

// Takes the rewards that wait at a point. Returns the bags of its chest and of its tasks.
std::vector<int> emptyPoint(ChannelPointState& point)
{
    // The states change while the bags are collected, so a second call for the same point returns
    // nothing. Both the chest command and the mail at the end of a period rely on this to give a
    // reward once.
    std::vector<int> bags;
    if (point.state == ChannelPointState::ChestReady) {
        bags.push_back(Catalog::shipped().find("checkPointFactory", point.sid)->number("awardSid"));
        // An emptied chest never becomes ready again, because fight() makes a chest ready only at
        // a point that is Open.
        point.state = ChannelPointState::Emptied;
    }
    for (auto& [task, award] : point.tasks)
        if (award == ChannelPointState::Claimable) {
            bags.push_back(findTask(task)->number("awardSid"));
            // judgeTasks() raises only a NotClaimable reward to Claimable, so a claimed task stays
            // claimed however often the player fulfils it again.
            award = ChannelPointState::Claimed;
        }
    return bags;
}

// Gathers the rewards of all points into one mail. It has to run before advance() clears the
// points, since they alone know what is still waiting.
void mailChests(PlayerState& player, int at)
{
    std::vector<RewardState> rewards;
    for (ChannelPointState& point : player.part<ChannelState>().points)
        for (int bag : emptyPoint(point))
            std::ranges::copy(contentOf(bag), std::back_inserter(rewards));
    mailRewards(player, "Your chests from the great channel",
        "You won them, but left them at the forts. Our pilots have brought them along.", rewards, at);
}

// Lets the player begin a new period without degree and points. The game is told when a period begins or ends.
void advance(PlayerState& player, int at)
{
    const ChannelPeriodState& period = player.realm->part<ChannelPeriodState>();
    ChannelState& channel = player.part<ChannelState>();
    // The realm counts its periods up, so a different number means that the player's degree and
    // points belong to an older one. This also holds for a new player, whose period is 0.
    if (channel.period != period.number) {
        mailChests(player, at);
        channel.period = period.number;
        channel.degree = 0;
        channel.points.clear();
        channel.hasNews = true;
        // A rank's award can be claimed during the one period that follows. An award from period 5
        // stays in period 6, as 5 + 1 < 6 is false, and is mailed in period 7. The mail needs the
        // old degree and rank, so they are cleared after it.
        if (channel.lastPeriod + 1 < period.number) {
            mailRankAward(player, at);
            channel.lastDegree = channel.lastRank = 0;
        }
    }
    // The exchange stores the present state and yields what the game knew before. They differ once
    // when the period ends and once when the next begins. The |= keeps news that was set above.
    channel.hasNews |= std::exchange(channel.knowsEnd, period.isSettled) != period.isSettled;
}

// After a login there is no news to send, since the login has told everything.
void begin(PlayerState& player, int at)
{
    // This must come first, since it brings the player into the present period and may set hasNews
    // again.
    advance(player, at);
    player.part<ChannelState>().hasNews = false;
}

// The map is sorted, so the tasks go out by rising sid, each as a short with its reward's state as
// a byte.
void writeTasks(IoBuffer& buffer, const ChannelPointState& point)
{
    buffer.writeByte(static_cast<int>(point.tasks.size()));
    for (auto [task, award] : point.tasks) {
        buffer.writeShort(task);
        buffer.writeByte(award);
    }
}

// Writes what the player has reached. He can claim the reward for his rank once the next period has begun.
void writeState(const PlayerState& player, IoBuffer& buffer, int at)
{
    const ChannelState& channel = player.part<ChannelState>();
    const ChannelPeriodState& period = player.realm->part<ChannelPeriodState>();
    buffer.writeByte(static_cast<int>(channel.points.size()));
    for (const ChannelPointState& point : channel.points) {
        buffer.writeShort(point.sid);
        buffer.writeByte(point.stars);
        buffer.writeByte(point.state);
        writeTasks(buffer, point);
    }
    // The award becomes claimable when the rest is over, the same condition that claimRankAward()
    // checks. Then 0 is sent in place of the time until the next period. With an end at 3600 and a
    // next period at 3780, a player at 3700 gets 0 and 80; after the new period has begun, a
    // waiting award makes the second number 0.
    bool canClaim = channel.isAwardWaiting && !period.isSettled;
    buffer.writeInt(std::max(period.endsAt - at, 0));
    buffer.writeInt(canClaim ? 0 : std::max(period.nextAt - at, 0));
    buffer.writeByte(channel.degree);
    buffer.writeBoolean(channel.isAwardWaiting);
    buffer.writeShort(channel.lastRank);
    buffer.writeByte(channel.lastDegree);
}

// The flag is cleared as it is read, so each piece of news is pushed once, however often this is
// called.
void tell(PlayerState& player, std::vector<Push>& pushes, int at)
{
    if (std::exchange(player.part<ChannelState>().hasNews, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Channel, [&](IoBuffer& push) { writeState(player, push, at); }));
}

void writeRecords(RealmState& realm, IoBuffer& buffer, int degree)
{
    // The realm can't be const here, because recordsOf() may make up fights and keep them. Points
    // without a record are left out, so the count can be smaller than the degree's number of
    // points.
    std::vector<const ChannelRecordState*> records = recordsOf(realm, degree, now());
    buffer.writeByte(degree);
    buffer.writeByte(static_cast<int>(records.size()));
    for (const ChannelRecordState* record : records) {
        buffer.writeUtf(record->name);
        buffer.writeByte(record->level);
        buffer.writeShort(record->point);
    }
}

// How far a battle has met a condition of a task
struct Progress {
    // isFulfilled is kept apart from the two numbers because they can't be compared in one way:
    // for rounds, a lower number is the better one.
    int current;
    int target;
    bool isFulfilled;
};

Progress progressOf(const Template& condition, const Battle& battle, const std::vector<FleetState>& sent)
{
    // The types count from 1, and those from 3 on are positions in shipTypes: type 4 gives 4 - 3 =
    // 1, the submarine.
    enum Type { ShipsLeft = 1, Rounds, FirstShipType };
    constexpr int shipTypes[] { ShipType::Battleship, ShipType::Submarine, ShipType::Cruiser, ShipType::Carrier };
    int type = condition.number("type"), target = condition.number("count");
    // Here the target is an upper limit: with a target of 10, a fight of 8 rounds fulfils the
    // condition and one of 11 doesn't.
    if (type == Rounds)
        return { battle.rounds(), target, battle.rounds() <= target };
    int current = 0;
    if (type == ShipsLeft) {
        int all = 0;
        for (const FleetState& stack : sent)
            all += stack.count;
        // The percentage of the sent ships that are left. If 30 of 200 are sunk, the loss is 15
        // and 85 is left. The division drops fractions of the loss, so 1 sunk of 200 still counts
        // as 100. The max() avoids a division by zero.
        current = 100 - battle.sunk(Battle::Attacker) * 100 / std::max(all, 1);
    } else if (type - FirstShipType < static_cast<int>(std::size(shipTypes)))
        current = static_cast<int>(std::ranges::count_if(sent, [&](const FleetState& stack) {
            // This counts stacks and not ships: two stacks of 50 submarines count as 2, also when
            // they belong to different fleets.
            return Catalog::shipped().find("propFactory", stack.sid)->number("type") == shipTypes[type - FirstShipType];
        }));
    return { current, target, current >= target };
}

// Marks the tasks that a won fight has fulfilled, and writes how far it has met each condition.
void judgeTasks(ChannelPointState& point, const Battle& battle, const std::vector<FleetState>& sent, IoBuffer& reply)
{
    std::vector<int> tasks = Catalog::shipped().find("checkPointFactory", point.sid)->list("greatTaskArray");
    reply.writeByte(static_cast<int>(tasks.size()));
    for (int task : tasks) {
        // The conditions need a buffer of their own, since the reply has the reward's state before
        // them, and that is known only after all of them have been judged.
        IoBuffer conditions;
        std::vector<int> all = findTask(task)->list("conditionArray");
        bool isDone = true;
        for (int sid : all) {
            Progress progress = progressOf(*findTask(sid), battle, sent);
            // The loop goes on after a condition that isn't met, so the game is shown the progress
            // of each one. A task without conditions counts as done.
            isDone &= progress.isFulfilled;
            conditions.writeShort(sid);
            conditions.writeBoolean(progress.isFulfilled);
            conditions.writeShort(progress.current);
            conditions.writeShort(progress.target);
        }
        // The first judgement adds the task to the map even if it failed, so writeTasks() lists it
        // from then on. A reward that is claimable or claimed is left alone, so a worse fight
        // later doesn't take it away.
        int& award = point.tasks[task];
        if (isDone && award == ChannelPointState::NotClaimable)
            award = ChannelPointState::Claimable;
        reply.writeShort(task);
        reply.writeByte(award);
        reply.writeByte(static_cast<int>(all.size()));
        reply.write(conditions.getArray(), conditions.top());
    }
}

// Finds the point among those of the degree that the player has chosen. Without a degree, or after
// a new period has cleared the points, every sid is refused. The reference points into the
// player's vector, so it holds only until points are added or cleared.
ChannelPointState& pointOf(PlayerState& player, int sid)
{
    auto point = std::ranges::find(player.part<ChannelState>().points, sid, &ChannelPointState::sid);
    if (point == player.part<ChannelState>().points.end())
        throw Refusal("round_over");
    return *point;
}

void chooseDegree(CommandRequest& request)
{
    PlayerState& player = request.player();
    ChannelState& state = player.part<ChannelState>();
    int degree = request.body.readUnsignedByte();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    // This list and that of the level limits run in parallel: a degree's place in the one is the
    // place of its limit in the other.
    std::vector<int> degrees = rules.list("great_channel_point_degree");
    auto place = std::ranges::find(degrees, degree);
    // A degree can be chosen once in a period, as advance() alone sets it back to 0. An unknown
    // degree has to be refused before its place is used as an index.
    if (request.realm().part<ChannelPeriodState>().isSettled || state.degree != 0 || place == degrees.end())
        throw Refusal("great_channel_activity_noopen");
    if (player.level < rules.at("great_channel_point_limit_lvel", static_cast<int>(place - degrees.begin())))
        throw Refusal("chioce_degree_level_limit");
    state.degree = degree;
    // The points start Closed. Only the first is opened here; each further one is opened by a win
    // at the point before it.
    for (int sid : pointsOfDegree(degree))
        state.points.push_back({ sid });
    state.points.front().state = ChannelPointState::Open;
    writeState(player, request.reply, now());
}

void fight(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (request.body.readUnsignedByte() != static_cast<int>(groups))
        throw Refusal("not_now");
    std::vector<FleetState> sent;
    BattleSide own = BattleSide::of(player, {});
    own.fleets.clear();
    // Each group is read even if it is empty, because the point's sid follows the last one in the
    // request. The fleets fight separately, while sent joins their stacks for the checks and the
    // tasks.
    for (std::size_t group = 0; group < groups; ++group)
        if (std::vector<FleetState> fleet = readSquadrons(request); !fleet.empty()) {
            own.fleets.push_back(BattleSide::ships(fleet));
            sent.insert(sent.end(), fleet.begin(), fleet.end());
        }
    ChannelPointState& point = pointOf(player, request.body.readUnsignedShort());
    // settle() has worked out the ranks already, so a fight during the rest would change points
    // that have been ranked.
    if (request.realm().part<ChannelPeriodState>().isSettled)
        throw Refusal("great_channel_activity_noopen");
    if (point.state == ChannelPointState::Closed)
        throw Refusal("great_point_closed");
    checkShips(player, sent);

    BattleSide enemy = enemyAt(point.sid);
    Battle battle(own, enemy, static_cast<unsigned>(now() + player.id));
    int score = scoreOf(battle, point.sid);
    // This stands before the question of who won, so the ships sunk in a lost fight count too.
    note(player, Deed::Sinking, battle.sunk(Battle::Defender));
    // The battle gets its own buffer because the same bytes are needed twice: in the reply and, as
    // digits, in the record.
    IoBuffer replay;
    writeChannelBattle(replay, battle, own.fleets.size(), enemy.fleets.size());
    request.reply.writeShort(point.sid);
    request.reply.writeByte(battle.stars());
    request.reply.write(replay.getArray(), replay.top());
    // The part of the reply inside this block exists only after a win. The score follows in either
    // case and is 0 after a defeat.
    if (battle.attackerWins()) {
        // The best values are kept, so a weaker win later can't lower what the ranking adds up.
        point.stars = std::max(point.stars, battle.stars());
        point.score = std::max(point.score, score);
        if (point.state == ChannelPointState::Open)
            point.state = ChannelPointState::ChestReady;
        judgeTasks(point, battle, sent, request.reply);
        request.reply.writeByte(point.state);
        // The points lie side by side in a vector in the order in which they open, so the next one
        // is one address further. The last point stands in for its own successor: it isn't Closed,
        // so nothing changes, and its sid is sent again.
        ChannelPointState& next = &point == &player.part<ChannelState>().points.back() ? point : *(&point + 1);
        if (next.state == ChannelPointState::Closed)
            next.state = ChannelPointState::Open;
        request.reply.writeShort(next.sid);
        // The record is shared by the whole realm, so a fight that becomes the best at its point
        // is news for all players. The push carries the full list for this player's degree.
        if (keepRecord(request.realm().part<ChannelPeriodState>(),
                { point.sid, player.name, player.level, battle.stars(), score, digitsOf(replay.unread()) }))
            request.realm().pushToAll(pushOf(ClientPort::news, NewsPush::ChannelRecords,
                [&](IoBuffer& push) { writeRecords(request.realm(), push, player.part<ChannelState>().degree); }));
    }
    request.reply.writeInt(score);
}

void sendReplay(CommandRequest& request)
{
    const std::vector<ChannelRecordState>& records = request.realm().part<ChannelPeriodState>().records;
    // keepRecord() keeps at most one record for a point, so the first match is the only one.
    auto record = std::ranges::find(records, request.body.readUnsignedShort(), &ChannelRecordState::point);
    if (record == records.end())
        throw Refusal("not_now");
    std::string bytes = bytesOf(record->replay);
    request.reply.write(bytes.data(), static_cast<int>(bytes.size()));
}

void openChest(CommandRequest& request)
{
    PlayerState& player = request.player();
    ChannelPointState& point = pointOf(player, request.body.readUnsignedShort());
    std::vector<int> bags = emptyPoint(point);
    // Without bags, emptyPoint() has changed no state, so the refusal leaves the point as it was.
    // Otherwise one request takes the chest and all claimable task rewards together.
    if (bags.empty())
        throw Refusal("not_now");
    for (int bag : bags)
        player.openBag(bag);
    request.reply.writeShort(point.sid);
    request.reply.writeByte(point.state);
    writeTasks(request.reply, point);
}

// A player's rank from 1; 0 if he hasn't conquered a point.
int placeIn(const std::vector<ChannelResult>& ranking, const PlayerState& player)
{
    return placeAmong(ranking, player.id, [](const ChannelResult& result) { return result.player->id; });
}

// The rank goes out as a byte, so the caller has to keep it at 255 or below.
void writePlace(IoBuffer& buffer, const ChannelResult& result, int rank)
{
    buffer.writeUtf(result.player->name);
    buffer.writeShort(result.farthest);
    buffer.writeByte(rank);
    buffer.writeShort(result.stars);
    buffer.writeInt(result.score);
}

void sendRanking(CommandRequest& request)
{
    constexpr std::size_t length = 20, most = 200;
    // Pages count from 1, so page 3 starts at index 40. Page 0 is treated like page 1.
    std::size_t first = length * static_cast<std::size_t>(std::max(request.body.readUnsignedByte() - 1, 0));
    int degree = request.body.readUnsignedByte();
    const PlayerState& player = request.player();
    std::vector<ChannelResult> all = channelRanking(request.realm(), degree, now());
    // The rank is capped to fit its byte, but the result is looked up by the true place: a player
    // at rank 300 is shown as 255 with the result at index 299. He is copied before the list is
    // cut to 200, which could remove him.
    int own = std::min(placeIn(all, player), 255);
    ChannelResult ownResult = own ? all[static_cast<std::size_t>(placeIn(all, player) - 1)] : ChannelResult { &player };
    all.resize(std::min(all.size(), most));
    std::size_t end = std::min(first + length, all.size());
    request.reply.writeByte(degree);
    // A page past the end is empty and not an error: with 45 results, page 4 has first = 60 and
    // end = 45, so 45 - 45 = 0 rows are announced and the loop doesn't run.
    request.reply.writeByte(static_cast<int>(end - std::min(first, end)));
    for (std::size_t i = first; i < end; ++i)
        writePlace(request.reply, all[i], static_cast<int>(i) + 1);
    writePlace(request.reply, ownResult, own);
    request.reply.writeBoolean(end < all.size());
}

void sendRecords(CommandRequest& request)
{
    request.body.readByte(); // number of the page; there is only one
    writeRecords(request.realm(), request.reply, request.body.readUnsignedByte());
}

// Tells which rewards the player's present rank would bring.
void sendRankAward(CommandRequest& request)
{
    const PlayerState& player = request.player();
    int rank = placeIn(channelRanking(request.realm(), player.part<ChannelState>().degree, now()), player);
    // Rank 0 has to be caught here, since channelRewards() would take it for the first place, as 0
    // <= 1.
    writeRewards(request.reply, rank ? channelRewards(player.part<ChannelState>().degree, rank) : std::vector<RewardState>());
}

void claimRankAward(CommandRequest& request)
{
    PlayerState& player = request.player();
    ChannelState& state = player.part<ChannelState>();
    // After a period has been settled, its award is noted at once but can be claimed only when the
    // next period has begun.
    if (request.realm().part<ChannelPeriodState>().isSettled)
        throw Refusal("great_channel_activity_noopen");
    if (!state.isAwardWaiting)
        throw Refusal("round_over");
    // mailRankAward() looks at the same flag, so the award is either claimed or mailed. The degree
    // and rank stay, since writeState() still shows them.
    state.isAwardWaiting = false;
    request.award(channelRewards(state.lastDegree, state.lastRank));
}

// The records hold names and not ids, so a new name has to be carried into them.
void follow(RealmState& realm, const Renaming& renaming)
{
    for (ChannelRecordState& record : realm.part<ChannelPeriodState>().records)
        renaming.follow(record.name);
}

} // namespace

// writeState() also serves as the login's block, so login, push and the reply to a chosen degree
// share one layout. The advance entry sets the news that the tell entry sends.
extern const Area greatChannelArea {
    .name = "great channel",
    .commands = {
        { { ServerPort::channel, ChannelRequest::ChooseDegree }, chooseDegree },
        { { ServerPort::channel, ChannelRequest::GetRankAward }, sendRankAward },
        { { ServerPort::channel, ChannelRequest::ClaimRankAward }, claimRankAward },
        { { ServerPort::fleet, FleetRequest::FightChannel }, fight },
        { { ServerPort::fleet, FleetRequest::ReplayChannel }, sendReplay },
        { { ServerPort::ranking, RankingRequest::GetChannel }, sendRanking },
        { { ServerPort::ranking, RankingRequest::GetChannelRecords }, sendRecords },
        { { ServerPort::player, PlayerRequest::OpenChannelChest }, openChest },
    },
    .player = { .kept = kept<ChannelState>, .begin = begin, .advance = advance },
    .realm = { .kept = kept<ChannelPeriodState>, .begin = beginChannel, .advance = advanceChannel, .nextDue = nextInChannel, .renamed = follow },
    .block = { { "great channel", writeState } },
    .tell = tell,
};

} // namespace practice
