#include "client/ClientHelpers.h"
#include "common/DailyOrders.h"
#include "common/Prices.h"
#include "common/TaskSid.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/RealmState.h"
#include "server/player/PlayerBlock.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/TasksState.h"

#include <algorithm>

namespace practice {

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

void expectDailySet(Visit& visit)
{
    if (visit.request.readUnsignedShort() != TaskSid::dailySet)
        throw Refusal("not_now");
}

void charge(PlayerState& player, int gems)
{
    if (!player.payGems(gems))
        throw Refusal("gem_lack");
}

void tellOrderDone(Visit& visit)
{
    PlayerState& player = visit.player();
    finishOrder(player);
    writeDailySet(player, visit.reply);
    visit.reply.writeByte(player.part<TasksState>().daily.done);
}

void complete(Visit& visit)
{
    int sid = visit.request.readUnsignedShort();
    PlayerState& player = visit.player();
    if (sid == TaskSid::dailySet && player.part<TasksState>().daily.isFinished)
        return tellOrderDone(visit);
    if (!finishTask(player, sid))
        throw Refusal("task_not_finished");
    visit.reply.writeShort(sid);
}

void completeForGems(Visit& visit)
{
    expectDailySet(visit);
    PlayerState& player = visit.player();
    DailyState& daily = player.part<TasksState>().daily;
    if (!daily.current)
        throw Refusal("orders_changed");
    const Template* order = Catalog::shipped().find("taskFactory", daily.current);
    charge(player, Prices::starOfOrder * (order ? order->number("star") : 1));
    tellOrderDone(visit);
}

void claimReputation(Visit& visit)
{
    PlayerState& player = visit.player();
    DailyState& daily = player.part<TasksState>().daily;
    int task = visit.request.readUnsignedShort();
    int kind = visit.request.readUnsignedByte();
    if (task != TaskSid::reputation || kind >= static_cast<int>(std::size(Prices::fame)) || daily.reputationClaims)
        throw Refusal("reputation_scene_have_accept");
    const Prices::Fame& offer = Prices::fame[kind];
    std::int64_t& purse = player.resources[PlayerState::Money];
    if (purse < offer.money)
        throw Refusal("reputation_scene_money_require");
    charge(player, offer.gems);
    purse -= offer.money;
    player.news.resources = true;
    ++daily.reputationClaims;
    player.addReputation(offer.reputation);
}

void accept(Visit& visit)
{
    expectDailySet(visit);
    int sid = visit.request.readUnsignedShort();
    if (!acceptOrder(visit.player(), sid))
        throw Refusal("orders_changed");
    visit.reply.writeShort(sid);
}

void renew(Visit& visit)
{
    PlayerState& player = visit.player();
    drawOrders(player);
    player.part<TasksState>().daily.freeAt = client::currentTimeSeconds() + DailyOrders::secondsUntilRenewal;
    writeDailySet(player, visit.reply);
}

void renewForGems(Visit& visit)
{
    expectDailySet(visit);
    charge(visit.player(), Prices::otherOrders);
    renew(visit);
}

void renewFreely(Visit& visit)
{
    expectDailySet(visit);
    int wait = visit.player().part<TasksState>().daily.freeAt - client::currentTimeSeconds();
    visit.reply.writeBoolean(wait <= 0);
    if (wait > 0)
        return visit.reply.writeShort(wait);
    renew(visit);
}

void cancel(Visit& visit)
{
    expectDailySet(visit);
    cancelOrder(visit.player());
}

void reset(Visit& visit)
{
    expectDailySet(visit);
    PlayerState& player = visit.player();
    DailyState& daily = player.part<TasksState>().daily;
    if (daily.resets >= Catalog::shipped().rules("roleFactory").at("vip4TaskRestQueue", player.vipLevel()))
        throw Refusal("task_no_reset_left");
    charge(player, Prices::moreOrders);
    ++daily.resets;
    daily.done = 0;
}

// The player's new points can bring others a place lower in the ranking. The game of each of them is told so.
void claimReward(Visit& visit)
{
    PlayerState& player = visit.player();
    const int sid = visit.request.readUnsignedShort();
    const int before = achievementPoints(player).first;
    if (!claimAchievement(player, sid))
        throw Refusal("task_not_finished");
    const int after = achievementPoints(player).first;
    for (const PlayerState* other : visit.realm().everybody())
        if (const int points = other->past == Past::Stranger ? -1 : achievementPoints(*other).first;
            other != &player && points >= before && points <= after)
            visit.realm().changeable(*other).news.achievements.insert(sid);
}

// Stores how far the player is in the tutorial. The game reports its last step again after each login.
void finishGuide(Visit& visit)
{
    bool isFinished = visit.request.readBoolean();
    int index = visit.request.readUnsignedShort();
    int& mark = visit.player().taskMark;
    mark = isFinished ? PlayerState::tutorialEnd : std::max(mark, std::min(index, PlayerState::tutorialEnd - 1));
}

void skipGuide(Visit& visit)
{
    visit.request.readUtf();
    visit.player().taskMark = PlayerState::tutorialEnd;
}

void noteGuideStep(Visit& visit) { visit.request.readUtf(); }

} // namespace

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
                const DailyState& daily = player.part<TasksState>().daily;
                writeLevels(buffer, { { TaskSid::dailySet, daily.done }, { TaskSid::reputation, daily.reputationClaims } });
            } },
        { "achievements", writeAchievements },
        { "new tasks",
            [](const PlayerState& player, IoBuffer& buffer, int now) {
                buffer.writeShort(std::max(player.part<TasksState>().daily.freeAt - now, 0));
            } },
    },
};

} // namespace practice
