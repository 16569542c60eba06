// Two activities in which players pay gems to move and to find something: by dice along a board, and by chance across a chart

#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/Growth.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>
#include <cmath>

namespace practice {

// Charges for and hands out the finds of both activities, drawing on the two lists below. Each
// command checks the limit of the round, then calls pay, and only then moves the player's Board
// and picks a reward, so a refusal leaves place and count as they were. The write functions send
// the game the same prices and limits that the commands apply, since both use priceOf and the
// constants below. advanceBoards starts a Board afresh when its activity has a new round number.
const std::vector<const char*> squareFinds { "5,40000", "7,25", "8,4001,2", "8,2051,3", "8,2009,8", "8,1101,4", "8,902,30", "8,2022,2" };
const std::vector<const char*> chartFinds { "8,2022,1", "7,40", "8,4001,3", "8,2021,3", "5,60000", "8,4002,1", "8,2052,1", "8,902,40" };

namespace {

using client::IoBuffer;
using Board = LotteryState::Board;

constexpr int mostThrows = 50, mostDraws = 12, severalThrows = 10;
constexpr int wholesale = 90; // percent of the price that is asked for several throws at once

// The price of one throw or draw: half of what an average find is worth
int priceOf(const std::vector<const char*>& finds)
{
    // The sum stays a double until lround, so that neither the average nor the percentage loses
    // its fraction early. The list must not be empty, as its size is the divisor.
    double worth = 0;
    for (const char* find : finds)
        worth += worthOf(rewardsIn(find));
    return static_cast<int>(std::lround(worth / static_cast<double>(finds.size()) * offerShare / 100));
}

// The number of squares in a round. The last place in the static data leads back to the first, so it doesn't count.
int squares()
{
    // Counting commas gives one less than the number of entries: "a,b,c,d" has three commas and so
    // three squares.
    return static_cast<int>(std::ranges::count(Catalog::shipped().rules("ActivityFactory").text("diceActivityPointArray"), ','));
}

// Spreads the finds over the board. With eight finds, squares 0, 1, 2 and 3 get kinds 1, 4, 7 and
// 2. Since 3 and 8 share no factor, eight squares in a row show all eight kinds; a list whose
// length is a multiple of 3 would leave some kinds out. Kinds count from 1, so subtract 1 to index
// `squareFinds`.
int kindOf(int square) { return square * 3 % static_cast<int>(squareFinds.size()) + 1; }

void pay(PlayerState& player, int activity, int price)
{
    // Must come before the payment, so that no gems are taken if this check throws.
    checkIsOn(player, activity);
    player.payGems(price);
}

// Moves the player by a die, gives him what he finds and adds it to the finds. Returns the steps.
int throwDie(PlayerState& player, std::vector<RewardState>& finds)
{
    constexpr int sides = 6;
    Board& board = player.part<LotteryState>().dice;
    const int steps = between(1, sides);
    // The remainder carries the player past the end into the next lap: on a board of 20 squares, 5
    // steps from place 18 lead to place 3.
    board.place = (board.place + steps) % squares();
    ++board.used;
    // The find depends on the square reached, so the place has to be updated first.
    finds.push_back(grown(rewardsIn(squareFinds[static_cast<std::size_t>(kindOf(board.place) - 1)]), player.level).front());
    giveWon(player, { finds.back() });
    return steps;
}

void throwOnce(CommandRequest& request)
{
    PlayerState& player = request.player();
    LotteryState& lottery = player.part<LotteryState>();
    if (lottery.dice.used >= mostThrows)
        throw Refusal("times is out");
    // Paid before the die is thrown, because throwDie already gives the player his find.
    pay(player, diceBoard, priceOf(squareFinds));
    std::vector<RewardState> finds;
    const int steps = throwDie(player, finds);
    writeRewards(request.reply, finds);
    request.reply.writeByte(steps);
    request.reply.writeByte(lottery.dice.place);
    request.reply.writeShort(lottery.dice.used);
}

void throwTen(CommandRequest& request)
{
    PlayerState& player = request.player();
    LotteryState& lottery = player.part<LotteryState>();
    // All ten throws must fit into the round: with 40 used they are allowed, with 41 they are
    // refused, though single throws are still possible.
    if (lottery.dice.used + severalThrows > mostThrows)
        throw Refusal("surplus_times_not_enough");
    // Comes to exactly nine single prices, so the whole-number division drops nothing.
    pay(player, diceBoard, severalThrows * priceOf(squareFinds) * wholesale / 100);
    std::vector<RewardState> finds;
    std::vector<int> throws;
    for (int i = 0; i < severalThrows; ++i)
        throws.push_back(throwDie(player, finds));
    // This reply has another order than that of throwOnce: place, number of throws, each throw's
    // steps in order, then the count used.
    writeRewards(request.reply, finds);
    request.reply.writeByte(lottery.dice.place);
    request.reply.writeByte(severalThrows);
    for (int steps : throws)
        request.reply.writeByte(steps);
    request.reply.writeShort(lottery.dice.used);
}

// Searches one place of the chart. The place must be listed in the static data and differ from the
// one searched last, which is all that `place` remembers; going back to an earlier place is
// allowed. What is found doesn't depend on the place, but is picked from `chartFinds` by chance.
void drawPlace(CommandRequest& request)
{
    PlayerState& player = request.player();
    Board& board = player.part<LotteryState>().chart;
    const int place = request.body.readShort();
    const std::vector<int> places = Catalog::shipped().rules("ActivityFactory").list("levelQuestsSidArray");
    if (board.used >= mostDraws || place == board.place || std::ranges::find(places, place) == places.end())
        throw Refusal("not_now");
    pay(player, chartDraw, priceOf(chartFinds));
    board.place = place;
    ++board.used;
    const std::vector<RewardState> found = grown(rewardsIn(pick(chartFinds)), player.level);
    request.reply.writeShort(place);
    writeRewards(request.reply, found);
    giveWon(player, found);
}

} // namespace

void writeDice(const PlayerState& player, const Round& round, IoBuffer& buffer, int)
{
    const int price = priceOf(squareFinds);
    buffer.writeShort(price);
    // Must stay the same formula as in throwTen, or the game would show a price other than the one
    // charged.
    buffer.writeShort(severalThrows * price * wholesale / 100);
    buffer.writeInt(round.endsAt);
    buffer.writeByte(player.part<LotteryState>().dice.place);
    buffer.writeShort(mostThrows);
    buffer.writeShort(player.part<LotteryState>().dice.used);
    buffer.writeByte(squares());
    // Sends kinds counted from 1, one for each square in order from 0, so that the game can draw
    // the board that throwDie uses.
    for (int square = 0; square < squares(); ++square)
        buffer.writeShort(kindOf(square));
}

void writeChart(const PlayerState& player, const Round& round, IoBuffer& buffer, int)
{
    buffer.writeShort(priceOf(chartFinds));
    buffer.writeInt(round.endsAt);
    buffer.writeShort(player.part<LotteryState>().chart.used);
    buffer.writeShort(mostDraws);
    buffer.writeShort(player.part<LotteryState>().chart.place);
}

void advanceBoards(PlayerState& player, int now)
{
    for (auto [board, activity] :
        { std::pair(&player.part<LotteryState>().dice, diceBoard), { &player.part<LotteryState>().chart, chartDraw } })
        if (const int round = roundOf(*player.realm, activity, now).number; board->round != round)
            *board = { .round = round };
}

Commands boardCommands()
{
    return {
        { { ServerPort::activity, ActivityRequest::DrawPlace }, drawPlace },
        { { ServerPort::race, RaceRequest::ThrowOnce }, throwOnce },
        { { ServerPort::race, RaceRequest::ThrowTen }, throwTen },
    };
}

} // namespace practice
