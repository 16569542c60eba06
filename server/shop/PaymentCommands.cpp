#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/GemProducts.h"
#include "common/Pushes.h"
#include "common/ShopTerms.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/LocalTime.h"
#include "server/activities/GemDays.h"
#include "server/mail/MailboxState.h"
#include "server/player/HonourCoins.h"
#include "server/player/PlayerBlock.h"
#include "server/player/PlayerJson.h"
#include "server/shop/PaymentState.h"
#include "server/shop/ShopState.h"

#include <cstdlib>
#include <optional>

namespace practice {

template <class Archive> void fields(PaymentState& payment, Archive field)
{
    field("creditedOrders", payment.creditedOrders);
    field("firstGems", payment.firstGems);
    field("hasFirstRewards", payment.hasFirstRewards);
    field("firstRewardsTaken", payment.firstRewardsTaken);
}

namespace {

constexpr int allFirstRewards = 0xF;

// An order of the device's store, in the form in which the game has written it
struct Purchase {
    int serial = 0;
    std::string product; // the product's id in the store
    int role = 0;
};

using enum ReceiptResult::Result;
using enum PaymentKind::Kind;

struct Product {
    PaymentKind::Kind kind;
    int amount; // number of gems or honour coins
};

// Finds a product by its id in the store. Returns nothing for an order that a cheater has made up.
std::optional<Product> productNamed(const std::string& id)
{
    auto amountOf = [](const auto& pack) { return std::atoi(pack->amountText.c_str()); };
    if (id == GemProducts::PRODUCT_LIST[GemProducts::monthCard])
        return Product { MonthCard, 0 };
    for (int row = 0; row < GemProducts::gemPacks; ++row)
        if (auto pack = GemProducts::gemPack(row); pack->productId == id)
            return Product { GemPack, amountOf(pack) };
    for (int row = 0; row < GemProducts::honourPacks; ++row)
        if (auto pack = GemProducts::honourPack(row); pack->productId == id)
            return Product { CoinPack, amountOf(pack) };
    return {};
}

Purchase purchaseIn(const std::string& text)
{
    constexpr std::size_t fieldCount = 8;
    std::vector<std::string> fields = str_kit::split(text, ",");
    if (fields.size() != fieldCount)
        return {};
    std::size_t role = fields[4].find("&role=");
    return { std::atoi(fields[0].c_str()), fields[1],
        role == std::string::npos ? 0 : std::atoi(fields[4].c_str() + role + std::string_view("&role=").size()) };
}

PlayerState* playerById(World& world, int id)
{
    for (auto& [name, account] : world.accounts)
        if (auto role = account.roles.find(id); role != account.roles.end())
            return &role->second.state;
    return nullptr;
}

// For an id without a player: whether this server has given it out, to a player who has deleted his account. Other ids
// can belong to another server, which can still credit the purchase.
bool isGone(const World& world, int id) { return id >= World::firstRoleId && id <= world.lastRoleId; }

// Gives a player rewards for his first purchase, which he takes one by one.
void noteFirst(PlayerState& player, int gems)
{
    PaymentState& payment = player.part<PaymentState>();
    if (payment.hasFirstRewards || payment.firstRewardsTaken != 0)
        return;
    payment.firstGems = gems;
    payment.hasFirstRewards = player.news.firstPurchase = true;
}

void credit(PlayerState& player, const Product& product)
{
    constexpr int cardDays = 30;
    constexpr int smallestPack = 50;
    constexpr int gemsOfGiftPack = 960;
    player.news.resources = true;
    if (product.kind == CoinPack)
        return addHonourCoins(player, product.amount);
    if (product.kind == MonthCard) {
        const int now = client::currentTimeSeconds();
        const bool isNew = !player.hasMonthCard();
        player.monthCardEndsAt = client::timeIn(cardDays * secondsADay, std::max(player.monthCardEndsAt, now));
        player.news.monthCard = true;
        if (isNew)
            mailCardGift(player, now);
        return noteFirst(player, smallestPack);
    }
    const int gems = product.amount;
    player.resources[PlayerState::Gems] += gems;
    player.news.gems += gems;
    player.addVipPoints(gems);
    player.part<GemDaysState>().bought += gems;
    noteFirst(player, gems);
    if (gems == gemsOfGiftPack)
        giveGiftPack(player, now());
}

// BuyGemHandler sends a bare number of gems, whose first byte can equal a command's number. Nobody gets gems for that.
void refuseBareNumber(const CommandRequest& request)
{
    constexpr int restOfNumber = 1;
    if (request.body.length() <= restOfNumber)
        throw Refusal("not_now");
}

void order(CommandRequest& request)
{
    refuseBareNumber(request);
    request.player();
    request.reply.writeInt(0);
    request.reply.writeUtf("1_" + std::to_string(request.session->realm + 1));
}

// Credits a purchase. The game asks again until it hears that the purchase is delivered.
void deliver(CommandRequest& request)
{
    constexpr int noReceipt = 255;
    refuseBareNumber(request);
    const PlayerState& asker = request.player();
    Purchase purchase = purchaseIn(request.body.readUtf());
    const std::optional<Product> product = productNamed(purchase.product);
    PlayerState* owner = product ? playerById(request.world, purchase.role) : nullptr;
    const bool isOurs = owner || (product && isGone(request.world, purchase.role));
    request.waitsForSave = isOurs; // after this answer the store forgets the order, so the credit has to be saved before
    const bool isNew = owner && owner->part<PaymentState>().creditedOrders.insert(purchase.serial).second;
    if (isNew)
        credit(*owner, *product);
    if (!isNew || owner != &asker) { // if another player paid, his own game hears of it, at the latest at login
        request.reply.writeByte(isOurs ? Settled : Refused);
        return request.reply.writeByte(noReceipt);
    }
    request.reply.writeByte(Credited);
    for (PlayerState::Resource resource : { PlayerState::Gems, PlayerState::GemsBought, PlayerState::HonourCoins })
        request.reply.writeLongLong(owner->resources[resource]);
    request.reply.writeByte(product->kind);
}

void takeFirstReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    PaymentState& payment = player.part<PaymentState>();
    int slot = request.body.readByte();
    bool isThere = payment.hasFirstRewards && slot >= 0 && slot < 4 && (payment.firstRewardsTaken >> slot & 1) == 0;
    if (!isThere)
        throw Refusal("not_now");
    int prop = Catalog::shipped().rules("roleFactory").at("firstChargeArray", slot - 1);
    RewardState reward = slot ? RewardState { RewardType::Item, 1, prop } : RewardState { RewardType::Gems, payment.firstGems };
    payment.firstRewardsTaken |= 1 << slot;
    payment.hasFirstRewards = payment.firstRewardsTaken != allFirstRewards;
    request.reply.writeBoolean(payment.hasFirstRewards);
    request.reply.writeByte(payment.firstRewardsTaken);
    request.award({ reward });
}

void exchangeCoins(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    int coins = request.body.readInt();
    if (coins < 1 || coins > rules.number("conversionMaxLimit"))
        throw Refusal("not_now");
    payHonourCoins(player, coins);
    player.give({ RewardType::Gems, std::int64_t(coins) * rules.number("honorConversionGem") });
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    if (std::exchange(player.news.monthCard, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::MonthCard, [&](client::IoBuffer& push) {
            push.writeInt(player.monthCardDays(now));
            push.writeInt(left(player.monthCardEndsAt, now));
            push.writeByte(0);
        }));
    if (std::exchange(player.news.firstPurchase, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::FirstPurchase,
            [&](client::IoBuffer& push) { push.writeByte(player.part<PaymentState>().hasFirstRewards); }));
}

} // namespace

extern const Area paymentArea {
    .name = "payment",
    .commands = {
        { { ServerPort::player, PlayerRequest::ClaimFirstPurchase }, takeFirstReward },
        { { ServerPort::player, PlayerRequest::ExchangeCoins }, exchangeCoins },
        { { ServerPort::payment, PaymentRequest::Order }, order },
        { { ServerPort::payment, PaymentRequest::Deliver }, deliver },
        { { ServerPort::otherPayment, PaymentRequest::Order }, order },
    },
    .player = { .kept = keptBesideOwner<PaymentState> },
    .block = {
        { "first recharge",
            [](const PlayerState& player, client::IoBuffer& buffer, int) { buffer.writeBoolean(player.part<PaymentState>().hasFirstRewards); } },
        { "first recharges taken",
            [](const PlayerState& player, client::IoBuffer& buffer, int) { buffer.writeByte(player.part<PaymentState>().firstRewardsTaken); } },
    },
    .tell = tell,
};

} // namespace practice
