// Wheels on which a draw wins its price, multiplied: one that is on for everybody from time to time, and a captain's own

#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Week.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"

#include <cmath>

namespace practice {

namespace {

using client::IoBuffer;

// Runs both wheels through the same draw and write functions, which take a Kind for prices and
// currency and a Wheel for the player's count. The round is the week for a captain's own wheel and
// the activity's number for the common one. A Wheel is reset only when somebody draws from it in a
// new round, so until then its count is out of date and write has to allow for that.
constexpr int draws = 5;
constexpr struct {
    // The weights add up to 136, so the multiplier 5 comes once in 136 draws on average. No
    // multiplier is below 1, so a draw never loses anything; on average it returns about 1.17
    // times its cost.
    float multiplier;
    int weight;
} fields[] { { 1, 20 }, { 1.2f, 8 }, { 2, 3 }, { 1.1f, 14 }, { 1.5f, 4 }, { 1, 20 }, { 3, 1 }, { 1.1f, 14 }, { 1.3f, 6 }, { 1, 20 },
    { 5, 1 }, { 1.1f, 14 }, { 1.2f, 8 }, { 2, 3 } };

struct Kind {
    // The cost of each draw of a round in order, so there must be as many as `draws`.
    std::array<int, draws> costs;
    PlayerState::Resource currency;
    bool isOwn;
};
// All costs are tens, so that every prize is a whole number.
constexpr Kind own { { 10, 10, 20, 20, 50 }, PlayerState::HonourCoins, true };
constexpr Kind common { { 10, 20, 50, 100, 200 }, PlayerState::Gems, false };

void write(const Kind& kind, const LotteryState::Wheel& wheel, int round, int secondsLeft, IoBuffer& buffer)
{
    buffer.writeInt(secondsLeft);
    // A count from an earlier round is shown as 0, as the next draw will reset it.
    buffer.writeShort(wheel.round == round ? wheel.drawn : 0);
    buffer.writeShort(draws);
    buffer.writeBoolean(kind.currency == PlayerState::Gems);
    buffer.writeBoolean(kind.isOwn);
    for (int cost : kind.costs)
        buffer.writeInt(cost);
    for (const auto& field : fields)
        buffer.writeFloat(field.multiplier);
}

float chooseField()
{
    std::vector<int> weights;
    for (const auto& field : fields)
        weights.push_back(field.weight);
    return fields[drawPlace(weights)].multiplier;
}

// Draws from a wheel. The server doesn't announce the gain, since the game shows it itself once its wheel has stopped.
void draw(CommandRequest& request, const Kind& kind, LotteryState::Wheel& wheel, int round)
{
    PlayerState& player = request.player();
    if (std::exchange(wheel.round, round) != round)
        wheel.drawn = 0;
    // Also keeps `drawn` within the costs, which it indexes below.
    if (wheel.drawn >= draws)
        throw Refusal("draw_lotto_limit_cnt");
    const int cost = kind.costs[static_cast<std::size_t>(wheel.drawn)];
    std::int64_t& stock = player.resources[kind.currency];
    // The whole cost must be in stock, although only the difference is booked in the end.
    if (stock < cost)
        throw Refusal(kind.currency == PlayerState::Gems ? "gem_lack" : "honour_coin_lack");
    ++wheel.drawn;
    const float multiplier = chooseField();
    // Books cost and prize in one step: a draw for 50 with multiplier 1.3 wins 65 and adds 15.
    // Rounding is needed because a float such as 1.1 isn't exact.
    stock += std::lround(static_cast<float>(cost) * multiplier) - cost;
    player.news.resources = true;
    request.reply.writeFloat(multiplier);
}

void drawOwn(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (player.level < captainsWheelFrom)
        throw Refusal("Promotions_End");
    // The week number serves as the round, which gives five new draws each week.
    draw(request, own, player.part<LotteryState>().own, weekOf(player.clock));
}

void drawCommon(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Round round = checkIsOn(player, commonWheel);
    draw(request, common, player.part<LotteryState>().common, round.number);
}

} // namespace

void writeOwnWheel(const PlayerState& player, IoBuffer& buffer, int now)
{
    if (player.level < captainsWheelFrom)
        buffer.writeInt(0);
    else
        write(own, player.part<LotteryState>().own, weekOf(now), secondsToNextWeek(now), buffer);
}

void writeCommonWheel(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    // `endsAt` is a point in time, but write expects the seconds that remain.
    write(common, player.part<LotteryState>().common, round.number, round.endsAt - now, buffer);
}

Commands multiplierCommands()
{
    return {
        { { ServerPort::player, PlayerRequest::SpinOwnWheel }, drawOwn },
        { { ServerPort::player, PlayerRequest::SpinCommonWheel }, drawCommon },
    };
}

} // namespace practice
