/*
 * Rewards players for gems in three ways: steps for the sum bought in a week, awards for the
 * number of days with a purchase, and a share of each day's spending given back. `bought` and
 * `spent` are running totals, and what counts for a week or a day is their difference from the
 * totals kept at its start. `advance` closes weeks and days and mails unclaimed steps and day
 * awards, the claim handlers mark what they give, and `tell` pushes whatever has changed since it
 * last ran.
 */
#include "server/activities/GemDays.h"

#include "common/ActivityTerms.h"
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <ranges>

namespace practice {

// `newStep` isn't kept, since it only carries a claimed step from `takeStep` to the next `tell`.
template <class Archive> void fields(GemDaysState& state, Archive field)
{
    field("bought", state.bought);
    field("spent", state.spent);
    field("firstDay", state.week.firstDay);
    field("boughtBefore", state.boughtBefore);
    field("steps", state.steps);
    field("days", state.days);
    field("dayAwards", state.dayAwards);
    field("day", state.day);
    field("spentBefore", state.spentBefore);
    field("shares", state.shares);
    field("toldBought", state.toldBought);
    field("toldSpent", state.toldSpent);
}

namespace {

using client::IoBuffer;

enum PromotionId { Bought = PromotionKind::GemsBought, Spent = PromotionKind::GemsSpent, Days = PromotionKind::GemDays };
constexpr int share = 10; // percent of the gems spent on a day that the player gets back

// The sums aren't added up from step to step: 300 gems in a week reach both the first and the
// second step. Steps are numbered from 1, and players' states keep these numbers.
const struct Step {
    int gems;
    const char* award;
} steps[] { { 100, "5,20000:8,2018,1" }, { 300, "8,2021,5:8,2051,1" }, { 600, "8,2022,2:8,2045,2" }, { 1000, "8,4002,1:8,2041,5" },
    { 2000, "8,4003,1:8,2022,5" }, { 5000, "8,4003,3:8,2021,30:8,2052,1" } };
// Unlike the steps, these are numbered from 0. The award with index 2 asks for three days with a
// purchase, which needn't follow each other.
constexpr const char* dayAwards[] { "5,20000:8,2021,2", "8,2018,3:8,2051,1", "8,2022,2:8,2045,2", "8,4002,2:8,2041,3",
    "8,4003,2:8,2022,5" };

int boughtNow(const PlayerState& player)
{
    const GemDaysState& state = player.part<GemDaysState>();
    return static_cast<int>(state.bought - state.boughtBefore);
}

int spentNow(const PlayerState& player)
{
    const GemDaysState& state = player.part<GemDaysState>();
    return static_cast<int>(state.spent - state.spentBefore);
}

// Settled players begin as if they had already spent gems, and veterans as if they had bought some, too.
void begin(PlayerState& player, int now)
{
    GemDaysState& state = player.part<GemDaysState>();
    state.week = Week::of(player.past, now);
    state.day = dayOf(now);
    if (player.past == Past::Newcomer || player.past == Past::Stranger)
        return;
    // Filed under yesterday, so it can be claimed at once: 10 percent of 300 is 30 gems.
    state.shares[state.day - 1] = 300;
    if (player.past == Past::Veteran) {
        // A start below zero counts as gems already bought. With a total of 0, `boughtNow` gives
        // 350, which reaches the steps for 100 and 300 but not the one for 600.
        state.boughtBefore = -350;
        // Three days are reached and award 0 is already claimed, which leaves awards 1 and 2 to
        // claim.
        state.days = { 0, 1, 4 };
        state.dayAwards = { 0 };
        state.spentBefore = -GemDaysState::spentByVeterans;
    }
}

// The level at the time of giving counts, not the one at which the award was reached.
std::vector<RewardState> contentOf(const PlayerState& player, const char* award) { return grown(rewardsIn(award), player.level); }

void mailSteps(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    int sid = 0;
    for (const Step& step : steps)
        if (++sid; boughtNow(player) >= step.gems && player.part<GemDaysState>().steps.insert(sid).second)
            std::ranges::copy(contentOf(player, step.award), std::back_inserter(won));
    mailUnclaimed(player, "For the gems you bought", "\"Gems bought\" is over", won, now);
}

void mailDays(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    // There can be more days than awards. Without this limit, the loop would run past the end of
    // `dayAwards`.
    const auto reached = static_cast<int>(std::min(player.part<GemDaysState>().days.size(), std::size(dayAwards)));
    for (int award = 0; award < reached; ++award)
        if (player.part<GemDaysState>().dayAwards.insert(award).second)
            std::ranges::copy(contentOf(player, dayAwards[award]), std::back_inserter(won));
    mailUnclaimed(player, "For your gem days", "Your gem days are over", won, now);
}

void advance(PlayerState& player, int now)
{
    GemDaysState& state = player.part<GemDaysState>();
    // Steps can be claimed only during the week, so the rest is mailed as soon as it ends. Day
    // awards wait for the end of the time for claims. Both mails must come before the week moves
    // on, because that clears what they go by.
    if (!state.week.isOn(now))
        mailSteps(player, now);
    if (!state.week.isForClaims(now))
        mailDays(player, now);
    if (state.week.advance(now)) {
        // The total itself goes on growing; only the point from which the new week counts is
        // moved.
        state.boughtBefore = state.bought;
        state.steps.clear();
        state.days.clear();
        state.dayAwards.clear();
    }
    if (state.day == dayOf(now))
        return;
    // Filed under `state.day`, the day on which the gems were spent, so this has to come before
    // the day is moved on. 9 gems give 90 and are dropped, while 10 give 100 and bring back 1 gem.
    // If several days have passed since the last call, the whole sum goes to the day that was
    // open.
    if (const int spent = spentNow(player); spent * share >= 100) // a smaller sum would bring back less than one gem
        state.shares[state.day] = spent;
    state.day = dayOf(now);
    state.spentBefore = state.spent;
}

void writeBought(const PlayerState& player, IoBuffer& buffer, int now)
{
    // Outside the week, the list has a count of 0 and nothing after it.
    if (!player.part<GemDaysState>().week.isOn(now))
        return buffer.writeByte(0);
    buffer.writeByte(static_cast<int>(std::size(steps)));
    buffer.writeInt(boughtNow(player));
    int sid = 0;
    for (const Step& step : steps) {
        buffer.writeInt(++sid);
        buffer.writeBoolean(!player.part<GemDaysState>().steps.contains(sid));
        writeRewards(buffer, grown(rewardsIn(step.award), player.level));
        buffer.writeInt(step.gems);
    }
}

void writeSpent(const PlayerState& player, IoBuffer& buffer, int)
{
    const GemDaysState& state = player.part<GemDaysState>();
    auto write = [&buffer](int day, int spent, bool isOver) {
        buffer.writeInt(day);
        buffer.writeInt(spent);
        buffer.writeByte(share);
        buffer.writeBoolean(isOver);
    };
    constexpr std::size_t most = 100; // days in one list; the next ones are listed once the player has claimed these
    const auto count = std::min(state.shares.size(), most);
    // One more than the finished days, for today's row. That one is written last and marked as not
    // over, because its sum can still grow.
    buffer.writeByte(static_cast<int>(count) + 1);
    for (const auto& [day, spent] : state.shares | std::views::take(count))
        write(day, spent, true);
    write(state.day, spentNow(player), false);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    GemDaysState& state = player.part<GemDaysState>();
    // `exchange` returns the value last told, so the list goes out once for each change.
    // `takeShare` sets `toldSpent` to -1 to have it sent again.
    if (std::exchange(state.toldSpent, state.spent) != state.spent)
        pushes.push_back(pushOf(ClientPort::news, NewsPush::GemsSpent, [&](IoBuffer& push) { writeSpent(player, push, now); }));
    const int step = std::exchange(state.newStep, 0);
    // Both values are taken over before the return below, so that purchases outside the week count
    // as told and aren't pushed when the next week begins.
    const bool hasBought = std::exchange(state.toldBought, state.bought) != state.bought;
    if (!state.week.isOn(now) || (!hasBought && !step))
        return;
    pushes.push_back(pushOf(ClientPort::news, NewsPush::GemsBoughtStep, [&](IoBuffer& push) {
        // 0 means that only the sum has changed; in that case the flag is left out and the sum
        // follows at once.
        push.writeInt(step);
        if (step)
            push.writeBoolean(false); // whether the player can still claim the step's reward
        push.writeInt(boughtNow(player));
    }));
    // Days with a purchase are recorded here and nowhere else but in `begin`. As `days` is a set,
    // a second purchase on the same day adds nothing and sends no push.
    if (hasBought && state.days.insert(state.week.day(now)).second)
        pushes.push_back(
            pushOf(ClientPort::news, NewsPush::GemDays, [&](IoBuffer& push) { push.writeByte(static_cast<int>(state.days.size())); }));
}

void takeStep(CommandRequest& request)
{
    PlayerState& player = request.player();
    GemDaysState& state = player.part<GemDaysState>();
    const int sid = request.body.readShort();
    if (!state.week.isOn(player.clock))
        throw Refusal("Promotions_End");
    const bool isThere = sid >= 1 && sid <= static_cast<int>(std::size(steps));
    // `isThere` is tested first, since the number from the request then serves as an index.
    if (!isThere || boughtNow(player) < steps[sid - 1].gems)
        throw Refusal("not_now");
    takeOnce(state.steps, sid);
    // Makes the next `tell` push the step as claimed, even if no gems were bought meanwhile.
    state.newStep = sid;
    request.award(contentOf(player, steps[sid - 1].award));
}

void takeShare(CommandRequest& request)
{
    PlayerState& player = request.player();
    GemDaysState& state = player.part<GemDaysState>();
    // Today's spending isn't among the shares until `advance` closes the day, so it can't be
    // claimed yet.
    auto day = state.shares.find(request.body.readInt());
    if (day == state.shares.end())
        throw Refusal("not_now");
    // Rounded down: 57 gems spent bring back 5. The amount is worked out before `erase`, which
    // makes `day` invalid.
    const int amount = day->second * share / 100;
    state.shares.erase(day);
    // The total spent hasn't changed, so without this `tell` would send nothing and the game would
    // go on showing the claimed day.
    state.toldSpent = -1;
    player.give({ RewardType::Gems, amount });
    request.reply.writeInt(amount);
}

using enum GemDay::State;
GemDay::State statusOf(const PlayerState& player, int award)
{
    const GemDaysState& state = player.part<GemDaysState>();
    // Claimed awards lie within the reached days, too, so this test has to come before the next
    // one.
    if (state.dayAwards.contains(award))
        return Claimed;
    // Doesn't ask for the week, so a reached award stays claimable after it; `takeDay` checks the
    // time for claims itself.
    if (award < static_cast<int>(state.days.size()))
        return Claimable;
    return state.week.isOn(player.clock) ? NotYet : TooLate;
}

void tellDays(CommandRequest& request)
{
    const PlayerState& player = request.player();
    request.body.readByte();
    request.reply.writeByte(static_cast<int>(std::size(dayAwards)));
    int sid = 0;
    for (const char* award : dayAwards) {
        request.reply.writeShort(sid);
        // `sid` goes up only here, after the row's number has been written.
        request.reply.writeByte(statusOf(player, sid++));
        writeRewards(request.reply, grown(rewardsIn(award), player.level));
    }
    request.reply.writeByte(static_cast<int>(player.part<GemDaysState>().days.size()));
    request.reply.writeInt(player.part<GemDaysState>().week.secondsLeft(player.clock));
}

void takeDay(CommandRequest& request)
{
    PlayerState& player = request.player();
    GemDaysState& state = player.part<GemDaysState>();
    // Read only to get to the award's number behind it.
    request.body.readByte();
    const int sid = request.body.readShort();
    if (!state.week.isForClaims(player.clock))
        throw Refusal("Promotions_End");
    const bool isThere = sid >= 0 && sid < static_cast<int>(std::size(dayAwards));
    if (!isThere || statusOf(player, sid) != Claimable)
        throw Refusal("not_now");
    // `mailDays` goes by the same set, so an award claimed here isn't mailed later.
    state.dayAwards.insert(sid);
    request.award(contentOf(player, dayAwards[sid]));
    request.reply.writeByte(static_cast<int>(state.days.size()));
}

void writeTimeLeft(IoBuffer& buffer, int seconds)
{
    buffer.writeByte(0);
    buffer.writeInt(seconds);
}

} // namespace

extern const Area gemDaysArea {
    .name = "gem days",
    .commands = {
        { { ServerPort::activity, ActivityRequest::ClaimForGemsBought }, takeStep },
        { { ServerPort::activity, ActivityRequest::ClaimForGemsSpent }, takeShare },
        { { ServerPort::activity, ActivityRequest::AboutGemDays, ActivityRequest::GetDays }, tellDays },
        { { ServerPort::activity, ActivityRequest::AboutGemDays, ActivityRequest::ClaimDay }, takeDay },
    },
    .player = { .kept = kept<GemDaysState>, .begin = begin, .advance = advance },
    .block = { { "recharge totals", writeBought }, { "consumption totals", writeSpent } },
    .tell = tell,
    .promotions = {
        { Bought,
            [](const PlayerState& player, IoBuffer& buffer, int now) {
                // Nothing is written outside the week, which leaves the row out. The row for spent
                // gems has no such test: it is listed every day and counts down to the start of
                // the next one.
                if (player.part<GemDaysState>().week.isOn(now))
                    writeTimeLeft(buffer, player.part<GemDaysState>().week.secondsLeft(now));
            } },
        { Spent, [](const PlayerState&, IoBuffer& buffer, int now) { writeTimeLeft(buffer, secondsToDay(dayOf(now) + 1, now)); } },
        { Days, [](const PlayerState& player, IoBuffer& buffer, int now) { player.part<GemDaysState>().week.write(buffer, now); } },
    },
};

} // namespace practice
