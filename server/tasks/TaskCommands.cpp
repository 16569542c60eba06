/*
 * Answers the game's requests about tasks, orders of the day, achievements and the tutorial. A
 * handler reads the body, throws a Refusal if the request doesn't fit the player's state, and
 * leaves the rules to TasksState.cpp and Achievements.cpp. What changes is marked in
 * `player.news`; tell() later turns the marks into pushes and clears them. `taskArea` at the end
 * ties the handlers to their requests and the state to the saved player and the data block.
 */
#include "common/ClientPort.h"
#include "common/DailyOrders.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "common/TaskSid.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/player/PlayerBlock.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/TasksState.h"

#include <algorithm>

namespace practice {

// The strings are the names under which the values are stored, so a renamed one no longer finds
// what was saved before.
template <class Archive> void fields(DailyState& daily, Archive field)
{
    field("orders", daily.orders);
    field("current", daily.current);
    field("countedFrom", daily.countedFrom);
    field("isFinished", daily.isFinished);
    field("freeAt", daily.freeAt);
    field("day", daily.day);
    field("done", daily.done);
    field("resets", daily.resets);
    field("reputationClaims", daily.reputationClaims);
}

// `achievementValues` is left out on purpose of the saved state: it starts empty after loading,
// and checkAchievements() fills it without reporting anything.
template <class Archive> void fields(TasksState& state, Archive field)
{
    field("tasks", state.tasks);
    field("finishedTasks", state.finished);
    field("daily", state.daily);
    field("deeds", state.deeds);
    field("earned", state.earned);
    field("achievementStages", state.achievementStages);
}

namespace {

using client::IoBuffer;

// Takes the leading sid out of the body, so it has to run before any other read and only once for
// each request. That is why renew() leaves it to its callers.
void expectDailySet(CommandRequest& request)
{
    if (request.body.readUnsignedShort() != TaskSid::dailySet)
        throw Refusal("not_now");
}

void tellOrderDone(CommandRequest& request)
{
    PlayerState& player = request.player();
    // Finishing draws new orders and raises the count, so the reply written after it shows the
    // next offer and not the order just done.
    finishOrder(player);
    writeDailySet(player, request.reply);
    request.reply.writeByte(player.part<TasksState>().daily.done);
}

void complete(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    PlayerState& player = request.player();
    // This sid stands for the accepted order, which is kept in `daily` and not in the list of
    // tasks, so finishTask() can't handle it.
    if (sid == TaskSid::dailySet && player.part<TasksState>().daily.isFinished)
        return tellOrderDone(request);
    if (!finishTask(player, sid))
        throw Refusal("task_not_finished");
    request.reply.writeShort(sid);
}

void completeForGems(CommandRequest& request)
{
    expectDailySet(request);
    PlayerState& player = request.player();
    DailyState& daily = player.part<TasksState>().daily;
    // Without an accepted order there is nothing to pay for. This can happen when the orders have
    // been drawn anew in the meantime.
    if (!daily.current)
        throw Refusal("orders_changed");
    // The price goes by the stars: an order with 3 stars costs three times `starOfOrder`. One that
    // the catalog doesn't know counts as one star.
    const Template* order = Catalog::shipped().find("taskFactory", daily.current);
    if (!daily.isFinished) // the player may have carried it out while he was asked about the price
        player.payGems(Prices::starOfOrder * (order ? order->number("star") : 1));
    tellOrderDone(request);
}

void claimReputation(CommandRequest& request)
{
    PlayerState& player = request.player();
    DailyState& daily = player.part<TasksState>().daily;
    int task = request.body.readUnsignedShort();
    int kind = request.body.readUnsignedByte();
    // `kind` comes from the game and is used as an index below, so its range is checked first. A
    // single claim blocks further ones for as long as `reputationClaims` isn't 0.
    if (task != TaskSid::reputation || kind >= static_cast<int>(std::size(Prices::fame)) || daily.reputationClaims)
        throw Refusal("reputation_scene_have_accept");
    const Prices::Fame& offer = Prices::fame[kind];
    // A reference, so that the subtraction below changes the player's own money.
    std::int64_t& purse = player.resources[PlayerState::Money];
    // The money is checked before any gems are paid; the other way round, a refusal would come
    // after the gems are gone.
    if (purse < offer.money)
        throw Refusal("reputation_scene_money_require");
    player.payGems(offer.gems);
    purse -= offer.money;
    player.news.resources = true;
    ++daily.reputationClaims;
    player.addReputation(offer.reputation);
}

void accept(CommandRequest& request)
{
    expectDailySet(request);
    // The body holds two sids, first that of the daily set and then that of the chosen order.
    int sid = request.body.readUnsignedShort();
    if (!acceptOrder(request.player(), sid))
        throw Refusal("orders_changed");
    request.reply.writeShort(sid);
}

// Draws new orders, whether paid for or free, and starts the wait for the next free ones again. It
// checks nothing itself. An order that the player has accepted is dropped by the draw.
void renew(CommandRequest& request)
{
    PlayerState& player = request.player();
    drawOrders(player);
    player.part<TasksState>().daily.freeAt = now() + DailyOrders::secondsUntilRenewal;
    writeDailySet(player, request.reply);
}

void renewForGems(CommandRequest& request)
{
    expectDailySet(request);
    request.player().payGems(Prices::otherOrders);
    renew(request);
}

void renewFreely(CommandRequest& request)
{
    expectDailySet(request);
    int wait = request.player().part<TasksState>().daily.freeAt - now();
    // The boolean tells the game what follows: the new set after true, the time left after false.
    // With `freeAt` 1000 at 940 it gets false and 60.
    request.reply.writeBoolean(wait <= 0);
    if (wait > 0)
        return request.reply.writeShort(wait);
    renew(request);
}

void cancel(CommandRequest& request)
{
    expectDailySet(request);
    cancelOrder(request.player());
}

void reset(CommandRequest& request)
{
    expectDailySet(request);
    PlayerState& player = request.player();
    DailyState& daily = player.part<TasksState>().daily;
    // The number of resets allowed goes by the VIP level. The check stands before the payment, so
    // a refused reset costs nothing.
    if (daily.resets >= Catalog::shipped().rules("roleFactory").at("vip4TaskRestQueue", player.vipLevel()))
        throw Refusal("task_no_reset_left");
    player.payGems(Prices::moreOrders);
    ++daily.resets;
    // acceptOrder() refuses once `done` has reached its limit, so setting it to 0 lets the player
    // take orders again. The orders on offer stay.
    daily.done = 0;
}

// The player's new points can bring others a place lower in the ranking. The game of each of them is told so.
void claimReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int sid = request.body.readUnsignedShort();
    // Has to be read before the claim, which raises the points.
    const int before = achievementPoints(player).first;
    if (!claimAchievement(player, sid))
        throw Refusal("task_not_finished");
    const int after = achievementPoints(player).first;
    // Looks for real players whose points lie from the old to the new total, ties included: a rise
    // from 100 to 130 concerns one with 120, but not one with 131. Strangers get -1, which is
    // below any total. Only the players found are asked for as changeable.
    for (const PlayerState* other : request.realm().everybody())
        if (const int points = other->past == Past::Stranger ? -1 : achievementPoints(*other).first;
            other != &player && points >= before && points <= after)
            request.realm().changeable(*other).news.achievements.insert(sid);
}

// Stores how far the player is in the tutorial. The game reports its last step again after each login.
void finishGuide(CommandRequest& request)
{
    bool isFinished = request.body.readBoolean();
    int index = request.body.readUnsignedShort();
    int& mark = request.player().taskMark;
    // The mark never goes back: a step reported again is lost against the higher one. A step alone
    // reaches at most the place before `tutorialEnd`, so only the flag can finish the tutorial
    // here.
    mark = isFinished ? PlayerState::tutorialEnd : std::max(mark, std::min(index, PlayerState::tutorialEnd - 1));
}

void skipGuide(CommandRequest& request)
{
    request.body.readUtf();
    request.player().taskMark = PlayerState::tutorialEnd;
}

// The step is read and dropped, so the request is accepted without changing the player.
void noteGuideStep(CommandRequest& request) { request.body.readUtf(); }

// Turns the marks in `player.news` into pushes. Taking the sets out with an exchange leaves them
// empty, so each change is told once.
void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    auto push = [&](int type, auto write) { pushes.push_back(pushOf(ClientPort::news, type, write)); };
    const std::set<int> added = std::exchange(player.news.newTasks, {}), changed = std::exchange(player.news.tasks, {});
    // Goes through the tasks that the player has now, so a mark for a task that he has finished
    // since is passed over. A task that is both new and changed is told once, as new.
    for (const TaskState& task : player.part<TasksState>().tasks)
        if (added.contains(task.sid) || changed.contains(task.sid))
            push(added.contains(task.sid) ? NewsPush::NewTask : NewsPush::Task, [&](IoBuffer& buffer) { writeTask(buffer, task); });
    // The daily set isn't in the list of tasks, so the loop above can't find it.
    if (changed.contains(TaskSid::dailySet))
        push(NewsPush::Task, [&](IoBuffer& buffer) { writeDailySet(player, buffer); });
    // The values are read when the push is written, not when the mark was set. Points and place go
    // along with each achievement.
    for (int sid : std::exchange(player.news.achievements, {}))
        push(NewsPush::Achievement, [&](IoBuffer& buffer) {
            writeAchievement(player, buffer, sid);
            writeAchievementPoints(player, buffer);
        });
}

} // namespace

// Only handlers in this table can be reached by the game. renew() isn't among them: the request of
// that name leads to renewFreely(), which checks the wait.
extern const Area taskArea {
    .name = "task",
    .commands = {
        { { ServerPort::task, TaskRequest::Complete }, complete },
        { { ServerPort::task, TaskRequest::ClaimReputation }, claimReputation },
        { { ServerPort::task, TaskRequest::Accept }, accept },
        { { ServerPort::task, TaskRequest::RenewForGems }, renewForGems },
        { { ServerPort::task, TaskRequest::CompleteForGems }, completeForGems },
        { { ServerPort::task, TaskRequest::Cancel }, cancel },
        { { ServerPort::task, TaskRequest::Reset }, reset },
        { { ServerPort::task, TaskRequest::Renew }, renewFreely },
        { { ServerPort::player, PlayerRequest::FinishGuide }, finishGuide },
        { { ServerPort::player, PlayerRequest::SkipGuide }, skipGuide },
        { { ServerPort::player, PlayerRequest::SaveGuideStep }, noteGuideStep },
        { { ServerPort::achievement, AchievementRequest::ClaimReward }, claimReward },
    },
    .player = { .kept = keptBesideOwner<TasksState> },
    .block = {
        { "task resets",
            [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeByte(player.part<TasksState>().daily.resets); } },
        { "tasks", writeTasksAndOrders },
        { "counts of combined tasks",
            [](const PlayerState& player, IoBuffer& buffer, int) {
                // These two numbers belong to no single task, so they are sent as levels under the
                // sids of the daily set and of the reputation claim.
                const DailyState& daily = player.part<TasksState>().daily;
                writeLevels(buffer, { { TaskSid::dailySet, daily.done }, { TaskSid::reputation, daily.reputationClaims } });
            } },
        { "achievements", writeAchievements },
        { "new tasks",
            [](const PlayerState& player, IoBuffer& buffer, int now) {
                // Sent as time left until the next free orders, and as 0 once they are free.
                buffer.writeShort(std::max(player.part<TasksState>().daily.freeAt - now, 0));
            } },
    },
    .tell = tell,
};

} // namespace practice
