/*
 * Runs a newcomer's first week: each day opens three tasks, a free gift, a VIP gift and an offer
 * at half price, and two more days are left for claims. The saved first day drives it all, as
 * openDays and claimSeconds derive from it what is open and for how long. advance freezes the
 * results when the seven days end and later mails what wasn't claimed. Requests pass through
 * readDay, which checks the day before a handler uses it as an index.
 */
#include "server/activities/Recruits.h"

#include "common/ClaimState.h"
#include "common/ClientPort.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "server/activities/Week.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(RecruitsState& state, Archive field)
{
    field("firstDay", state.firstDay);
    field("freeAwards", state.freeAwards);
    field("vipAwards", state.vipAwards);
    field("tasks", state.tasks);
    field("bought", state.bought);
    field("results", state.results);
    field("told", state.told);
}

int halfPriceOf(int prop) { return Prices::half(Catalog::shipped().find("propFactory", prop)->number("gemCost")); }

namespace {

using client::IoBuffer;

constexpr int days = 7;
// With 100 as the first day, tasks run on days 100 to 106, claims stay open on 107 and 108, and
// all is over when day 109 begins.
constexpr int daysForClaims = 2; // days after a newcomer's last day of tasks on which he can still claim rewards
constexpr int tasksADay = 3;

// Measures the player's present standing rather than a count of deeds. Rank 2 and commander level
// 3 make 4, which meets the first task of the fifth day.
int career(const PlayerState& player) { return player.rank - 1 + player.commanderLevel; }

struct Task {
    int want;
    const char* award;
};

// What each day offers. The order of the days is that of the buttons on the game's page, which lead to the tasks.
const struct Day {
    const char* text; // key of the text that describes the day's tasks
    // Gives the one number that all three tasks of the day are measured by. Nothing is subtracted
    // for earlier days, so ships that counted on the second day count towards the seventh day's
    // tasks, too.
    int (*count)(const PlayerState& player);
    Task tasks[tasksADay];
    const char* freeAward;
    int vipLevel;
    const char* vipAward;
} week[days] {
    { "recruit_task_1", timesOf<Deed::Victory>, { { 1, "5,1000:7,5" }, { 5, "8,2021,2" }, { 10, "8,2018,2:7,10" } }, "7,20:5,2000", 1,
        "8,2018,3:8,2021,5" },
    { "recruit_task_2", timesOf<Deed::Ship>, { { 5, "1,10000:2,10000" }, { 20, "8,2045,1" }, { 50, "8,2045,2:7,10" } }, "8,2045,1:1,20000",
        1, "8,2045,3:5,50000" },
    { "recruit_task_3", timesOf<Deed::ArenaFight>, { { 1, "5,10000:7,5" }, { 3, "8,2022,1" }, { 5, "8,2022,1:7,15" } }, "7,20:8,2051,1", 2,
        "8,2022,2:7,30" },
    { "recruit_task_4", timesOf<Deed::Research>, { { 3, "3,10000:7,5" }, { 6, "8,2041,2" }, { 12, "8,2042,1:7,15" } }, "8,2041,2:3,20000",
        2, "8,2042,2:8,2021,5" },
    { "recruit_task_5", career, { { 4, "5,20000" }, { 6, "8,2022,1" }, { 8, "8,2022,2:7,20" } }, "7,25:8,2021,3", 3, "8,2022,3:7,40" },
    { "recruit_task_6", timesOf<Deed::Upgrade>, { { 10, "1,20000:2,20000" }, { 20, "8,2018,3" }, { 35, "8,2019,1:7,20" } },
        "8,2018,2:5,30000", 3, "8,2019,2:7,40" },
    { "recruit_task_7", timesOf<Deed::Ship>, { { 100, "8,2045,2" }, { 200, "8,2045,3:7,20" }, { 300, "8,4003,1:7,50" } }, "7,50:8,4002,1",
        4, "8,4003,1:7,100" },
};

// Goes from 1 on the first day to 7 on the last and stays at 7 afterwards, so it can't show that
// the time for claims is over; claimSeconds does that.
int openDays(const PlayerState& player, int now) { return std::clamp(dayOf(now) - player.part<RecruitsState>().firstDay + 1, 0, days); }
int claimSeconds(const PlayerState& player, int now)
{
    return secondsToDay(player.part<RecruitsState>().firstDay + days + daysForClaims, now);
}

// Uses the result kept by advance if there is one, and the live count until then. The cap means
// that a player with 12 victories has 5 of 5 for the second task, not 12.
int have(const PlayerState& player, int day, const Task& task)
{
    auto result = player.part<RecruitsState>().results.find(day);
    return std::min(result == player.part<RecruitsState>().results.end() ? week[day].count(player) : result->second, task.want);
}

using enum ClaimState::State;
// Saves a claim as 10 * day + task, with both counted from 0: the last task of the fourth day is
// 32.
int stateOf(const PlayerState& player, int day, int task)
{
    const Task& wanted = week[day].tasks[task];
    if (player.part<RecruitsState>().tasks.contains(10 * day + task))
        return Claimed;
    return have(player, day, wanted) >= wanted.want ? Claimable : NotClaimable;
}

// The block and the pushes both use this, so a change of the layout reaches both.
void writeTasks(const PlayerState& player, int day, IoBuffer& buffer)
{
    buffer.writeByte(tasksADay);
    for (int task = 0; task < tasksADay; ++task) {
        const Task& wanted = week[day].tasks[task];
        buffer.writeInt(have(player, day, wanted));
        buffer.writeInt(wanted.want);
        buffer.writeUtf(week[day].text);
        buffer.writeByte(stateOf(player, day, task));
        writeRewards(buffer, rewardsIn(wanted.award));
    }
}

void write(const PlayerState& player, IoBuffer& buffer, int now)
{
    const RecruitsState& state = player.part<RecruitsState>();
    const int forClaims = claimSeconds(player, now);
    buffer.writeInt(forClaims);
    // Once claims are over, the 0 just written is the whole block.
    if (!forClaims)
        return;
    buffer.writeInt(secondsToDay(state.firstDay + days, now));
    buffer.writeByte(openDays(player, now));
    for (int day = 0; day < openDays(player, now); ++day) {
        buffer.writeByte(state.freeAwards.contains(day) ? Claimed : Claimable);
        buffer.writeByte(0);
        writeRewards(buffer, rewardsIn(week[day].freeAward));
        // An unclaimed VIP gift is sent as NotClaimable whatever the player's level. The level it
        // asks for follows, and giveVipAward makes the real check.
        buffer.writeByte(state.vipAwards.contains(day) ? Claimed : NotClaimable);
        buffer.writeByte(week[day].vipLevel);
        writeRewards(buffer, rewardsIn(week[day].vipAward));
        writeTasks(player, day, buffer);
        buffer.writeBoolean(state.bought.contains(day));
        buffer.writeShort(halfPriceProps[static_cast<std::size_t>(day)]);
    }
}

// Adds up the capped results, so the sum moves with the count until the hardest task is done.
// Seven victories on the first day give 1 + 5 + 7 = 13, and from ten on it stays at 16.
int progressOf(const PlayerState& player, int day)
{
    int progress = 0;
    for (const Task& task : week[day].tasks)
        progress += have(player, day, task);
    return progress;
}

// A settled player begins in the middle of his first week. For all others but newcomers, that week is long over.
void begin(PlayerState& player, int now)
{
    constexpr int longAgo = 100, someDays = 2;
    RecruitsState& state = player.part<RecruitsState>();
    // A settled player starts with three days open. A start 100 days ago lies beyond the days for
    // claims and also beyond those on which advance sends mail.
    state.firstDay = dayOf(now) - (player.past == Past::Newcomer ? 0 : player.past == Past::Settled ? someDays : longAgo);
    // Notes the progress the player begins with, so that tell doesn't report it as news.
    for (int day = 0; day < openDays(player, now); ++day)
        state.told[day] = progressOf(player, day);
}

// Goes by the results that advance has kept, and marks each task as it collects the award, since
// advance calls this on several days.
void mailTasks(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    for (int day = 0; day < days; ++day)
        for (int task = 0; task < tasksADay; ++task)
            if (stateOf(player, day, task) == Claimable && player.part<RecruitsState>().tasks.insert(10 * day + task).second)
                std::ranges::copy(rewardsIn(week[day].tasks[task].award), std::back_inserter(won));
    mailUnclaimed(player, "For your first week's tasks", "Your first week is over", won, now);
}

void mailGifts(PlayerState& player, int now)
{
    std::vector<RewardState> waiting;
    for (int day = 0; day < days; ++day) {
        if (player.part<RecruitsState>().freeAwards.insert(day).second)
            std::ranges::copy(rewardsIn(week[day].freeAward), std::back_inserter(waiting));
        // A gift whose level isn't reached stays unmarked, so a player who reaches it while the
        // mails still go out gets it then.
        if (player.vipLevel() >= week[day].vipLevel && player.part<RecruitsState>().vipAwards.insert(day).second)
            std::ranges::copy(rewardsIn(week[day].vipAward), std::back_inserter(waiting));
    }
    mailUnclaimed(player, "Your first week's gifts", "Your first week is over", waiting, now);
}

// Keeps the newcomer's results as his tasks end, since the days after them are for claims alone. Later, mails the rewards that are left; a
// player who comes back a week later still gets none.
void advance(PlayerState& player, int now)
{
    RecruitsState& state = player.part<RecruitsState>();
    // Kept once, as the results are no longer empty afterwards. This must stay above the mailing:
    // for a player who first returns after the claims have closed, one call does both.
    if (state.results.empty() && dayOf(now) >= state.firstDay + days)
        for (int day = 0; day < days; ++day)
            state.results[day] = week[day].count(player);
    // With 100 as the first day, mail goes out on days 109 to 115, where the difference runs from
    // 0 to 6.
    if (const int sinceClaims = dayOf(now) - state.firstDay - days - daysForClaims; sinceClaims >= 0 && sinceClaims < days) {
        mailTasks(player, now);
        mailGifts(player, now);
    }
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    if (!claimSeconds(player, now))
        return;
    for (int day = 0; day < openDays(player, now); ++day) {
        const int progress = progressOf(player, day);
        // Stores the new progress while comparing it with the old, so each change is pushed once.
        // Claims don't alter the progress and cause no push.
        if (std::exchange(player.part<RecruitsState>().told[day], progress) == progress)
            continue;
        pushes.push_back(pushOf(ClientPort::recruit, RecruitPush::Tasks, [&](IoBuffer& push) {
            // Days are counted from 1 in this push, but from 0 in the requests and replies.
            push.writeByte(day + 1);
            writeTasks(player, day, push);
        }));
    }
}

// Reads the request's day. Refuses a day that hasn't begun, and any day once the time for claims is over.
int readDay(CommandRequest& request)
{
    const PlayerState& player = request.player();
    const int day = request.body.readByte();
    // This check is needed besides the next one, because openDays still gives 7 when the claims
    // are over.
    if (!claimSeconds(player, player.clock))
        throw Refusal("Promotions_End");
    if (day < 0 || day >= openDays(player, player.clock))
        throw Refusal("activity not open");
    // The day opens the reply, so whatever a handler writes comes after it.
    request.reply.writeByte(day);
    return day;
}

void give(PlayerState& player, std::set<int>& taken, int number, const char* award)
{
    takeOnce(taken, number);
    player.giveAll(rewardsIn(award));
}

void giveFreeAward(CommandRequest& request)
{
    const int day = readDay(request);
    give(request.player(), request.player().part<RecruitsState>().freeAwards, day, week[day].freeAward);
}

void giveVipAward(CommandRequest& request)
{
    const int day = readDay(request);
    if (request.player().vipLevel() < week[day].vipLevel)
        throw Refusal("not_now");
    give(request.player(), request.player().part<RecruitsState>().vipAwards, day, week[day].vipAward);
}

void giveTaskAward(CommandRequest& request)
{
    const int day = readDay(request);
    const int task = request.body.readByte();
    // The range is checked before stateOf uses the task as an index. A task that is already
    // claimed gets through here and is left to takeOnce.
    if (task < 0 || task >= tasksADay || stateOf(request.player(), day, task) == NotClaimable)
        throw Refusal("not_now");
    give(request.player(), request.player().part<RecruitsState>().tasks, 10 * day + task, week[day].tasks[task].award);
    request.reply.writeByte(task);
}

// Sells one prop for each day of the week. An earlier day's offer can still be bought until the
// time for claims is over.
void sell(CommandRequest& request)
{
    const int day = readDay(request);
    const int prop = halfPriceProps[static_cast<std::size_t>(day)];
    PlayerState& player = request.player();
    if (player.part<RecruitsState>().bought.contains(day))
        throw Refusal("not_sold");
    // The payment comes before the mark and the prop, so if it is refused, the offer stays open
    // and nothing is handed over.
    player.payGems(halfPriceOf(prop));
    player.part<RecruitsState>().bought.insert(day);
    player.addProp(prop, 1);
}

} // namespace

extern const Area recruitsArea {
    .name = "recruits",
    .commands = {
        { { ServerPort::recruit, RecruitRequest::ClaimFreeAward }, giveFreeAward },
        { { ServerPort::recruit, RecruitRequest::ClaimVipAward }, giveVipAward },
        { { ServerPort::recruit, RecruitRequest::ClaimTaskAward }, giveTaskAward },
        { { ServerPort::recruit, RecruitRequest::BuyOffer }, sell },
    },
    .player = { .kept = kept<RecruitsState>, .begin = begin, .advance = advance },
    .block = { { "recruits", write } },
    .tell = tell,
};

} // namespace practice
