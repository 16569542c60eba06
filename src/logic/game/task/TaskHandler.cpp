/*
 * Sends orders about tasks and achievements to the server and applies the answers to the tasks
 * that Global::player holds. Each order carries an Action, which comes back in action() as the
 * event's actionId and picks the branch that reads the reply. The daily set is looked up anew when
 * the reply arrives, since it can be replaced in between. flush() leaves m_isFree behind for
 * flushed(), because the layout of the reply depends on it.
 */
#include "game/task/TaskHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "common/DailyOrders.h"
#include "common/Prices.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/TaskSid.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/main/PromptHandle.h"
#include "game/task/TaskSceneRules.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/task/AchievementScore.h"
#include "sample/task/Task.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Shows the reward for the order that the player has just carried out.
void tellReward(TaskHandler* source, CombinationTask& set)
{
    // The set stores its current order as a sid. If none of its tasks has that sid, no event is
    // fired.
    auto order = std::ranges::find(set.getTasks(), set.getCurrentTask(), [](const Ref<Task>& task) { return task->getSid(); });
    if (order != set.getTasks().end())
        Global::globalListenerList->changeO(source, PromptHandle::eventTaskRewarded, order->get());
}

void replaceSet(const Ref<Task>& task)
{
    task->listen();
    Global::player->addSoleTask(task);
}

} // namespace

CombinationTask* TaskHandler::getDailySet() { return as<CombinationTask>(Global::player->getTaskBySid(TaskSid::dailySet)); }

// For orders to the task port whose only argument is a sid.
void TaskHandler::send(int number, int sid, Action action) { order(ServerPort::task, command(number).number16(sid), action); }

void TaskHandler::complete(int sid) { send(TaskRequest::Complete, sid, Complete); }

// Pays nothing if the player has carried the order out while he was asked about the price.
void TaskHandler::completeForGems()
{
    const CombinationTask* set = getDailySet();
    if (set && set->isFinish())
        return complete(TaskSid::dailySet);
    send(TaskRequest::CompleteForGems, TaskSid::dailySet, Complete);
}

void TaskHandler::cancel() { send(TaskRequest::Cancel, TaskSid::dailySet, Cancel); }
void TaskHandler::reset() { send(TaskRequest::Reset, TaskSid::dailySet, Reset); }

// Sends the set's sid first, then that of the chosen order. The current task changes only when the
// reply comes, and to the sid in the reply.
void TaskHandler::accept(int sid)
{
    order(ServerPort::task, command(TaskRequest::Accept).number16(TaskSid::dailySet).number16(sid), Accept);
}

void TaskHandler::flush()
{
    // Decided once, by the client's clock, and kept until the reply. At exactly m_iNextFlushTime
    // the renewal is already free.
    m_isFree = client::currentTimeSeconds() >= TaskSceneRules::instance().m_iNextFlushTime;
    send(m_isFree ? TaskRequest::Renew : TaskRequest::RenewForGems, TaskSid::dailySet, Flush);
}

void TaskHandler::claimAchievement(int sid)
{
    // Set before the answer is known; fail() takes it back if the claim fails.
    AchievementScore::instance().isReceive = true;
    order(ServerPort::achievement, command(AchievementRequest::ClaimReward).number16(sid), ClaimAchievement);
}

void TaskHandler::action(client::ActionEvent& event)
{
    // A failed order changes no task, yet eventTasks is still fired at the end.
    if (!event.reply()) {
        fail(event.actionId(), event.errorMessage());
    } else {
        IoBuffer& reply = *event.reply();
        CombinationTask* set = getDailySet();
        switch (event.actionId()) {
        case Complete:
            // completed() fires eventTasks itself, so this returns past the common fire below.
            return completed(reply);
        case Accept:
            if (int sid = reply.readUnsignedShort(); set)
                set->setCurrentTask(sid);
            break;
        case Flush:
            flushed(reply);
            break;
        case Cancel:
            if (!set)
                break;
            // Clears the progress of every order in the set too, so that one accepted later starts
            // from 0.
            set->setCurrentTask(0);
            set->setFinish(false);
            for (const Ref<Task>& task : set->getTasks())
                task->setSchedule({ 0 });
            break;
        case Reset:
            // The reply isn't read here; the client keeps both counts itself.
            Global::player->setResetTaskCount(Global::player->getResetTaskCount() + 1);
            Global::player->setDayTaskCount(TaskSid::dailySet, 0);
            break;
        default: // the server tells by a push how the claimed achievement goes on
            return;
        }
    }
    fire(eventTasks, this);
}

void TaskHandler::completed(IoBuffer& reply)
{
    int sid = reply.readUnsignedShort();
    Player& player = *Global::player;
    if (sid == TaskSid::dailySet) {
        // The reply brings the next set, built from its template and filled from the buffer.
        // Without a template the old set stays, and no event is fired.
        Ref<Task> set = TaskFactory::instance()->create<Task>(sid);
        if (!set)
            return;
        set->bytesRead(&reply);
        // Needs the old set, so it must come before replaceSet().
        if (CombinationTask* before = getDailySet())
            tellReward(this, *before);
        // The count follows the set's record in the buffer and can't be read earlier.
        player.setDayTaskCount(TaskSid::dailySet, reply.readUnsignedByte());
        replaceSet(set);
    } else if (Ref<Task> task { player.getTaskBySid(sid) }) {
        // The local Ref keeps the task alive during the event and its removal from the player's
        // list.
        Global::globalListenerList->changeO(this, PromptHandle::eventTaskRewarded, task.get());
        std::erase(player.getTask(), task);
    }
    fire(eventTasks, this);
    if (!GuideManager::checkGuide())
        Global::globalListenerList->changeI(this, eventAnswered, sid);
}

void TaskHandler::flushed(IoBuffer& reply)
{
    // Only the reply to a free renewal starts with a flag. After a paid one, the && skips this
    // read, which would otherwise take a byte of the new task. False means that the wait isn't
    // over, and the server's remaining seconds replace the time kept here.
    if (m_isFree && !reply.readBoolean()) {
        int seconds = reply.readUnsignedShort();
        TaskSceneRules::instance().m_iNextFlushTime = client::timeIn(seconds);
        return showDialog("limit_time_not_over", str_kit::getTimeString(seconds));
    }
    queueToast("task_flushed");
    // The wait starts anew after a paid renewal too.
    TaskSceneRules::instance().m_iNextFlushTime = client::timeIn(DailyOrders::secondsUntilRenewal);
    if (Ref<Task> set = Task::bytesReadTask(&reply))
        replaceSet(set);
}

void TaskHandler::fail(int action, const std::string& reason)
{
    if (action == ClaimAchievement)
        AchievementScore::instance().isReceive = false;
    // Only a failed Accept can get the reminder, once the day's mark has reached
    // DailyOrders::most.
    const bool isDayDone = action == Accept && Global::player->getCombTaskMark(TaskSid::dailySet) >= DailyOrders::most;
    PromptDialogLayer::tell(isDayDone ? Global::translate("dailyTaskResetRemind", Prices::moreOrders) : refusalText(reason));
}
