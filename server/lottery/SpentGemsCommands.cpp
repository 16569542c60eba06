// The activity "Spending pays": chests and wheels for the gems that players spend

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/welfare/WelfareState.h"

#include <algorithm>

namespace practice {

// A stage with a reward is a chest, one without is a wheel. LotteryState keeps claimed stages by
// their position here, so a stage put in or moved would change the meaning of what players have
// already claimed. The gems must differ from stage to stage, as claim finds a stage by them.
const std::vector<SpendingStage> spendingStages {
    { 50, "8,2021,1" },
    { 100, "8,2051,2" },
    { 200 },
    { 300, "8,2021,1:8,2051,1" },
    { 450, "8,2021,2:8,2051,1" },
    { 600, "8,4001,2:8,2051,1" },
    { 800 },
    { 1000, "8,2022,1:8,2051,2" },
    { 1250, "8,4002,1" },
    { 1500, "8,2022,1:7,30" },
    { 1800 },
    { 2100, "8,4002,1:8,2021,1" },
    { 2450, "8,2022,2:8,2021,1" },
    { 2800, "8,1102,1:8,2051,4" },
    { 3200 },
    { 3600, "8,4002,1:8,2022,1" },
    { 4100, "8,2022,2:8,2021,3" },
    { 4600 },
    { 5200, "8,4002,2:8,2021,2" },
    { 5800 },
    { 6500, "8,2022,4:7,50" },
    { 7300 },
    { 8200, "8,4003,1" },
    { 9200 },
    { 10500 },
};
const std::vector<Prize> lastWheelPrizes {
    { 10, "8,4003,1" },
    { 12, "7,200" },
    { 12, "8,2022,5" },
    { 10, "8,4002,4" },
    { 12, "8,2052,8" },
    { 4, "7,500" },
    { 12, "8,2021,15" },
    { 10, "8,1102,4" },
    { 6, "8,2022,8" },
    { 12, "8,2051,25" },
    { 3, "8,4003,2" },
    { 10, "8,2022,6" },
    { 4, "8,1103,1" },
    { 1, "7,1500" },
};

namespace {

using client::IoBuffer;

constexpr int claimTime = 60; // seconds at the end of a round that are for claims only

// Tells whether gems spent now still count. For a round that ends at 1000, that is so up to 939;
// from 940 on, advanceSpending freezes the sum.
bool isSpendingOn(const PlayerState& player, int now)
{
    const Round round = roundOf(*player.realm, spending, now);
    return round.isOn(now) && now < round.endsAt - claimTime;
}

// A negative state.spent means that the sum isn't frozen yet. It is then the player's running
// total less the total at the start: 1200 now and 900 before make 300.
int spentBy(const PlayerState& player)
{
    const LotteryState::Spending& state = player.part<LotteryState>().spending;
    return static_cast<int>(state.spent < 0 ? player.part<GemDaysState>().spent - state.spentBefore : state.spent);
}

const std::vector<Prize>& prizesOf(std::size_t stage) { return stage + 1 == spendingStages.size() ? lastWheelPrizes : luckPrizes; }

// What the game shows for a stage: a chest's whole reward, or the prizes of its wheel. A prize
// with several rewards would show just its first.
std::vector<RewardState> contentOf(std::size_t stage)
{
    if (spendingStages[stage].reward)
        return rewardsIn(spendingStages[stage].reward);
    std::vector<RewardState> all;
    for (const Prize& prize : prizesOf(stage))
        all.push_back(rewardsIn(prize.reward).front());
    return all;
}

void writeStage(const PlayerState& player, std::size_t stage, IoBuffer& buffer)
{
    const bool isClaimed = player.part<LotteryState>().spending.claimed.contains(static_cast<int>(stage));
    buffer.writeBoolean(isClaimed);
    // Nothing follows the flag of a claimed stage, so a reader has to look at it before reading
    // on.
    if (isClaimed)
        return;
    const std::vector<RewardState> content = grown(contentOf(stage), player.level);
    buffer.writeInt(spendingStages[stage].gems);
    // Each reward takes two numbers, sid and amount, and it is the numbers that are counted: three
    // rewards give 6.
    buffer.writeByte(2 * static_cast<int>(content.size()));
    for (const RewardState& reward : content) {
        buffer.writeInt(reward.sid);
        buffer.writeShort(static_cast<int>(reward.amount));
    }
}

// A wheel draws anew at each call, so the callers mark the stage as claimed first and call this
// once for it.
std::vector<RewardState> openStage(const PlayerState& player, std::size_t stage)
{
    const char* reward = spendingStages[stage].reward;
    return grown(reward ? rewardsIn(reward) : drawFrom(prizesOf(stage)), player.level);
}

void mailChests(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    // insert comes second, so that it marks just the stages that the player has reached. A second
    // call after the same round finds nothing left to open.
    for (std::size_t stage = 0; stage < spendingStages.size(); ++stage)
        if (spentBy(player) >= spendingStages[stage].gems
            && player.part<LotteryState>().spending.claimed.insert(static_cast<int>(stage)).second)
            std::ranges::copy(openStage(player, stage), std::back_inserter(won));
    mailUnclaimed(player, "Your chests for spent gems", "\"Spending pays\" is over", won, now);
}

void claim(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int gems = request.body.readInt();
    auto found = std::ranges::find(spendingStages, gems, &SpendingStage::gems);
    checkIsOn(player, spending);
    if (found == spendingStages.end())
        throw Refusal("not_now");
    if (spentBy(player) < gems)
        throw Refusal("round_over");
    const auto stage = static_cast<std::size_t>(found - spendingStages.begin());
    takeOnce(player.part<LotteryState>().spending.claimed, static_cast<int>(stage));
    const std::vector<RewardState> won = openStage(player, stage);
    request.reply.writeInt(gems);
    writeRewards(request.reply, won);
    if (found->reward)
        player.giveAll(won);
    else
        giveWon(player, won);
}

void tellSpent(CommandRequest& request) { request.reply.writeInt(spentBy(request.player())); }

} // namespace

// Writes the game's record of the activity: all chests, then the wheels.
void writeSpending(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    buffer.writeInt(round.endsAt - now);
    // The time left for spending falls below zero in the last minute: 30 seconds before the end,
    // the two numbers are 30 and -30.
    buffer.writeInt(round.endsAt - claimTime - now);
    buffer.writeInt(spentBy(player));
    // Two passes put the chests first, so the stage for 300 gems comes before the wheel for 200.
    for (bool isWheel : { false, true })
        for (std::size_t stage = 0; stage < spendingStages.size(); ++stage)
            if (!spendingStages[stage].reward == isWheel)
                writeStage(player, stage, buffer);
}

// Begins a new round, and keeps the spent gems as the round's last minute begins. A veteran has already spent some gems and
// claimed some stages when he first sees the activity.
void advanceSpending(PlayerState& player, int now)
{
    LotteryState::Spending& state = player.part<LotteryState>().spending;
    const int round = roundOf(*player.realm, spending, now).number;
    // A round below 0 means that the player hasn't seen the activity yet, so there is nothing to
    // mail. This has to run before state is replaced below, because mailChests reads the old sum
    // and the old claims.
    if (state.round >= 0 && (state.round != round || !roundOf(*player.realm, spending, now).isOn(now)))
        mailChests(player, now);
    // Setting the start back by spentByVeterans makes spentBy begin at that sum. The claims are
    // positions in spendingStages: 0, 1 and 3 are the chests for 50, 100 and 300 gems, while the
    // wheel for 200 stays unclaimed.
    if (state.round < 0 && player.past == Past::Veteran)
        state = { round, player.part<GemDaysState>().spent - GemDaysState::spentByVeterans, -1, { 0, 1, 3 } };
    else if (state.round != round)
        state = { round, player.part<GemDaysState>().spent, -1, {} };
    // Runs after the reset, so a round first seen in its last minute is frozen at once.
    if (state.spent < 0 && !isSpendingOn(player, now))
        state.spent = spentBy(player);
}

// Sends the activity's record anew when the player has reached another stage, so that the game can mark its button at once.
void tellSpending(PlayerState& player, std::vector<Push>& pushes, int now)
{
    const Round round = roundOf(*player.realm, spending, now);
    if (!round.isOn(now))
        return;
    const int spent = spentBy(player);
    const auto reached
        = static_cast<int>(std::ranges::count_if(spendingStages, [&](const SpendingStage& stage) { return spent >= stage.gems; }));
    // exchange stores the new number even if nothing is sent. With 2 told and 320 gems spent, 4
    // stages are reached and the record goes out; at 400 gems it is still 4, and nothing is sent.
    if (reached <= std::exchange(player.part<LotteryState>().spending.told, reached))
        return;
    pushes.push_back(pushOf(ClientPort::activity, ActivityPush::Activities, [&](IoBuffer& push) {
        push.writeByte(1);
        push.writeShort(spending);
        writeSpending(player, round, push, now);
    }));
}

Commands spendingCommands()
{
    return {
        { { ServerPort::activity, ActivityRequest::ClaimForSpending }, claim },
        { { ServerPort::activity, ActivityRequest::GetSpending }, tellSpent },
    };
}

} // namespace practice
