/*
 * Sells a fixed list of bags for gems while a round of the activity is on. `list` tells the game
 * which bags are still on sale, and `sell` makes the same checks again before it takes the gems
 * and hands out the content. Both go by the purchases counted in the player's `BagsState`, which
 * `advance` clears when the round's number changes.
 */
#include "server/activities/Bags.h"

#include "common/PromotionKind.h"
#include "server/RealmState.h"
#include "server/Records.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>

namespace practice {

// The third field tells players in words what the fourth gives, so the two must be changed
// together. In the fourth, colons part the rewards and each one ends with its amount. Sids must
// differ, since purchases are counted by sid and `sell` takes the first match.
const std::vector<Bag> bagsOnSale {
    { 1, "The builder's sack", "5 Overtimes and a Night Shift for your building crews.", "8,2018,5:8,2019,1", 3, 0 },
    { 2, "The scholar's sack", "5 Sharp Pencils and 2 Fresh Coffees for your research.", "8,2041,5:8,2042,2", 3, 0 },
    { 3, "The leader's sack", "10 Skill Books and 3 Leader's Medals for those who lead.", "8,2021,10:8,2022,3", 2, 300 },
    { 4, "The admiral's sack", "An Admiral's Chest, 5 Leader's Medals and 200,000 gold.", "8,4003,1:8,2022,5:5,200000", 1, 600 },
};

// No price is stored with a bag: it follows from the content, so a change to the content changes
// the price too.
int priceOf(const Bag& bag) { return priceOf(rewardsIn(bag.content), offerShare); }

template <class Archive> void fields(BagsState& state, Archive field)
{
    field("round", state.round);
    field("bought", state.bought);
}

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::FullSacks;

void advance(PlayerState& player, int now)
{
    const int round = roundOf(*player.realm, type, now).number;
    // `exchange` stores the new number and returns the old one, so the purchases are cleared just
    // once for each new round.
    if (std::exchange(player.part<BagsState>().round, round) != round)
        player.part<BagsState>().bought.clear();
}

void write(const PlayerState&, const Round& round, IoBuffer& buffer, int)
{
    buffer.writeInt(0);
    buffer.writeInt(round.endsAt);
}

int leftOf(const PlayerState& player, const Bag& bag) { return bag.most - entryOf(player.part<BagsState>().bought, bag.sid); }

// A round lasts 1800 seconds, so the admiral's sack, which ends 600 earlier, sells for the first
// 1200. In the pause after a round, this still gives that round's end, which has passed, so no bag
// is on sale.
int endOf(const PlayerState& player, const Bag& bag) { return roundOf(*player.realm, type, player.clock).endsAt - bag.endsEarlier; }

void list(CommandRequest& request)
{
    const PlayerState& player = request.player();
    std::vector<const Bag*> bags;
    // The bags are gathered first because their number goes out before the rows. A bag that is
    // sold out for this player stays in the list, with 0 left.
    for (const Bag& bag : bagsOnSale)
        if (endOf(player, bag) > player.clock)
            bags.push_back(&bag);
    request.reply.writeByte(static_cast<int>(bags.size()));
    for (const Bag* bag : bags) {
        request.reply.writeShort(bag->sid);
        request.reply.writeInt(0);
        request.reply.writeInt(endOf(player, *bag));
        request.reply.writeUtf(bag->name);
        request.reply.writeUtf(bag->text);
        request.reply.writeInt(priceOf(*bag));
        request.reply.writeShort(leftOf(player, *bag));
    }
}

void sell(CommandRequest& request)
{
    PlayerState& player = request.player();
    auto bag = std::ranges::find(bagsOnSale, request.body.readShort(), &Bag::sid);
    // The test for `end()` has to come first, as the other two read the bag.
    if (bag == bagsOnSale.end() || endOf(player, *bag) <= player.clock || leftOf(player, *bag) < 1)
        throw Refusal("not_sold");
    // The gems are taken before the purchase is counted, so a payment that throws uses up none of
    // the player's bags.
    player.payGems(priceOf(*bag));
    ++player.part<BagsState>().bought[bag->sid];
    request.reply.writeShort(bag->sid);
    request.reply.writeByte(0); // the high byte of the number of rewards, which has two bytes in this reply
    request.award(rewardsIn(bag->content));
}

} // namespace

// Without `extern`, a constant at namespace level would be visible in this source file only.
extern const Area bagsArea {
    .name = "bags",
    .commands
    = { { { ServerPort::activity, ActivityRequest::GetBags }, list }, { { ServerPort::activity, ActivityRequest::BuyBag }, sell } },
    .player = { .kept = kept<BagsState>, .advance = advance },
    .activities = { { type, write } },
};

} // namespace practice
