/*
 * Sells goods from two rotating tables, one paid with gems and one with honour coins. The clock
 * alone picks the row on sale, so a player only stores the number of a period and the set of sids
 * bought in it. Both shops share that set, so a sale for honour is noted as the negative sid. A
 * purchase looks up the good, checks earlier purchases and then the funds, and throws a Refusal
 * before anything is handed over or noted.
 */
#include "client/ClientHelpers.h"
#include "server/Command.h"
#include "server/Quartermaster.h"

#include <algorithm>
#include <set>
#include <span>

namespace practice {

namespace {

using client::IoBuffer;

constexpr int period = 8 * 3600;
constexpr int stock = 5; // of each good
constexpr int honourPurchases = 2; // in one period

struct Good {
    int sid;
    int count;
    int price;
};
// By turns
constexpr Good forGems[][4] = {
    { { 2021, 10, 60 }, { 2018, 5, 45 }, { 4002, 2, 90 }, { 2051, 5, 40 } },
    { { 2022, 5, 120 }, { 2041, 5, 45 }, { 4001, 10, 80 }, { 902, 20, 70 } },
    { { 2009, 10, 100 }, { 4003, 1, 110 }, { 2018, 10, 80 }, { 2021, 5, 32 } },
};
constexpr Good forHonour[][3] = {
    { { 4003, 1, 30 }, { 2022, 5, 40 }, { 2009, 10, 25 } },
    { { 4002, 3, 35 }, { 2021, 20, 45 }, { 2051, 10, 30 } },
};

template <std::size_t turns, std::size_t count> const auto& goodsOf(const Good (&all)[turns][count], int now)
{
    // The tables turn independently. At now = 100000 the period is 100000 / 28800 = 3, so three
    // gem rows give row 0 and two honour rows give row 1.
    return all[static_cast<std::size_t>(now / period) % turns];
}

// Ranges from 28800 at the start of a period down to 1, never 0. At now = 100000 it is 28800 -
// 13600 = 15200.
int secondsLeft(int now) { return period - now % period; }

// What the player has bought in this period, by sid
std::set<int> boughtOf(const PlayerState& player, int now)
{
    // A set from another period counts as empty, so nothing has to clear it when the goods change.
    return player.shopPeriod == now / period ? player.shopBought : std::set<int>();
}

// Those for honour are remembered below zero.
int countHonour(const std::set<int>& bought)
{
    return static_cast<int>(std::ranges::count_if(bought, [](int sid) { return sid < 0; }));
}

void noteBought(PlayerState& player, int sid, int now)
{
    // Must come before shopPeriod is set. Otherwise boughtOf would take the purchases of an old
    // period for those of the new one.
    player.shopBought = boughtOf(player, now);
    player.shopPeriod = now / period;
    player.shopBought.insert(sid);
}

// Searches only the row on sale, so a sid from an earlier period is refused. The reference points
// into the constant tables and stays valid.
const Good& findGood(std::span<const Good> goods, int sid)
{
    auto good = std::ranges::find(goods, sid, &Good::sid);
    if (good == goods.end())
        throw Refusal("not_sold");
    return *good;
}

void buyForGems(Visit& visit)
{
    constexpr int newsPort = 2000;
    constexpr int pushGoods = 97;
    PlayerState& player = visit.player();
    int now = client::currentTimeSeconds();
    const Good& good = findGood(goodsOf(forGems, now), visit.request.readUnsignedShort());
    if (boughtOf(player, now).contains(good.sid))
        throw Refusal("not_sold");
    if (!player.payGems(good.price))
        throw Refusal("gem_lack");
    player.addProp(good.sid, good.count);
    noteBought(player, good.sid, now);
    IoBuffer push;
    push.writeByte(pushGoods);
    // Written after noteBought, so that the list already shows this good as bought.
    writeQuartermaster(player, push, now);
    visit.session->push(newsPort, push);
}

void buyForHonour(Visit& visit)
{
    PlayerState& player = visit.player();
    int now = client::currentTimeSeconds();
    const Good& good = findGood(goodsOf(forHonour, now), visit.request.readUnsignedShort());
    std::set<int> bought = boughtOf(player, now);
    // Buying sid 2022 for gems stores 2022, which neither blocks -2022 here nor uses up one of the
    // honour purchases.
    if (bought.contains(-good.sid) || countHonour(bought) >= honourPurchases)
        throw Refusal("not_sold");
    std::int64_t& coins = player.resources[PlayerState::HonourCoins];
    if (coins < good.price)
        throw Refusal("honour_coin_lack");
    coins -= good.price;
    player.news.resources = true;
    player.addProp(good.sid, good.count);
    noteBought(player, -good.sid, now);
}

} // namespace

void writeQuartermaster(const PlayerState& player, IoBuffer& buffer, int now)
{
    buffer.writeBoolean(player.level >= quartermasterLevel);
    if (player.level < quartermasterLevel)
        return;
    std::set<int> bought = boughtOf(player, now);
    const auto& goods = goodsOf(forGems, now);
    buffer.writeInt(secondsLeft(now));
    buffer.writeByte(static_cast<int>(std::size(goods)));
    int id = 0;
    for (const Good& good : goods) {
        bool isBought = bought.contains(good.sid);
        buffer.writeByte(++id);
        buffer.writeShort(good.sid);
        // isBought counts as 0 or 1, so a bought good shows 4 of 5 left.
        for (int number : { good.count, stock - isBought, stock, good.price })
            buffer.writeInt(number);
        buffer.writeBoolean(isBought);
    }
}

void writeHonourShop(const PlayerState& player, IoBuffer& buffer, int now)
{
    buffer.writeBoolean(player.level >= quartermasterLevel);
    if (player.level < quartermasterLevel)
        return;
    std::set<int> bought = boughtOf(player, now);
    const auto& goods = goodsOf(forHonour, now);
    buffer.writeInt(secondsLeft(now));
    // Can't fall below 0, since buyForHonour refuses once two negative sids are in the set.
    buffer.writeByte(honourPurchases - countHonour(bought));
    buffer.writeByte(static_cast<int>(std::size(goods)));
    for (const Good& good : goods) {
        for (int number : { good.sid, good.count, good.price })
            buffer.writeInt(number);
        buffer.writeBoolean(bought.contains(-good.sid));
    }
}

const Commands quartermasterCommands {
    { { 1007, 10 }, buyForGems },
    { { 1007, 11 }, buyForHonour },
    { { 1020, 46 }, [](Visit& visit) { writeQuartermaster(visit.player(), visit.reply, client::currentTimeSeconds()); } },
    { { 1020, 49 }, [](Visit& visit) { writeHonourShop(visit.player(), visit.reply, client::currentTimeSeconds()); } },
};

} // namespace practice
