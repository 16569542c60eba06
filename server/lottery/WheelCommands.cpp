// Wheels of fortune on which players draw prizes for gems, a few times a day

#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/Growth.h"
#include "server/welfare/WelfareState.h"

namespace practice {

// The wheels for spent gems draw from this list too, except the last one, so a change here changes
// both activities.
const std::vector<Prize> luckPrizes {
    { 12, "8,2021,1" },
    { 12, "8,2051,2" },
    { 4, "7,50" },
    { 12, "8,1101,2" },
    { 6, "8,2018,1" },
    { 12, "8,1201,2" },
    { 2, "8,2022,3" },
    { 12, "8,2021,2" },
    { 10, "8,4001,2" },
    { 6, "7,30" },
    { 8, "8,2052,1" },
    { 4, "8,1102,1" },
    { 1, "7,500" },
    { 4, "8,2022,1" },
};
const std::vector<Prize> luckyPrizes {
    { 20, "8,2022,1" },
    { 20, "8,2021,3" },
    { 15, "8,2018,1" },
    { 15, "8,1102,1" },
    { 10, "8,2051,5" },
    { 10, "8,4002,1" },
    { 6, "8,2022,3" },
    { 3, "8,4003,1" },
    { 1, "8,1103,1" },
};

namespace {

constexpr int luckDrawsADay = 10, luckyDrawsADay = 20;

// Tells the prizes at the player's level, in the order of the list. The amount goes before the sid
// here, unlike in writeStage.
void tellPrizes(CommandRequest& request)
{
    request.reply.writeByte(static_cast<int>(luckPrizes.size()));
    for (const Prize& prize : luckPrizes) {
        const RewardState reward = grown(rewardsIn(prize.reward), request.player().level).front();
        request.reply.writeInt(static_cast<int>(reward.amount));
        request.reply.writeShort(reward.sid);
    }
}

// drawn is a reference to the player's own counter for the wheel in question. With 9 of 10 draws
// used, one more passes and makes it 10; the next is refused before any gems are paid. Payment
// comes before the count and the draw, so a payment that throws costs no draw and gives no prize.
void draw(CommandRequest& request, int& drawn, int limit, int price, const std::vector<Prize>& prizes)
{
    PlayerState& player = request.player();
    if (drawn >= limit)
        throw Refusal("draw_lotto_limit_cnt");
    player.payGems(price);
    ++drawn;
    const std::vector<RewardState> won = grown(drawFrom(prizes), player.level);
    writeRewards(request.reply, won);
    giveWon(player, won);
}

void drawLuck(CommandRequest& request)
{
    draw(request, request.player().part<LotteryState>().luckDraws, luckDrawsADay, luckPrice, luckPrizes);
}
void drawLucky(CommandRequest& request)
{
    draw(request, request.player().part<LotteryState>().luckyDraws, luckyDrawsADay, luckyPrice, luckyPrizes);
}

} // namespace

void writeLuck(const PlayerState&, client::IoBuffer& buffer, int now)
{
    buffer.writeShort(luckPrice);
    buffer.writeInt(secondsToNextWeek(now));
    // The limit for a day, not the number of draws that the player has left.
    buffer.writeShort(luckDrawsADay);
}

// Has the same three numbers as writeLuck, with this wheel's own price and limit.
void writeLucky(const PlayerState&, client::IoBuffer& buffer, int now)
{
    buffer.writeShort(luckyPrice);
    buffer.writeInt(secondsToNextWeek(now));
    buffer.writeShort(luckyDrawsADay);
}

Commands wheelCommands()
{
    return {
        { { ServerPort::player, PlayerRequest::GetGemWheel }, tellPrizes },
        { { ServerPort::player, PlayerRequest::SpinGemWheel }, drawLuck },
        { { ServerPort::player, PlayerRequest::DrawLuckyLotto }, drawLucky },
    };
}

} // namespace practice
