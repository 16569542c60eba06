/*
 * Runs a board game in rounds: players throw dice to swim around an island, land on squares that
 * give finds, and are ranked by laps. Both kinds of throw go through swim, which moves the player,
 * counts laps and lets land play out the square. Some squares leave something open in the state, a
 * hand game or a market, which playHands and sell use until the next throw closes it. advance
 * starts rounds and turns bought and spent gems into dice, tell pushes changes, and payPrizes
 * mails the prizes when a round is over.
 */
#include "server/activities/TreasureIsland.h"

#include "common/ActivityTerms.h"
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "server/Chance.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/activities/TimedRanking.h"
#include "server/lottery/LotteryCommands.h"
#include "server/mail/MailboxState.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"
#include "server/welfare/WelfareState.h"

#include <algorithm>

namespace practice {

// place and told aren't kept, since they only serve to compare with what the game was last told.
template <class Archive> void fields(TreasureIslandState& state, Archive field)
{
    field("round", state.round);
    field("cell", state.cell);
    field("laps", state.laps);
    field("lapAt", state.lapAt);
    field("dice", state.dice);
    field("goldDice", state.goldDice);
    field("wishes", state.wishes);
    field("boughtBefore", state.boughtBefore);
    field("spentBefore", state.spentBefore);
    field("diceForGems", state.diceForGems);
    field("playsHands", state.playsHands);
    field("market", state.market);
}

// The number of the last round whose prizes are settled, which keeps payPrizes from mailing them
// twice.
template <class Archive> void fields(IslandPrizesState& state, Archive field) { field("paid", state.paid); }

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::TreasureIsland;
// The dice with which a round begins at the least. advance doesn't add them to those left over.
constexpr int firstDice = 12, firstGoldDice = 1;
constexpr int boughtForADie = 400, spentForADie = 300; // gems that a player buys or spends for one more die

using enum IslandSquare::Kind;
// The finds of each kind of square, of which giveFind picks one. A colon joins rewards that are
// given together. A kind that land passes to giveFind needs an entry here, because finds.at throws
// for a missing one.
const std::map<int, std::vector<const char*>> finds {
    { Beach, { "5,50000:7,10" } },
    { Money, { "5,10000", "5,20000", "1,10000", "4,5000" } },
    { Chest, { "7,5", "8,2018,1", "8,2021,1:5,5000", "8,2051,1", "8,2041,1", "7,8" } },
    { HandGame, { "7,15", "7,10:8,2021,1", "8,2022,1" } },
};

// Must stay sorted by last, since mailPrize takes the first entry that reaches the rank: rank 2
// gets the prize of 3, rank 11 that of 20, and rank 21 nothing.
const struct Prize {
    int last; // the last place that gets the prize
    std::vector<RewardState> award; // only items, since the game can't show other prizes for places
} prizes[] { { 1, rewardsIn("8,4003,2:8,2022,10") }, { 3, rewardsIn("8,4003,1:8,2022,5") }, { 10, rewardsIn("8,4002,2:8,2022,3") },
    { 20, rewardsIn("8,4002,1:8,2021,5") } };
constexpr std::size_t places = 50; // places of the ranking that are listed

const std::vector<int>& board()
{
    // Read on the first call and not at program start, when the catalog might not be ready. A cell
    // is an index into this list, and the value there is the kind of its square.
    static const std::vector<int> kinds = Catalog::shipped().rules("treasureIslandFactory").list("mapType");
    return kinds;
}

// VIP points don't tell how many gems a player has bought, since he also gets some of them as rewards.
int boughtGems(const PlayerState& player) { return static_cast<int>(player.part<GemDaysState>().bought); }
int boughtNow(const PlayerState& player) { return std::max(boughtGems(player) - player.part<TreasureIslandState>().boughtBefore, 0); }
int spentNow(const PlayerState& player) { return timesOf(player, Deed::Spending) - player.part<TreasureIslandState>().spentBefore; }

void advance(PlayerState& player, int now)
{
    TreasureIslandState& state = player.part<TreasureIslandState>();
    const Round round = roundOf(*player.realm, type, now);
    // Everything not named here, such as laps, wishes and the open market, goes back to its
    // default. A player with 20 dice left keeps 20, and one with 5 gets 12. The totals of gems are
    // noted so that the round counts only what comes after.
    if (state.round != round.number)
        state = { .round = round.number,
            .dice = std::max(state.dice, firstDice), // dice left from the last round stay if they are more than the new ones
            .goldDice = std::max(state.goldDice, firstGoldDice),
            .boughtBefore = boughtGems(player),
            .spentBefore = timesOf(player, Deed::Spending) };
    // Works out all dice earned since the round began and adds only those not yet given. With 900
    // gems bought and 650 spent that is 2 + 2 = 4; if 3 were given before, one is added. Dividing
    // the totals keeps the remainders for later, but gems bought and gems spent don't fill up each
    // other's remainders.
    const int earned = boughtNow(player) / boughtForADie + spentNow(player) / spentForADie;
    state.dice += earned - std::exchange(state.diceForGems, earned);
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    buffer.writeInt(round.endsAt - now);
    // Tells the list of activities whether the player has a die of either kind to throw.
    buffer.writeBoolean(player.part<TreasureIslandState>().dice + player.part<TreasureIslandState>().goldDice > 0);
}

// The player's laps round the island. Some captains whom the server has invented swim, too, each at his own pace.
TimedPlace placeOf(const PlayerState& player, const Round& round, int now)
{
    if (player.past != Past::Stranger) {
        const TreasureIslandState& state = player.part<TreasureIslandState>();
        // The state may still belong to an earlier round if advance hasn't run for this player.
        // Its laps then count as 0, which keeps him out of the ranking.
        return { &player, state.round == round.number ? state.laps : 0, state.lapAt };
    }
    constexpr int fastest = 270, range = 1300;
    // Only every fourth captain by number swims, and the round's number shifts the choice, so
    // other captains swim in the next round.
    if ((player.id + round.number) % 4)
        return { &player, 0, 0 };
    // Nothing is stored for these captains: their laps follow from id, round and time, so the same
    // moment gives the same ranking again. A lap takes 270 to 1569 seconds. Captain 10 in round 2
    // gets 270 + (370 + 122) % 1300 = 762 seconds, which makes 4 laps after an hour, the last one
    // finished 3048 seconds after the start.
    const int lap = fastest + (player.id * 37 + round.number * 61) % range;
    // The clamp stops the captains when the round ends, so that a ranking made later still shows
    // the final laps.
    const int laps = std::clamp(now - round.startsAt, 0, round.endsAt - round.startsAt) / lap;
    return { &player, laps, round.startsAt + laps * lap };
}

// Built anew from all players of the realm on each call, and so is each rank that rankOf returns.
std::vector<TimedPlace> ranking(const RealmState& realm, const Round& round, int now)
{
    return timedRanking(realm, [&](const PlayerState& player) { return placeOf(player, round, now); });
}

int rankOf(const PlayerState& player, int now) { return rankIn(ranking(*player.realm, roundOf(*player.realm, type, now), now), player); }

void writePlace(IoBuffer& buffer, int rank, const PlayerState& player, const TimedPlace& place)
{
    buffer.writeByte(rank);
    buffer.writeUtf(player.name);
    buffer.writeInt(place.count);
    // placeOf can return 0 laps along with a lap time from an earlier round, so the time is sent
    // only if there are laps.
    buffer.writeInt(place.count ? place.at : 0);
}

void writeRanking(const PlayerState& player, IoBuffer& buffer, int now)
{
    const Round round = roundOf(*player.realm, type, now);
    const std::vector<TimedPlace> ranked = ranking(*player.realm, round, now);
    const auto shown = static_cast<int>(std::min(ranked.size(), places));
    // The player's own place goes first, even if he is unranked or stands below the places that
    // are listed.
    writePlace(buffer, rankIn(ranked, player), player, placeOf(player, round, now));
    buffer.writeByte(shown);
    for (int i = 0; i < shown; ++i) {
        const TimedPlace& place = ranked[static_cast<std::size_t>(i)];
        writePlace(buffer, i + 1, *place.player, place);
    }
}

// The commands reach the state through this check, which refuses them when no round is on. swim
// doesn't check again, so whoever calls it has to come through here first.
TreasureIslandState& stateOf(PlayerState& player)
{
    checkIsOn(player, type);
    return player.part<TreasureIslandState>();
}

void tellBoard(CommandRequest& request)
{
    PlayerState& player = request.player();
    TreasureIslandState& state = stateOf(player);
    IoBuffer& reply = request.reply;
    // Besides filling the reply, this gives tell a place to compare with, and so starts the pushes
    // for this player.
    state.place = rankOf(player, player.clock);
    reply.writeShort(boughtForADie);
    reply.writeShort(spentForADie);
    for (int number : { boughtNow(player), spentNow(player), state.goldDice, state.dice, state.laps })
        reply.writeInt(number);
    reply.writeByte(state.cell);
    reply.writeShort(state.wishes);
    reply.writeByte(state.place);
    reply.writeByte(std::size(prizes));
    for (const Prize& prize : prizes) {
        reply.writeByte(prize.last);
        // Counts numbers and not awards, as each award is sent as a sid and an amount.
        reply.writeByte(static_cast<int>(2 * prize.award.size()));
        for (const RewardState& award : prize.award) {
            reply.writeInt(award.sid);
            reply.writeInt(static_cast<int>(award.amount));
        }
    }
}

// Gives the player a random find of a square of this kind, and gives it once more for each of his wishes.
void giveFind(PlayerState& player, int kind, IoBuffer& reply)
{
    constexpr int islandGems = 3;
    const auto& choice = finds.at(kind);
    std::vector<RewardState> find = grown(rewardsIn(pick(choice)), player.level);
    // Uses up all wishes at once: with two of them the find is given three times. A find won in
    // the hand game uses them too.
    const int times = 1 + std::exchange(player.part<TreasureIslandState>().wishes, 0);
    for (RewardState& reward : find) {
        reward.amount *= times;
        giveWon(player, { reward });
        // The reply marks gems with a type of its own. It is changed only after giveWon has paid
        // the reward under its real type.
        if (reward.type == RewardType::Gems)
            reward.type = islandGems;
    }
    writeRewards(reply, find);
}

void openMarket(TreasureIslandState& state, IoBuffer& reply)
{
    // Remembers which goods are on offer, so that sell can look up the chosen one itself.
    state.market = between(0, static_cast<int>(islandGoods.size()) - 1);
    const auto& goods = islandGoods[static_cast<std::size_t>(state.market)];
    // Three numbers for each good: sid, count and price. sell works out the price in the same way.
    reply.writeByte(static_cast<int>(3 * goods.size()));
    for (const Good& good : goods)
        for (int number : { good.sid, good.count, priceOf(good.content(), offerShare) })
            reply.writeInt(number);
}

// Plays out the square and adds to the reply what belongs to its kind. swim has sent the kind
// before, so the game knows what follows. The hand game adds nothing, since its result comes with
// the reply to playHands.
void land(PlayerState& player, int kind, IoBuffer& reply)
{
    TreasureIslandState& state = player.part<TreasureIslandState>();
    switch (kind) {
    case GoldDie:
        return reply.writeShort(++state.goldDice);
    case HandGame:
        state.playsHands = true;
        return;
    case Wish:
        ++state.wishes;
        return reply.writeShort(1);
    case Tunnel: {
        const auto first = static_cast<int>(std::ranges::find(board(), kind) - board().begin());
        // Searching backwards, base() points one past the square that was found, hence the - 1.
        // With tunnels at 5 and 17, first is 5 and last is 17.
        const auto last = static_cast<int>(std::find(board().rbegin(), board().rend(), kind).base() - board().begin()) - 1;
        // Landing on the first tunnel leads to the last one, and landing on any other leads back
        // to the first. The lap count stays as it is, and the far end isn't played as a new
        // landing.
        state.cell = state.cell == first ? last : first;
        return reply.writeByte(state.cell);
    }
    case Market:
        return openMarket(state, reply);
    default:
        giveFind(player, kind, reply);
    }
}

void swim(CommandRequest& request, int points)
{
    const auto cells = static_cast<int>(board().size());
    PlayerState& player = request.player();
    TreasureIslandState& state = player.part<TreasureIslandState>();
    // A new throw ends what the last square had left open. land may open it again below, so these
    // lines have to come first.
    state.playsHands = false;
    state.market = TreasureIslandState::notThere;
    state.cell += points;
    // Passing the end of the board completes a lap. On a board of 40 squares, 38 + 5 = 43 becomes
    // cell 3. One subtraction is enough as long as the board has at least the 6 squares of the
    // longest throw.
    if (state.cell >= cells) {
        state.cell -= cells;
        // Set only when a lap is completed, because the ranking puts the earlier of two players
        // with equal laps first.
        state.lapAt = player.clock;
        ++state.laps;
    }
    // Worked out after the laps have changed. Storing it also keeps tell from pushing a place that
    // this reply already shows.
    state.place = rankOf(player, player.clock);
    const int kind = board()[static_cast<std::size_t>(state.cell)];
    request.reply.writeByte(points);
    request.reply.writeInt(state.laps);
    // The cell sent here is the one the throw led to. If it is a tunnel, land sends the far end
    // after it.
    for (int number : { state.cell, state.place, kind })
        request.reply.writeByte(number);
    land(player, kind, request.reply);
}

void pay(int& dice)
{
    // Throws before anything is taken, so dice can't fall below 0.
    if (dice < 1)
        throw Refusal("island_no_dice");
    --dice;
}

void throwDie(CommandRequest& request)
{
    pay(stateOf(request.player()).dice);
    swim(request, between(1, 6));
}

void throwGoldDie(CommandRequest& request)
{
    const int points = request.body.readByte();
    // The player chooses the points of a golden die himself. They are checked before pay, so that
    // a wrong number doesn't cost a die.
    if (points < 1 || points > 6)
        throw Refusal("not_now");
    pay(stateOf(request.player()).goldDice);
    swim(request, points);
}

// The player plays rock, paper, scissors against the islander. Half of the time the islander lets him win.
void playHands(CommandRequest& request)
{
    constexpr int hands = 3;
    PlayerState& player = request.player();
    const int own = request.body.readByte();
    if (!stateOf(player).playsHands || own < 1 || own > hands)
        throw Refusal("not_now");
    // The hand that the player's own hand beats: 1 beats 2, 2 beats 3, and 3 beats 1.
    const int beaten = own % hands + 1;
    // The other half of the time the islander picks freely and still loses one time in three, so
    // the player wins two games out of three.
    const int other = between(0, 1) ? beaten : between(1, hands);
    const bool wins = other == beaten;
    request.reply.writeByte(other);
    request.reply.writeBoolean(wins);
    // A draw or a defeat leaves playsHands set, so the player may try again until he wins or
    // throws the next die.
    if (!wins)
        return;
    player.part<TreasureIslandState>().playsHands = false;
    giveFind(player, HandGame, request.reply);
}

// Sells the player a thing of the market, at the server's price and not at the one that the game sends.
void sell(CommandRequest& request)
{
    PlayerState& player = request.player();
    TreasureIslandState& state = stateOf(player);
    if (state.market == TreasureIslandState::notThere)
        throw Refusal("not_now");
    const auto& goods = islandGoods[static_cast<std::size_t>(state.market)];
    const auto* good = std::ranges::find(goods, request.body.readInt(), &Good::sid);
    if (good == goods.end())
        throw Refusal("not_sold");
    // Payment comes first: if payGems throws, nothing has been given and the market stays open.
    // After a sale the market closes, so one landing allows one purchase.
    player.payGems(priceOf(good->content(), offerShare));
    state.market = TreasureIslandState::notThere;
    player.giveAll(good->content());
    request.reply.writeInt(good->sid);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    // Adds dice earned with gems since the last call, so that the push below carries the new
    // number.
    advance(player, now);
    TreasureIslandState& state = player.part<TreasureIslandState>();
    // Without a place from tellBoard or swim there is nothing to compare with, so no pushes are
    // sent.
    if (state.place == TreasureIslandState::notThere || !roundOf(*player.realm, type, now).isOn(now))
        return;
    // One sum stands for both numbers, so buying as well as spending gems leads to a push.
    const int gems = boughtNow(player) + spentNow(player);
    if (std::exchange(state.told, gems) != gems)
        pushes.push_back(pushOf(ClientPort::activity, ActivityPush::TreasureDice, [&](IoBuffer& push) {
            for (int number : { boughtNow(player), spentNow(player), state.goldDice, state.dice })
                push.writeInt(number);
        }));
    // The place can change though the player does nothing, since others complete laps and the
    // invented captains move on with the clock.
    const int place = rankOf(player, now);
    if (std::exchange(state.place, place) != place)
        pushes.push_back(
            pushOf(ClientPort::activity, ActivityPush::TreasureRanking, [&](IoBuffer& push) { writeRanking(player, push, now); }));
}

void mailPrize(PlayerState& winner, int rank, int now)
{
    const auto* prize = std::ranges::find_if(prizes, [rank](const Prize& one) { return rank <= one.last; });
    if (prize == std::end(prizes))
        return;
    deliver(winner,
        { .type = MailType::SystemMail2,
            .title = "Treasure island",
            .sender = "Headquarters",
            .text
            = "The swim around the island is over, and you are number " + std::to_string(rank) + ". Dry yourself, and claim your prize.",
            .sentAt = now,
            .rewards = prize->award });
}

int lastOver(const RealmState& realm, int now)
{
    const Round round = roundOf(realm, type, now);
    // While round 7 is on, the last one over is 6. When 7 has ended and 8 hasn't begun, roundOf
    // still gives 7, and that is the one over.
    return round.isOn(now) ? round.number - 1 : round.number;
}

void payPrizes(RealmState& realm, int now)
{
    const int over = lastOver(realm, now);
    // Stores the number before any mail goes out, so that a second call for the same round returns
    // here. If several rounds have ended since the last call, only the latest is paid.
    if (std::exchange(realm.part<IslandPrizesState>().paid, over) >= over)
        return;
    Round round = roundOf(realm, type, now);
    // If the next round is already on, the moment before its start leads back to the one that is
    // over.
    if (round.number != over)
        round = roundOf(realm, type, round.startsAt - 1);
    int rank = 0;
    // Ranks as of the round's end. Players whose advance has already moved them to the next round
    // have 0 laps here, so the prizes have to be paid before that. Invented captains get no mail
    // but do take up ranks: behind one of them, the best player is number 2 and gets the prize for
    // that.
    for (const TimedPlace& place : ranking(realm, round, round.endsAt))
        if (++rank; place.player->past != Past::Stranger)
            mailPrize(realm.changeable(*place.player), rank, now);
}

} // namespace

// begin marks the rounds already over as paid, so that a new realm sends no prizes for them.
// nextDue names the end of the round as the time when payPrizes has work to do.
extern const Area treasureIslandArea {
    .name = "treasure island",
    .commands = {
        { { ServerPort::activity, ActivityRequest::GetTreasureIsland }, tellBoard },
        { { ServerPort::activity, ActivityRequest::ThrowDie }, throwDie },
        { { ServerPort::activity, ActivityRequest::ThrowGoldDie }, throwGoldDie },
        { { ServerPort::activity, ActivityRequest::PlayHands }, playHands },
        { { ServerPort::activity, ActivityRequest::BuyOnIsland }, sell },
        { { ServerPort::activity, ActivityRequest::GetTreasureRanking },
            [](CommandRequest& request) { writeRanking(request.player(), request.reply, request.player().clock); } },
    },
    .player = { .kept = kept<TreasureIslandState>, .advance = advance },
    .realm = { .kept = kept<IslandPrizesState>,
        .begin = [](RealmState& realm, int now) { realm.part<IslandPrizesState>().paid = lastOver(realm, now); },
        .advance = payPrizes,
        .nextDue = [](const RealmState& realm) { return nextEnd(realm, type); } },
    .tell = tell,
    .activities = { { type, write } },
};

} // namespace practice
