/*
 * Turns orders of the device's store into gems, coins or days of a month card, and lets the player
 * use what they bring. deliver reads an order's text, looks up the role named in it and credits
 * each serial once. credit also opens the rewards of the first purchase, which takeFirstReward
 * gives out one at a time. exchangeCoins changes coins into gems at the rate in the catalog.
 */
#include "client/ClientHelpers.h"
#include "kit/str_kit.h"
#include "server/Accounts.h"
#include "server/Catalog.h"
#include "server/Command.h"
#include "server/LocalTime.h"

#include <cstdlib>

namespace practice {

namespace {

constexpr int allFirstRewards = 0xF;

// An order of the device's store, as the game has written it
struct Purchase {
    int serial = 0;
    std::string product; // the last part of its id: "160", "coin30" or "card5"
    int role = 0;
};

enum Result { Credited = 1, Refused = 2, Settled = 3 };
enum Kind { GemPack, MonthCard, CoinPack };

// A text without exactly eight fields gives an empty purchase with role 0. In the fifth field,
// "x&role=12" gives role 12, and a field without the mark gives 0.
Purchase purchaseIn(const std::string& text)
{
    constexpr std::size_t fieldCount = 8;
    std::vector<std::string> fields = str_kit::split(text, ",");
    if (fields.size() != fieldCount)
        return {};
    std::size_t role = fields[4].find("&role=");
    return { std::atoi(fields[0].c_str()), fields[1].substr(fields[1].rfind('.') + 1),
        role == std::string::npos ? 0 : std::atoi(fields[4].c_str() + role + std::string_view("&role=").size()) };
}

PlayerState* playerById(World& world, int id)
{
    for (auto& [name, account] : world.accounts)
        if (auto role = account.roles.find(id); role != account.roles.end())
            return &role->second.state;
    return nullptr;
}

// The first purchase brings rewards, which the player takes one by one.
void noteFirst(PlayerState& player, int gems)
{
    // The second condition keeps the rewards from opening again once any of them has been taken.
    if (player.hasFirstRewards || player.firstRewardsTaken != 0)
        return;
    player.firstGems = gems;
    player.hasFirstRewards = player.news.firstPurchase = true;
}

Kind credit(PlayerState& player, const std::string& product)
{
    constexpr int cardDays = 30;
    constexpr int smallestPack = 50;
    constexpr int gemsOfGiftPack = 960;
    player.news.resources = true;
    if (product.starts_with("coin")) {
        // The number follows the four letters: "coin30" adds 30.
        player.resources[PlayerState::HonourCoins] += std::atoi(product.c_str() + 4);
        return CoinPack;
    }
    if (product.starts_with("card")) {
        const int now = client::currentTimeSeconds();
        // Must be read before the end date moves, as the card's gift is mailed only when no card
        // was running.
        const bool isNew = !player.hasMonthCard();
        // A running card is extended from its own end, an ended one starts from now.
        player.monthCardEndsAt = std::max(player.monthCardEndsAt, now) + cardDays * secondsADay;
        player.news.monthCard = true;
        if (isNew)
            player.mailCardGift(now);
        noteFirst(player, smallestPack);
        return MonthCard;
    }
    int gems = std::atoi(product.c_str());
    player.resources[PlayerState::Gems] += gems;
    player.addVipPoints(gems);
    player.gemDays.bought += gems;
    noteFirst(player, gems);
    if (gems == gemsOfGiftPack)
        player.giveGiftPack(client::currentTimeSeconds());
    return GemPack;
}

// A game can also ask for a bare number of gems, whose first byte looks like a command. Nobody gets gems for that.
void refuseBareNumber(const Visit& visit)
{
    constexpr int restOfNumber = 1;
    if (visit.request.length() <= restOfNumber)
        throw Refusal("not_now");
}

void order(Visit& visit)
{
    refuseBareNumber(visit);
    visit.player();
    visit.reply.writeInt(0);
    // Realms count from 0 inside the server and from 1 here: realm 0 gives "1_1".
    visit.reply.writeUtf("1_" + std::to_string(visit.session->realm + 1));
}

// The store asks again until it hears that an order is delivered.
void deliver(Visit& visit)
{
    constexpr int noReceipt = 255;
    refuseBareNumber(visit);
    const PlayerState& asker = visit.player();
    Purchase purchase = purchaseIn(visit.request.readUtf());
    PlayerState* owner = playerById(visit.world, purchase.role);
    // insert reports whether the serial was new, so an order that the store repeats is answered as
    // settled without a second credit. Serials are kept for each role.
    bool isNew = owner && owner->creditedOrders.insert(purchase.serial).second;
    if (!isNew) {
        visit.reply.writeByte(owner ? Settled : Refused);
        return visit.reply.writeByte(noReceipt);
    }
    Kind kind = credit(*owner, purchase.product);
    // The asker's game must not show amounts that went to another role, so it hears only that the
    // order is done.
    if (owner != &asker) { // whose login will tell him
        visit.reply.writeByte(Settled);
        return visit.reply.writeByte(noReceipt);
    }
    visit.reply.writeByte(Credited);
    for (PlayerState::Resource resource : { PlayerState::Gems, PlayerState::GemsBought, PlayerState::HonourCoins })
        visit.reply.writeLongLong(owner->resources[resource]);
    visit.reply.writeByte(kind);
}

void takeFirstReward(Visit& visit)
{
    PlayerState& player = visit.player();
    int slot = visit.request.readByte();
    // One bit stands for each of four slots: with 0b0101 taken, slot 2 shifts to 1 and is refused,
    // while slot 1 shifts to 0b10 and is free.
    bool isThere = player.hasFirstRewards && slot >= 0 && slot < 4 && (player.firstRewardsTaken >> slot & 1) == 0;
    if (!isThere)
        throw Refusal("not_now");
    int prop = Catalog::shipped().rules("roleFactory").at("firstChargeArray", slot - 1);
    // Slot 0 is the gems of the first purchase again; the other slots are items from the rules.
    RewardState reward = slot ? RewardState { RewardType::Item, 1, prop } : RewardState { RewardType::Gems, player.firstGems };
    player.give(reward);
    player.firstRewardsTaken |= 1 << slot;
    // Turns false with the fourth reward, when all four bits are set.
    player.hasFirstRewards = player.firstRewardsTaken != allFirstRewards;
    visit.reply.writeBoolean(player.hasFirstRewards);
    visit.reply.writeByte(player.firstRewardsTaken);
    writeRewards(visit.reply, { reward });
}

void exchangeCoins(Visit& visit)
{
    PlayerState& player = visit.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    int coins = visit.request.readInt();
    // A reference, so the subtraction below changes the player's own stock.
    std::int64_t& stock = player.resources[PlayerState::HonourCoins];
    if (coins < 1 || coins > rules.number("conversionMaxLimit"))
        throw Refusal("not_now");
    if (stock < coins)
        throw Refusal("honour_coin_lack");
    stock -= coins;
    player.resources[PlayerState::Gems] += std::int64_t(coins) * rules.number("honorConversionGem");
    player.news.resources = true;
}

} // namespace

const Commands paymentCommands {
    { { ServerPort::player, 28 }, takeFirstReward },
    { { ServerPort::player, 90 }, exchangeCoins },
    { { ServerPort::payment, 1 }, order },
    { { ServerPort::payment, 2 }, deliver },
    { { ServerPort::otherPayment, 1 }, order },
};

} // namespace practice
