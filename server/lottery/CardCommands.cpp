// The activity with six cards that are shown, shuffled and turned over for gems

#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/Growth.h"

#include <algorithm>
#include <numeric>

namespace practice {

// Deals six of the rewards below and sells them one by one or all at once. A deal starts face up;
// shuffle mixes it and sets isDealt, after which turnOver accepts positions until all are drawn,
// and refresh starts over with a new deal. advanceCards makes the deal for a new round. Cards are
// kept as indices into this list, so reordering or shortening it changes what lies under cards
// already dealt.
const std::vector<const char*> cardPrizes {
    "8,2021,2",
    "8,2051,3",
    "8,2022,1",
    "8,4002,1",
    "8,2022,2",
    "8,1102,1",
    "8,4001,2",
    "8,2052,2",
    "8,2021,4",
    "8,1101,4",
    "8,2022,3",
    "8,4001,3",
};

namespace {

using client::IoBuffer;
using Cards = LotteryState::Cards;

constexpr std::size_t cards = 6;
// `wholesale` is the price of turning over all remaining cards at once, in percent of their single prices.
constexpr int refreshesARound = 5, refreshPrice = 20, wholesale = 90;

// Shuffles all twelve indices and keeps the first six, which is why no prize comes twice in a
// deal.
void deal(Cards& state)
{
    state.prizes.resize(cardPrizes.size());
    std::iota(state.prizes.begin(), state.prizes.end(), 0);
    std::ranges::shuffle(state.prizes, chance());
    state.prizes.resize(cards);
    state.drawn.clear();
    state.isDealt = false;
}

// Positions count from 1 and must lie within the current deal, as nothing is checked here. The
// card leads to an index, and the index to the reward, which is then fitted to the player's level.
RewardState prizeAt(const PlayerState& player, int position)
{
    const int prize = player.part<LotteryState>().cards.prizes[static_cast<std::size_t>(position - 1)];
    return grown(rewardsIn(cardPrizes[static_cast<std::size_t>(prize)]), player.level).front();
}

int left(const Cards& state) { return refreshesARound - state.refreshes; }
int priceOfRefresh(const Cards& state) { return state.refreshes ? refreshPrice : 0; } // the first refresh is free
// With all six cards left this is 6 * 40 * 90 / 100 = 216 gems; with one left it is 36, less than
// the 40 for naming that card.
int priceOfRest(const Cards& state) { return static_cast<int>(cards - state.drawn.size()) * cardPrice * wholesale / 100; }

void writeCardList(const PlayerState& player, const std::vector<int>& positions, IoBuffer& buffer)
{
    buffer.writeByte(static_cast<int>(positions.size()));
    for (int position : positions) {
        const RewardState prize = prizeAt(player, position);
        buffer.writeShort(prize.sid);
        buffer.writeShort(static_cast<int>(prize.amount));
        // The position is sent along because turned cards are listed in the order of turning, not
        // of lying.
        buffer.writeByte(position);
    }
}

std::vector<int> allPositions(const Cards& state)
{
    std::vector<int> all(state.prizes.size()); // empty before the first deal
    std::iota(all.begin(), all.end(), 1);
    return all;
}

void writePrices(const Cards& state, IoBuffer& reply)
{
    reply.writeShort(priceOfRefresh(state));
    reply.writeShort(left(state));
    reply.writeShort(priceOfRest(state));
    reply.writeShort(cardPrice);
}

Cards& cardsOf(CommandRequest& request)
{
    checkIsOn(request.player(), sixCards);
    return request.player().part<LotteryState>().cards;
}

void shuffle(CommandRequest& request)
{
    Cards& state = cardsOf(request);
    // Sets the flag and tests its old value in one step. A second shuffle is refused, since it
    // would move cards already turned over to other positions.
    if (std::exchange(state.isDealt, true))
        throw Refusal("not_now");
    std::ranges::shuffle(state.prizes, chance());
}

void refresh(CommandRequest& request)
{
    Cards& state = cardsOf(request);
    if (left(state) < 1)
        throw Refusal("not_flush_card_count");
    // The price has to be taken before the count goes up, or the first refresh would cost 20. All
    // five together cost 0 + 4 * 20 = 80 gems.
    request.player().payGems(priceOfRefresh(state));
    ++state.refreshes;
    deal(state);
    writeCardList(request.player(), allPositions(state), request.reply);
    writePrices(state, request.reply);
}

// Turns over the card that the request names; 0 stands for all that are left.
void turnOver(CommandRequest& request)
{
    Cards& state = cardsOf(request);
    const int chosen = request.body.readByte();
    std::vector<int> positions = chosen ? std::vector { chosen } : allPositions(state);
    // Drops cards already turned over. If that leaves nothing, be it one repeated card or a
    // finished deal, the request is refused below before any payment.
    std::erase_if(positions, [&](int position) { return std::ranges::find(state.drawn, position) != state.drawn.end(); });
    if (!state.isDealt || positions.empty() || chosen < 0 || chosen > static_cast<int>(cards))
        throw Refusal("not_now");
    // Must precede the insertion into `drawn`, from which priceOfRest counts the cards left;
    // afterwards the rest would cost 0.
    request.player().payGems(chosen ? cardPrice : priceOfRest(state));
    state.drawn.insert(state.drawn.end(), positions.begin(), positions.end());
    writeCardList(request.player(), positions, request.reply);
    writePrices(state, request.reply);
    for (int position : positions)
        giveWon(request.player(), { prizeAt(request.player(), position) });
}

} // namespace

void writeCards(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    const Cards& state = player.part<LotteryState>().cards;
    buffer.writeInt(round.endsAt - now);
    buffer.writeShort(left(state));
    buffer.writeShort(priceOfRefresh(state));
    buffer.writeShort(cardPrice);
    buffer.writeShort(priceOfRest(state));
    buffer.writeBoolean(state.isDealt);
    // Before the shuffle all cards are listed; after it only those turned over, so that the game
    // isn't told what the others hide.
    writeCardList(player, state.isDealt ? state.drawn : allPositions(state), buffer);
}

void advanceCards(PlayerState& player, int now)
{
    Cards& state = player.part<LotteryState>().cards;
    const int round = roundOf(*player.realm, sixCards, now).number;
    // Stores the new round and compares the old one, so the cards are dealt once a round. The
    // initial round of -1 differs from any real round, which brings the first deal.
    if (std::exchange(state.round, round) == round)
        return;
    state.refreshes = 0;
    deal(state);
}

Commands cardCommands()
{
    return {
        { { ServerPort::activity, ActivityRequest::ShuffleCards }, shuffle },
        { { ServerPort::activity, ActivityRequest::RenewCards }, refresh },
        { { ServerPort::activity, ActivityRequest::TurnCardOver }, turnOver },
    };
}

} // namespace practice
