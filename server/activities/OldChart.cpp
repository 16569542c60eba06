/*
 * Sells voyages on an old sea chart: a player pays gems to sail to a nearby port and draws one
 * find there. advance starts a fresh state when the round changes, sail adds one index to the list
 * of finds per voyage, and write and listFinds read that same list for the game. The list's length
 * doubles as the number of voyages made, so the limit needs no counter of its own.
 */
#include "server/activities/OldChart.h"

#include "common/PromotionKind.h"
#include "server/Chance.h"
#include "server/lottery/LotteryCommands.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>
#include <cmath>

namespace practice {

template <class Archive> void fields(OldChartState& state, Archive field)
{
    field("round", state.round);
    field("port", state.port);
    field("finds", state.finds);
}

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::FromPortToPort;
constexpr std::size_t mostVoyages = 10;
// Saved states hold indexes into this list, so moving or removing an entry would change what
// earlier voyages are shown to have found.
constexpr const char* finds[] { "8,2018,2", "8,2021,5", "5,100000", "7,30", "8,2022,1", "8,2041,2", "8,2051,2", "8,4002,1", "1,80000" };

// A voyage costs half of what an average find is worth.
int voyagePrice()
{
    double worth = 0;
    for (const char* find : finds)
        worth += worthOf(rewardsIn(find));
    return static_cast<int>(std::lround(worth / static_cast<double>(std::size(finds)) * offerShare / 100));
}

void advance(PlayerState& player, int now)
{
    const int round = roundOf(*player.realm, type, now).number;
    if (player.part<OldChartState>().round != round)
        player.part<OldChartState>() = { .round = round };
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int)
{
    buffer.writeShort(voyagePrice());
    buffer.writeInt(round.endsAt);
    buffer.writeShort(static_cast<int>(player.part<OldChartState>().finds.size()));
    buffer.writeShort(mostVoyages);
    buffer.writeShort(player.part<OldChartState>().port);
}

// Before the first voyage, port is 0 and the ship counts as lying at the port that the catalog's
// shippingPortsSidArray gives.
bool canSail(const OldChartState& state, int port)
{
    const Catalog& data = Catalog::shipped();
    const int from = state.port ? state.port : data.rules("ActivityFactory").at("shippingPortsSidArray", 0);
    const std::vector<int> near = data.find("ActivityFactory", from)->list("nearbyPortsSid");
    return std::ranges::find(near, port) != near.end();
}

void sail(CommandRequest& request)
{
    PlayerState& player = request.player();
    OldChartState& state = player.part<OldChartState>();
    const int port = request.body.readShort();
    checkIsOn(player, type);
    if (state.finds.size() >= mostVoyages || !canSail(state, port))
        throw Refusal("not_now");
    // The checks come before the payment and the payment before the changes to the state, so a
    // refusal on the way leaves port and finds as they were.
    player.payGems(voyagePrice());
    state.port = port;
    state.finds.push_back(between(0, static_cast<int>(std::size(finds)) - 1));
    const std::vector<RewardState> find = grown(rewardsIn(finds[state.finds.back()]), player.level);
    request.reply.writeShort(port);
    writeRewards(request.reply, find);
    giveWon(player, find);
}

void listFinds(CommandRequest& request)
{
    const std::vector<int>& voyages = request.player().part<OldChartState>().finds;
    request.reply.writeShort(static_cast<int>(voyages.size()));
    // The amounts are grown for the player's present level, not for the one he had on the voyage.
    for (int find : voyages)
        writeRewards(request.reply, grown(rewardsIn(finds[find]), request.player().level));
}

} // namespace

extern const Area oldChartArea {
    .name = "old chart",
    .commands = { { { ServerPort::activity, ActivityRequest::SailToPort }, sail },
        { { ServerPort::activity, ActivityRequest::GetPortFinds }, listFinds } },
    .player = { .kept = kept<OldChartState>, .advance = advance },
    .activities = { { type, write } },
};

} // namespace practice
