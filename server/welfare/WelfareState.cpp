/*
 * Runs a player's daily rewards: login awards, energy meals, chests for daily tasks, gifts with a
 * time limit and prize draws. They share the player's WelfareState, which welfareArea connects to
 * commands and hooks. Both begin and advance go through startDay, which closes the old day and
 * sets new baselines; the command handlers then hand out what the day offers, and tell sends the
 * game what has changed since it was last told. Progress in a task is derived on demand from
 * counters that mostly belong to other parts of the player, less the baseline from the start of
 * the day.
 */
#include "server/welfare/WelfareState.h"
#include "common/ClientPort.h"
#include "common/DailyGifts.h"
#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "common/ShopTerms.h"
#include "server/Chance.h"
#include "server/activities/Week.h"

#include "kit/str_kit.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/WarChestState.h"
#include "server/campaign/CampaignState.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <algorithm>
#include <numeric>

namespace practice {

template <class Archive> void fields(LimitedAwardState& award, Archive field)
{
    field("id", award.id);
    field("sid", award.sid);
    field("endsAt", award.endsAt);
}

// A member has to be listed here to be kept. hasNewMeal and hasNewLimited are left out, so news
// that is still waiting isn't kept with the state.
template <class Archive> void fields(WelfareState& state, Archive field)
{
    field("day", state.day);
    field("hasLoginAward", state.hasLoginAward);
    field("loginAward", state.loginAward);
    field("before", state.before);
    field("done", state.done);
    field("boxes", state.boxes);
    field("freeDraws", state.freeDraws);
    field("nextFreeDraw", state.nextFreeDraw);
    field("lowDraws", state.lowDraws);
    field("highDraws", state.highDraws);
    field("hasMeal", state.hasMeal);
    field("meal", state.meal);
    field("limited", state.limited);
    field("lastLimited", state.lastLimited);
}

// The weights add up to 100, so each one is a chance in percent: 70 for the common prizes
// together, 25 for the rare and 5 for the precious ones. Changing one weight shifts the chances of
// all the others.
const std::vector<Prize> lowPrizes {
    { 14, "8,1101,1" }, { 14, "8,1201,1" }, { 14, "8,1301,1" }, { 14, "8,1501,1" }, { 14, "8,2051,1" }, // common prizes
    { 10, "8,2021,1" }, { 8, "8,4001,1" }, { 7, "8,2018,1" }, // rare prizes
    { 4, "8,2022,1" }, { 1, "8,1502,1" }, // precious prizes
};
// These weights add up to 100 too: 60 for common, 34 for rare and 6 for precious prizes.
const std::vector<Prize> highPrizes {
    { 16, "8,2022,1" }, { 16, "8,2021,2" }, { 16, "8,3005,1" }, { 12, "8,2052,1" }, // common prizes
    { 10, "8,1102,1" }, { 10, "8,1502,1" }, { 8, "8,4002,1" }, { 6, "8,2015,1" }, // rare prizes
    { 4, "8,2022,3" }, { 2, "8,4003,1" }, // precious prizes
};

std::vector<RewardState> drawFrom(const std::vector<Prize>& prizes)
{
    // The weights keep the order of the prizes, because the place that is drawn among them serves
    // as the index of the prize.
    std::vector<int> weights;
    for (const Prize& prize : prizes)
        weights.push_back(prize.weight);
    return rewardsIn(prizes[drawPlace(weights)].reward);
}

namespace {

using client::IoBuffer;

constexpr int freeDrawsADay = 3;
constexpr int secondsBetweenFreeDraws = 2 * 3600;
// These limits hold for draws paid with gems; draw() doesn't count those paid with a ticket.
constexpr int lowDrawsADay = 10, highDrawsADay = 20;
constexpr int energyOfMeal = 5;
constexpr int mealHours[] { DailyGifts::lunch, DailyGifts::dinner };
constexpr int limitedGift = 4001;

// How many meals the galley has served since 1970
int mealsServed(int now)
{
    int hour = toLocalTime(now) % secondsADay / 3600;
    // On day d the number is 2d before the first meal, 2d + 1 after it and 2d + 2 after the
    // second. That is also the number with which day d + 1 begins, so a new day alone doesn't look
    // like a new meal.
    return dayOf(now) * static_cast<int>(std::size(mealHours))
        + static_cast<int>(std::ranges::count_if(mealHours, [hour](int served) { return hour >= served; }));
}

// Counts how often the player has done a daily task: ever, or only today, if `isOfToday`.
struct Measure {
    int (*count)(const PlayerState& player);
    bool isOfToday = false;
};

int sumOf(const std::map<int, int>& levels)
{
    return std::accumulate(levels.begin(), levels.end(), 0, [](int sum, const auto& entry) { return sum + entry.second; });
}

// Adds up the fights of all convoys. Its task has no baseline from the start of the day, so these
// counters must themselves start again every day.
int convoysToday(const PlayerState& player)
{
    const auto& convoys = player.part<CampaignState>().armsConvoys;
    return std::accumulate(convoys.begin(), convoys.end(), 0, [](int sum, const auto& convoy) { return sum + convoy.second.fights; });
}

// How often the player has donated to his alliance today, war material included
int donationsToday(const PlayerState& player)
{
    // The donations of war material are the start value, to which the sum of the other donation
    // steps is added.
    return std::accumulate(
        player.part<DonorState>().steps.begin(), player.part<DonorState>().steps.end(), player.part<WarShareState>().donations);
}

// How to count each daily task, by the task's sid in the static data
const std::map<int, Measure> measures {
    { 901, { timesOf<Deed::Victory> } },
    { 902, { timesOf<Deed::Order> } },
    { 903, { [](const PlayerState& player) { return player.part<TasksState>().daily.reputationClaims; }, true } },
    { 904, { timesOf<Deed::Attack> } },
    { 905, { convoysToday, true } },
    { 906, { [](const PlayerState& player) { return player.commanderLevel + player.rank; } } },
    { 907, { timesOf<Deed::ArenaFight> } },
    { 908, { donationsToday, true } },
    { 909, { timesOf<Deed::AllianceBoss> } },
    { 910, { timesOf<Deed::Upgrade> } },
    { 911, { timesOf<Deed::Research> } },
    { 912, { [](const PlayerState& player) { return sumOf(player.skills); } } },
};

// Calls visit(sid, task) for the daily tasks among all tasks of the static data. Points, the full
// list and the news all go through here, so they cover the same tasks.
template <class Visitor> void forEachTask(Visitor visit)
{
    for (const auto& [sid, task] : Catalog::shipped().all("taskFactory"))
        if (task.kind == "activationTask")
            visit(sid, task);
}

// How often the player has done the task today, up to the most that counts. The number never falls, even if he forgets a skill again.
int timesToday(const PlayerState& player, int sid, const Template& task)
{
    // A task without a measure counts as 0. Otherwise the baseline is subtracted: with 40
    // victories when the day began and 43 now, the player has done 3.
    auto measure = measures.find(sid);
    int times = measure == measures.end() ? 0 : measure->second.count(player) - entryOf(player.part<WelfareState>().before, sid);
    // The lower bound is what the game was last told. If the baseline is 12, 2 were told and a
    // forgotten skill brings the count down to 13, the result stays 2 instead of 1. As done holds
    // earlier results of this function, it doesn't exceed the upper bound while the task's
    // ActivationTimes stays the same, which clamp requires.
    return std::clamp(times, entryOf(player.part<WelfareState>().done, sid), task.number("ActivationTimes"));
}

// The points aren't stored but added up anew from the counters at each call: a task worth 10
// points that was done 3 times adds 30.
int pointsToday(const PlayerState& player)
{
    int points = 0;
    forEachTask([&](int sid, const Template& task) { points += task.number("ActivationPoints") * timesToday(player, sid, task); });
    return points;
}

// The id comes from a counter that is kept with the state and isn't reset with the day, so
// takeLimited can tell a new gift from one that is already gone.
void addLimited(PlayerState& player, int now)
{
    constexpr int halfADay = 12 * 3600;
    WelfareState& state = player.part<WelfareState>();
    state.limited.push_back({ ++state.lastLimited, limitedGift, now + halfADay });
    state.hasNewLimited = true;
}

// Boxes count from 1, and the text with a box's content is found under contentsOfBoxes plus that
// number. Its entries are separated by commas, each with an item's sid and the amount.
std::vector<RewardState> contentOfBox(int box)
{
    std::vector<RewardState> rewards;
    const std::string id = std::to_string(DailyGifts::contentsOfBoxes + box);
    for (const std::string& entry : str_kit::split(Catalog::shipped().rules("objects").text(id), ",")) {
        std::vector<int> numbers; // an item's sid, and how many of it
        str_kit::setIntArrayContent(numbers, entry, ":");
        // Fills up a short entry with zeros, so that both numbers can be read. RewardState takes
        // the amount before the sid, so "2051:2" becomes amount 2 of item 2051.
        numbers.resize(2);
        rewards.push_back({ RewardType::Item, numbers[1], numbers[0] });
    }
    return rewards;
}

// Mails what is in the boxes that the player has earned on the day that ends and hasn't opened.
void mailBoxes(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    // This needs the ending day's baselines, so it must run before startDay replaces them. If a
    // counter of another part has already started again, done still preserves the number that was
    // last told.
    const int points = pointsToday(player);
    // Box n belongs to bit n - 1: if boxes is 5, boxes 1 and 3 have been opened and won't be
    // mailed.
    for (int box = 1; box <= static_cast<int>(std::size(DailyGifts::boxPoints)); ++box)
        if (points >= DailyGifts::boxPoints[box - 1] && !(player.part<WelfareState>().boxes >> (box - 1) & 1))
            std::ranges::copy(contentOfBox(box), std::back_inserter(won));
    mailUnclaimed(player, "Your chests of yesterday", "The day of the chests under \"Daily deeds\" is over", won, now);
}

// Does nothing if the day has already begun. After an absence of several days it still runs once:
// one day's boxes are mailed, and the login award moves on by one place at most.
void startDay(PlayerState& player, int now)
{
    WelfareState& state = player.part<WelfareState>();
    if (state.day == dayOf(now))
        return;
    // Day 0 means that the player has had no day yet, so there is nothing to mail. The mail must
    // come before the lines below, which clear the boxes, counts and baselines that it is worked
    // out from.
    if (std::exchange(state.day, dayOf(now)) != 0)
        mailBoxes(player, now);
    // The award moves on only if the last one was taken; otherwise the same one goes on waiting.
    // After the last entry the list starts over: with 7 entries, place 6 is followed by 0. The
    // list mustn't be empty.
    if (!std::exchange(state.hasLoginAward, true))
        state.loginAward = (state.loginAward + 1) % static_cast<int>(Catalog::shipped().rules("roleFactory").list("dailyAwardList").size());
    state.done.clear();
    // Counters that run on for ever get their present value as the baseline. Those that count only
    // today get 0, or else what was already done today would be lost.
    for (const auto& [sid, measure] : measures)
        state.before[sid] = measure.isOfToday ? 0 : measure.count(player);
    state.boxes = state.freeDraws = state.nextFreeDraw = state.lowDraws = state.highDraws = 0;
    addLimited(player, now);
}

void begin(PlayerState& player, int now)
{
    WelfareState& state = player.part<WelfareState>();
    startDay(player, now);
    // A new player has a meal waiting at once. Storing the present number keeps advance from
    // taking a meal that was served earlier for a new one.
    state.meal = mealsServed(now);
    state.hasMeal = true;
    // Takes back the news that startDay has just raised; the block also contains the list of
    // limited awards.
    state.hasNewLimited = false;
    if (player.past != Past::Newcomer) {
        player.props[ItemSid::bronzeTicket] += 2;
        player.props[ItemSid::goldenTicket] += 1;
    }
}

void advance(PlayerState& player, int now)
{
    WelfareState& state = player.part<WelfareState>();
    startDay(player, now);
    // A meal is news only if the number has changed and none was still waiting. Meals don't pile
    // up: whoever misses several finds a single one.
    if (std::exchange(state.meal, mealsServed(now)) != mealsServed(now) && !std::exchange(state.hasMeal, true))
        state.hasNewMeal = true;
    // Whatever has run out is dropped here, and the shorter list becomes news.
    if (std::erase_if(state.limited, [now](const LimitedAwardState& award) { return award.endsAt <= now; }))
        state.hasNewLimited = true;
}

// Returns the earliest moment at which advance has something to do: midnight, the next meal, or
// the end of a limited award.
int nextDue(const PlayerState& player)
{
    // The last midnight: at 15:00 there are 9 hours left, and 15 + 9 - 24 gives 0:00.
    const int today = player.clock + secondsToMidnight(player.clock) - secondsADay;
    int next = today + secondsADay;
    for (int hour : mealHours)
        if (int served = today + hour * 3600; served > player.clock)
            next = std::min(next, served);
    for (const LimitedAwardState& award : player.part<WelfareState>().limited)
        next = std::min(next, award.endsAt);
    return next;
}

void writeTasks(const PlayerState& player, IoBuffer& buffer, int now)
{
    // The number of records goes before them but is known only after the visit, so they are
    // collected in a buffer of their own first.
    IoBuffer records;
    int count = 0;
    forEachTask([&](int sid, const Template& task) {
        int times = timesToday(player, sid, task);
        records.writeShort(sid);
        records.writeByte(times);
        records.writeBoolean(times == task.number("ActivationTimes"));
        ++count;
    });
    buffer.writeByte(count);
    buffer.write(records.unread().data(), records.length());
    buffer.writeInt(pointsToday(player));
    buffer.writeInt(secondsToMidnight(now));
    buffer.writeByte(player.part<WelfareState>().boxes);
}

void writeLimited(const PlayerState& player, IoBuffer& buffer, int now)
{
    const auto& awards = player.part<WelfareState>().limited;
    buffer.writeByte(static_cast<int>(awards.size()));
    for (const LimitedAwardState& award : awards) {
        buffer.writeInt(award.id);
        buffer.writeShort(award.sid);
        // Sends the seconds that are left, not the time of the end, and at least 0.
        buffer.writeInt(std::max(award.endsAt - now, 0));
    }
}

// Turns changes into news. Storing the new count in done, and lowering each flag while reading it,
// makes sure that the same change isn't told again at the next call.
void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    WelfareState& state = player.part<WelfareState>();
    forEachTask([&](int sid, const Template& task) {
        int times = timesToday(player, sid, task);
        if (times == entryOf(state.done, sid))
            return;
        state.done[sid] = times;
        pushes.push_back(pushOf(ClientPort::news, NewsPush::DayTask, [&](IoBuffer& push) {
            push.writeShort(sid);
            push.writeByte(times);
            // The total is counted afresh from all tasks, so if several tasks have changed, each
            // of their messages already carries the full sum.
            push.writeInt(pointsToday(player));
            push.writeBoolean(times == task.number("ActivationTimes"));
        }));
    });
    if (std::exchange(state.hasNewLimited, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::LimitedAwards, [&](IoBuffer& push) { writeLimited(player, push, now); }));
    if (std::exchange(state.hasNewMeal, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Meal, [&](IoBuffer& push) {
            push.writeByte(energyOfMeal);
            push.writeBoolean(state.hasMeal);
        }));
}

// Each entry begins with its kind: "1,3:2051:1" is reputation (1) and one item 2051 (3).
void giveLoginAward(PlayerState& player, const std::string& award, int reputation)
{
    using enum LoginReward::Kind;
    for (const std::string& entry : str_kit::split(award, ",")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, entry, ":");
        // Shorter entries are filled up with zeros: "1" has no further numbers, since the amount
        // of reputation comes from the caller. Entries of another kind are skipped.
        numbers.resize(3);
        if (numbers[0] == Reputation)
            player.addReputation(reputation);
        else if (numbers[0] == Gems)
            player.give({ RewardType::Gems, numbers[1] });
        else if (numbers[0] == Item)
            player.give({ RewardType::Item, numbers[2], numbers[1] });
        else if (numbers[0] == VipPoints)
            player.addVipPoints(numbers[1]);
    }
}

void takeLoginAward(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    const int day = rules.list("dailyAwardList")[static_cast<std::size_t>(player.part<WelfareState>().loginAward)];
    // The game names the award that it shows. This is compared first, so that a wrong number is
    // refused without using up the award.
    if (request.body.readShort() != day || !std::exchange(player.part<WelfareState>().hasLoginAward, false))
        throw Refusal("reputation_reawrd_got");
    // Ranks count from 1, the places of the list from 0.
    const int reputation = rules.at("daily_honor", player.rank - 1);
    giveLoginAward(player, Catalog::shipped().rules("objects").text(std::to_string(day)), reputation);
    request.reply.writeShort(day);
    request.reply.writeShort(reputation);
}

void openBox(CommandRequest& request)
{
    PlayerState& player = request.player();
    WelfareState& state = player.part<WelfareState>();
    const int box = request.body.readByte();
    // Must come before the number is used as an index and as a shift.
    if (box < 1 || box > static_cast<int>(std::size(DailyGifts::boxPoints)))
        throw Refusal("not_now");
    if (pointsToday(player) < DailyGifts::boxPoints[box - 1])
        throw Refusal("day_over");
    // Box 3 has bit 4. The old bit is read before it is set, since it decides on the content: a
    // box that is already open isn't refused but answered with no rewards and the present bits.
    const int bit = 1 << (box - 1);
    const bool wasOpen = state.boxes & bit;
    state.boxes |= bit;
    const std::vector<RewardState> rewards = wasOpen ? std::vector<RewardState>() : contentOfBox(box);
    request.reply.writeByte(static_cast<int>(rewards.size()));
    for (const RewardState& reward : rewards) {
        request.reply.writeByte(reward.type);
        request.reply.writeLongLong(reward.amount);
        request.reply.writeShort(reward.sid);
        player.give(reward);
    }
    request.reply.writeByte(state.boxes);
}

void takeLimited(CommandRequest& request)
{
    auto& awards = request.player().part<WelfareState>().limited;
    // The end of the award isn't compared with the clock here; it is advance that removes awards
    // whose time is over.
    auto award = std::ranges::find(awards, request.body.readInt(), &LimitedAwardState::id);
    if (award == awards.end())
        throw Refusal("offer_gone");
    // The sid has to be copied before the erasure, which makes the iterator invalid.
    const std::vector<RewardState> rewards { { RewardType::Item, 1, award->sid } };
    awards.erase(award);
    request.award(rewards);
}

void drawFree(CommandRequest& request)
{
    PlayerState& player = request.player();
    WelfareState& state = player.part<WelfareState>();
    if (state.freeDraws >= freeDrawsADay || player.clock < state.nextFreeDraw)
        throw Refusal("draw_lotto_limit_cnt");
    // Three draws a day, two hours apart: after one at 10:00 the next is possible at 12:00.
    // startDay sets the time back to 0, so the first draw of a day needs no wait.
    state.nextFreeDraw = player.clock + secondsBetweenFreeDraws;
    request.reply.writeByte(++state.freeDraws);
    request.reply.writeInt(secondsBetweenFreeDraws);
    request.award(grown(drawFrom(lowPrizes), player.level));
}

// Draws a prize. The game says whether the player pays with a ticket or with gems.
void draw(CommandRequest& request, int ticket, int price, int& drawn, int limit, const std::vector<Prize>& prizes)
{
    PlayerState& player = request.player();
    if (!request.body.readBoolean()) {
        // The limit is checked before the payment, and the draw is counted after it, so a payment
        // that ends in an exception uses up no draw.
        if (drawn >= limit)
            throw Refusal("draw_lotto_limit_cnt");
        player.payGems(price);
        ++drawn;
    } else
        player.payProp(ticket, 1);
    request.award(grown(drawFrom(prizes), player.level));
}

void tellDraws(CommandRequest& request)
{
    const WelfareState& state = request.player().part<WelfareState>();
    // The game reads four numbers in this order: the limit and the draws made for low prizes, then
    // the same for high ones.
    for (int number : { lowDrawsADay, state.lowDraws, highDrawsADay, state.highDraws })
        request.reply.writeInt(number);
}

void takeMeal(CommandRequest& request)
{
    WelfareState& state = request.player().part<WelfareState>();
    if (!std::exchange(state.hasMeal, false))
        throw Refusal("daily_reward_recevie");
    request.player().give({ RewardType::Energy, energyOfMeal });
    // Also raised when the meal is taken, so that tell reports that none is waiting any more.
    state.hasNewMeal = true;
}

} // namespace

// A constant at namespace level is visible only in its own source file by default; extern lets
// other files refer to it.
extern const Area welfareArea {
    .name = "welfare",
    .commands = {
        { { ServerPort::player, PlayerRequest::ClaimLoginAward }, takeLoginAward },
        { { ServerPort::player, PlayerRequest::DrawLow },
            [](CommandRequest& request) { draw(request, ItemSid::bronzeTicket, Prices::lowDraw, request.player().part<WelfareState>().lowDraws, lowDrawsADay, lowPrizes); } },
        { { ServerPort::player, PlayerRequest::DrawHigh },
            [](CommandRequest& request) { draw(request, ItemSid::goldenTicket, Prices::highDraw, request.player().part<WelfareState>().highDraws, highDrawsADay, highPrizes); } },
        { { ServerPort::player, PlayerRequest::OpenDayBox }, openBox },
        // The reply is empty. The server sends the new day's tasks right after it, as news.
        { { ServerPort::player, PlayerRequest::BeginDay }, [](CommandRequest& request) { request.player(); } },
        { { ServerPort::player, PlayerRequest::DrawFree }, drawFree },
        { { ServerPort::player, PlayerRequest::ClaimMeal }, takeMeal },
        { { ServerPort::player, PlayerRequest::GetDraws }, tellDraws },
        { { ServerPort::activity, ActivityRequest::ClaimLimitedAward }, takeLimited },
    },
    .player = { .kept = kept<WelfareState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .block = {
        { "daily rewards", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeByte(!player.part<WelfareState>().hasLoginAward); } },
        { "date of the daily reward", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeByte(player.part<WelfareState>().loginAward); } },
        { "daily activity", writeTasks },
        { "limited rewards", writeLimited },
        { "energy gift", [](const PlayerState&, IoBuffer& buffer, int) { buffer.writeByte(energyOfMeal); } },
        { "energy gift waits", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeBoolean(player.part<WelfareState>().hasMeal); } },
        { "free draws", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeByte(player.part<WelfareState>().freeDraws); } },
        { "most free draws", [](const PlayerState&, IoBuffer& buffer, int) { buffer.writeByte(freeDrawsADay); } },
        { "next free draw",
            [](const PlayerState& player, IoBuffer& buffer, int now) { buffer.writeInt(std::max(player.part<WelfareState>().nextFreeDraw - now, 0)); } },
    },
    .tell = tell,
};

} // namespace practice
