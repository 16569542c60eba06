/*
 * Sells goods in two shops, one for gems and one for honour coins, whose stock is picked from
 * fixed tables by the clock alone. Purchases are noted in one set, with the sid negated for
 * honour, and both the lists and the purchase commands read it. When the clock enters a new
 * period, `advance` empties the set and raises flags, which `tell` later turns into pushes and
 * lowers again. `begin` has to set the period and the open state first, or the first `advance`
 * would take them for news.
 */
#include "server/quartermaster/QuartermasterState.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/player/HonourCoins.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>
#include <span>

namespace practice {

// The two flags for untold news are not among the kept fields; only the period, the purchases and
// the open state go through the archive.
template <class Archive> void fields(QuartermasterState& state, Archive field)
{
    field("period", state.period);
    field("bought", state.bought);
    field("isOpen", state.isOpen);
}

namespace {

using client::IoBuffer;

constexpr int level = 8; // the player's level from which on the quartermaster sells for gems and for honour
constexpr int period = 8 * 3600;
// `bought` is a set and records whether a good was bought, not how often, so a number above 1
// would need another kind of record.
constexpr int stock = 1; // how often a player can buy the same good in one period
constexpr int honourPurchases = 2; // goods that a player can buy for honour in one period

template <std::size_t turns, std::size_t count> const auto& goodsOf(const Good (&all)[turns][count], int now)
{
    // The same second gives the same goods for all players. With two turns, now = 100000 gives
    // 100000 / 28800 = 3, and 3 % 2 picks the second row.
    return all[static_cast<std::size_t>(now / period) % turns];
}

// At now = 100000, 13600 seconds of the period have passed and 15200 are left. On the boundary
// itself the result is a full period, not 0.
int secondsLeft(int now) { return period - now % period; }

int countHonour(const std::set<int>& bought)
{
    return static_cast<int>(std::ranges::count_if(bought, [](int sid) { return sid < 0; }));
}

const Good& findGood(std::span<const Good> goods, int sid)
{
    // The result refers to the element in the caller's table, not to a copy; `buyForGems` works
    // out the good's place from its address.
    auto good = std::ranges::find(goods, sid, &Good::sid);
    if (good == goods.end())
        throw Refusal("not_sold");
    return *good;
}

void writeGoodsForGems(const PlayerState& player, IoBuffer& buffer, int now)
{
    // Closed shops write the single false and nothing more, so a reader must stop there.
    bool isOpen = player.level >= level;
    buffer.writeBoolean(isOpen);
    if (!isOpen)
        return;
    const auto& goods = goodsOf(forGems, now);
    buffer.writeInt(secondsLeft(now));
    buffer.writeByte(static_cast<int>(std::size(goods)));
    int id = 0;
    for (const Good& good : goods) {
        // Becomes 1 or 0 in the subtraction below: a good that has been bought shows 1 - 1 = 0
        // left of a stock of 1.
        bool isBought = player.part<QuartermasterState>().bought.contains(good.sid);
        // Places count from 1, and `buyForGems` expects the same numbering back.
        buffer.writeByte(++id);
        buffer.writeShort(good.sid);
        for (int number : { good.count, stock - isBought, stock, priceOf(good.content(), quartermasterShare) })
            buffer.writeInt(number);
        buffer.writeBoolean(isBought);
    }
}

void writeGoodsForHonour(const PlayerState& player, IoBuffer& buffer, int now)
{
    bool isOpen = player.level >= level;
    buffer.writeBoolean(isOpen);
    if (!isOpen)
        return;
    const std::set<int>& bought = player.part<QuartermasterState>().bought;
    const auto& goods = goodsOf(forHonour, now);
    buffer.writeInt(secondsLeft(now));
    // Purchases still open for honour: after one of the two, 2 - 1 = 1 is written. Goods bought
    // for gems have positive sids and don't count.
    buffer.writeByte(honourPurchases - countHonour(bought));
    buffer.writeByte(static_cast<int>(std::size(goods)));
    for (const Good& good : goods) {
        for (int number : { good.sid, good.count, coinsFor(good.content()) })
            buffer.writeInt(number);
        buffer.writeBoolean(bought.contains(-good.sid));
    }
}

Push goodsForGems(const PlayerState& player, int now)
{
    return pushOf(ClientPort::news, NewsPush::GoodsForGems, [&](IoBuffer& push) { writeGoodsForGems(player, push, now); });
}

void buyForGems(CommandRequest& request)
{
    PlayerState& player = request.player();
    const auto& goods = goodsOf(forGems, player.clock);
    const Good& good = findGood(goods, request.body.readUnsignedShort());
    // The game sends the good's place, too. Another place means that the player saw older goods, at another price.
    const auto id = &good - std::begin(goods) + 1;
    // The place is read after the sid, in the order of the request. The read stands first in the
    // condition, so it happens whether or not the good was bought before.
    if (request.body.readUnsignedByte() != id || player.part<QuartermasterState>().bought.contains(good.sid))
        throw Refusal("not_sold");
    // Payment comes before the goods and the record, so a payment that throws leaves both
    // untouched.
    player.payGems(priceOf(good.content(), quartermasterShare));
    player.addProp(good.sid, good.count);
    player.part<QuartermasterState>().bought.insert(good.sid);
    // Built after the purchase is recorded, so that the list sent shows the good as sold out.
    Push news = goodsForGems(player, player.clock);
    request.session->push(news.clientPort, news.payload);
}

void buyForHonour(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Good& good = findGood(goodsOf(forHonour, player.clock), request.body.readUnsignedShort());
    std::set<int>& bought = player.part<QuartermasterState>().bought;
    const int price = coinsFor(good.content());
    // The count is read before the price, and `&&` keeps that order. If the count differs, the
    // price stays unread, which doesn't matter because the request is refused anyway.
    const bool isAsShown = request.body.readUnsignedShort() == good.count && request.body.readUnsignedShort() == price;
    if (!isAsShown || bought.contains(-good.sid) || countHonour(bought) >= honourPurchases)
        throw Refusal("not_sold");
    payHonourCoins(player, price);
    player.addProp(good.sid, good.count);
    // The minus sign keeps this apart from the same sid bought for gems and lets `countHonour`
    // find it.
    bought.insert(-good.sid);
}

void begin(PlayerState& player, int now)
{
    // Starting in the current period keeps the first `advance` from seeing a change that didn't
    // happen.
    player.part<QuartermasterState>().period = now / period;
    player.part<QuartermasterState>().isOpen = player.level >= level;
}

void advance(PlayerState& player, int now)
{
    QuartermasterState& state = player.part<QuartermasterState>();
    // Stores the new period and compares the old one with it in one step. A player who was away
    // for several periods gets one reset, as after a single one.
    if (std::exchange(state.period, now / period) != now / period) {
        state.bought.clear();
        // A player whose shops are still closed gets no news of changed goods.
        state.hasNewGoods = state.isOpen;
    }
    // The level is tested first, so `isOpen` is set only once it is reached. From then on the
    // exchange returns true and the opening isn't announced again.
    if (player.level >= level && !std::exchange(state.isOpen, true))
        state.hasOpened = state.hasNewGoods = true;
}

// The first second of the next period: for period 3 that is 4 * 28800 = 115200.
int nextDue(const PlayerState& player) { return (player.part<QuartermasterState>().period + 1) * period; }

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    // Reading a flag also lowers it, so one change leads to one push, however often this runs.
    if (std::exchange(player.part<QuartermasterState>().hasNewGoods, false))
        pushes.push_back(goodsForGems(player, now));
    // Told that the honour shop has opened, the game asks for its goods.
    if (std::exchange(player.part<QuartermasterState>().hasOpened, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::HonourShop, [](IoBuffer& push) { push.writeBoolean(true); }));
}

} // namespace

extern const Area quartermasterArea {
    .name = "quartermaster",
    .commands = {
        { { ServerPort::shop, ShopRequest::BuyForGems }, buyForGems },
        { { ServerPort::shop, ShopRequest::BuyForHonour }, buyForHonour },
        { { ServerPort::activity, ActivityRequest::GetGoodsForGems },
            [](CommandRequest& request) { writeGoodsForGems(request.player(), request.reply, request.player().clock); } },
        { { ServerPort::activity, ActivityRequest::GetGoodsForHonour },
            [](CommandRequest& request) { writeGoodsForHonour(request.player(), request.reply, request.player().clock); } },
    },
    .player = { .kept = kept<QuartermasterState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .block = { { "quartermaster",
        [](const PlayerState& player, IoBuffer& buffer, int now) {
            // Both lists begin with their own open flag, so a player below the level gets two
            // false values here.
            writeGoodsForGems(player, buffer, now);
            writeGoodsForHonour(player, buffer, now);
        } } },
    .tell = tell,
};

} // namespace practice
