/*
 * Rewards captains in their first 14 days for levels of the command centre and for giving their
 * opinion. While `secondsLeft` isn't 0, players claim by `takeStep` and `takeThanks`; after that,
 * `mailRest` sends what they have earned and not taken. Both ways mark `steps` and `hasThanks`, so
 * that nothing is given twice.
 */
#include "server/activities/FirstWeeks.h"

#include "common/PromotionKind.h"
#include "server/activities/Week.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace practice {

template <class Archive> void fields(FirstWeeksState& state, Archive field)
{
    field("firstDay", state.firstDay);
    field("steps", state.steps);
    field("hasRated", state.hasRated);
    field("hasThanks", state.hasThanks);
}

namespace {

using client::IoBuffer;

enum PromotionId { Rating = PromotionKind::TellUsHowYouLikeIt, Growth = PromotionKind::PortGrows };
constexpr int days = 14;
constexpr const char* thanks = "7,30:8,2018,2:8,2021,3";
constexpr const char* store = "https://example.com/marivo";

// A step's number is its index plus 1. Players' states keep these numbers, so a step put in
// between would shift the meaning of those already taken.
const struct Step {
    int level; // the command centre's level that the step asks for
    const char* award;
} steps[] { { 3, "1,5000:2,5000" }, { 5, "7,10:8,2018,1" }, { 7, "5,20000:8,2021,2" }, { 10, "7,20:8,2041,2" }, { 12, "8,2018,3:8,2045,1" },
    { 15, "7,50:8,2022,2:8,4002,1" } };

// With 100 as the first day, time runs out as day 114 begins. The first day counts as a whole one,
// however late the player joined.
int secondsLeft(const PlayerState& player, int now) { return secondsToDay(player.part<FirstWeeksState>().firstDay + days, now); }

// Where this is false, the growth promotion isn't listed and no steps are mailed. The gift for an
// opinion doesn't depend on it.
bool hasSteps(const PlayerState& player) { return player.past != Past::Veteran && player.past != Past::Stranger; }

// Mails the rewards that the player has reached in time and not taken. Levels that he reaches later bring nothing.
void mailRest(PlayerState& player, int now)
{
    FirstWeeksState& state = player.part<FirstWeeksState>();
    if (secondsLeft(player, now))
        return;
    // `hasThanks` is set only if there is an opinion, so one that is given after the two weeks is
    // still thanked for by mail.
    if (state.hasRated && !std::exchange(state.hasThanks, true))
        mailUnclaimed(player, "For your opinion", "Your first two weeks are over", rewardsIn(thanks), now);
    if (!hasSteps(player))
        return;
    std::vector<RewardState> won;
    for (int sid = 1; sid <= static_cast<int>(std::size(steps)); ++sid)
        if (const Step& step = steps[sid - 1]; state.steps.insert(sid).second && player.commandLevel() >= step.level)
            std::ranges::copy(rewardsIn(step.award), std::back_inserter(won));
    mailUnclaimed(player, "For your growing port", "Your first two weeks are over", won, now);
}

void writeTimeLeft(const PlayerState& player, IoBuffer& buffer, int now)
{
    if (secondsLeft(player, now))
        buffer.writeInt(secondsLeft(player, now));
}

void checkTime(const PlayerState& player)
{
    if (!secondsLeft(player, player.clock))
        throw Refusal("Promotions_End");
}

void tellSteps(CommandRequest& request)
{
    request.reply.writeByte(static_cast<int>(std::size(steps)));
    int sid = 0;
    for (const Step& step : steps) {
        request.reply.writeShort(++sid);
        // True as long as the reward hasn't been taken, whatever the player's level. The level
        // that the step asks for ends the row.
        request.reply.writeBoolean(!request.player().part<FirstWeeksState>().steps.contains(sid));
        writeRewards(request.reply, rewardsIn(step.award));
        request.reply.writeByte(step.level);
    }
}

void takeStep(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int sid = request.body.readShort();
    checkTime(player);
    // The number comes from the request, so its range is tested before it serves as an index.
    if (sid < 1 || sid > static_cast<int>(std::size(steps)) || player.commandLevel() < steps[sid - 1].level)
        throw Refusal("not_now");
    takeOnce(player.part<FirstWeeksState>().steps, sid);
    request.award(rewardsIn(steps[sid - 1].award));
}

void tellThanks(CommandRequest& request)
{
    const FirstWeeksState& state = request.player().part<FirstWeeksState>();
    request.reply.writeBoolean(!state.hasThanks);
    request.reply.writeBoolean(!state.hasRated);
    request.reply.writeUtf(store);
    writeRewards(request.reply, rewardsIn(thanks));
    request.reply.writeUtf("grade_scene_describe");
}

void takeThanks(CommandRequest& request)
{
    PlayerState& player = request.player();
    checkTime(player);
    if (!player.part<FirstWeeksState>().hasRated)
        throw Refusal("not_now");
    // This sets the flag, so it has to be the last check. If it came earlier, a request refused
    // for want of an opinion would use up the gift.
    if (std::exchange(player.part<FirstWeeksState>().hasThanks, true))
        throw Refusal("daily_reward_recevie");
    player.giveAll(rewardsIn(thanks));
}

} // namespace

extern const Area firstWeeksArea {
    .name = "first weeks",
    .commands = {
        { { ServerPort::activity, ActivityRequest::GetRating }, tellThanks },
        { { ServerPort::activity, ActivityRequest::ClaimForRating }, takeThanks },
        { { ServerPort::activity, ActivityRequest::ReportRating }, [](CommandRequest& request) { request.player().part<FirstWeeksState>().hasRated = true; } },
        { { ServerPort::activity, ActivityRequest::ClaimForPort }, takeStep },
        { { ServerPort::activity, ActivityRequest::GetPortSteps }, tellSteps },
    },
    .player = { .kept = kept<FirstWeeksState>,
        .begin = [](PlayerState& player, int now) { player.part<FirstWeeksState>().firstDay = dayOf(now); },
        .advance = mailRest },
    .promotions = {
        { Rating, writeTimeLeft },
        { Growth,
            [](const PlayerState& player, IoBuffer& buffer, int now) {
                // For other players the row stays empty, which keeps it out of the list of
                // promotions.
                if (hasSteps(player))
                    writeTimeLeft(player, buffer, now);
            } },
    },
};

} // namespace practice
