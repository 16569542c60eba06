/*
 * Shows the day's set of orders above a bar of buttons and sends the player's choices to
 * TaskHandler. flush builds the bar once, then derives its buttons and texts from the current set,
 * the count of today and the resets left. A timer that runs while the page is on stage updates the
 * countdown and calls flush when free new orders become due or stop being due. Choices that cost
 * gems or would drop something pass through a question first, and the order is sent from the
 * dialog's handler. The page keeps no copy of the set but asks TaskHandler for it anew in each
 * step.
 */
#include "scene/task/DailyTaskPage.h"

#include "client/ClientHelpers.h"
#include "common/DailyOrders.h"
#include "common/Prices.h"
#include "common/TaskSid.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/Cashier.h"
#include "game/task/TaskHandler.h"
#include "game/task/TaskSceneRules.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "sample/task/Task.h"
#include "scene/ClosesWithDay.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of dailyTaskBar.ccbi
enum Part {
    Cancel = 17,
    Flush = 18,
    CancelCaption = 19,
    FlushCaption = 20,
    Buttons = 21,
    Reset = 22,
    ResetCaption = 23,
    ResetsLeft = 24,
    Countdown = 25
};

constexpr int timerId = 1000;
constexpr int aSecond = 1000;

int countToday() { return Global::player->getCombTaskMark(TaskSid::dailySet); }
// The moment itself counts as due: with a flush time of 1000, second 999 is too early and second
// 1000 is not.
bool isFlushDue() { return client::currentTimeSeconds() >= TaskSceneRules::instance().m_iNextFlushTime; }

void ask(const std::string& question, const char* button, void (TaskHandler::*order)())
{
    // The handler captures only a pointer to a member function and makes its own TaskHandler when
    // pressed, so it doesn't need the page to be alive by then.
    auto dialog = PromptDialogLayer::create(
        {}, question, { Global::translate(button), [order](Object*) { (make<TaskHandler>().get()->*order)(); }, nullptr });
    closeWithDay(*dialog);
    dialog->show();
}

// Asks before gems are spent. If the player has too few, offers to buy some.
void askForGems(int price, const std::string& question, const char* button, void (TaskHandler::*order)())
{
    // Without enough gems the question is skipped altogether, so the order can't be sent from
    // here.
    if (!Cashier::hasGems(price))
        return;
    ask(question, button, order);
}

} // namespace

DailyTaskPage::~DailyTaskPage() { client::getTimer()->remove(this); }

void DailyTaskPage::onEnter()
{
    TaskPage::onEnter();
    // The timer is given a bare pointer to this page, so onExit and the destructor both take it
    // out again. A tick after the page's end would otherwise reach a dead object.
    client::getTimer()->add({ this, timerId, nullptr, aSecond });
}

void DailyTaskPage::onExit()
{
    client::getTimer()->remove(this);
    TaskPage::onExit();
}

void DailyTaskPage::onTimer(client::TimerEvent&)
{
    // exchange stores the present state and returns that of the last tick, so the whole page is
    // rebuilt only when the two differ. On all other ticks just the countdown text changes.
    if (std::exchange(m_wasFlushDue, isFlushDue()) != isFlushDue())
        flush();
    showCountdown();
}

MenuItem::Handler DailyTaskPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "dailyTaskCancel", { this, &DailyTaskPage::dailyTaskCancel } }, { "dailyTaskFlush", { this, &DailyTaskPage::dailyTaskFlush } },
            { "dailyTaskReset", { this, &DailyTaskPage::dailyTaskReset } } });
}

int DailyTaskPage::getResetsLeft()
{
    const Player& player = *Global::player;
    // The allowance comes from a table indexed by the player's user state. With 3 allowed and 1
    // used, 2 are left; with 5 used the result is 0, not negative.
    return std::max(Global::valueAtIndex(Player::VIP4TASK_REST_QUEUE, player.getUser_state()) - player.getResetTaskCount(), 0);
}

Rect DailyTaskPage::listArea() const
{
    // Until the first flush there is no bar, and the list may take the whole page. Afterwards it
    // starts at the bar's upper edge.
    float bar = m_bar ? m_bar->getContentSize().height : 0;
    return { { 0, bar }, { getContentSize().width, getContentSize().height - bar } };
}

void DailyTaskPage::flush()
{
    // The bar must exist before the base class flushes, because listArea takes its height off the
    // list, and before showCountdown, which writes into it.
    if (!m_bar) {
        m_bar = LayoutReader::read("dailyTaskBar.ccbi", this).root;
        addChild(m_bar);
    }
    CombinationTask* set = TaskHandler::getDailySet();
    bool canTakeMore = countToday() < DailyOrders::most;
    int resets = getResetsLeft();
    // A button and its caption are separate nodes, so both have to be shown or hidden together.
    // The button is looked up under Buttons, the caption directly under the bar.
    auto show = [this](Part button, Part caption, const char* text, bool isShown) {
        m_bar->getChildByPath({ Buttons, button })->setVisible(isShown);
        auto* label = m_bar->getChildByTag<Label>(caption);
        label->setVisible(isShown);
        label->setString(Global::translate(text));
    };
    show(Cancel, CancelCaption, "dailyTaskCancel", set && set->getCurrentTask());
    // canTakeMore decides between the next two buttons, so they are never visible together: below
    // the daily limit the player can get other orders, at the limit he can only reset, provided
    // that resets are left.
    show(Flush, FlushCaption, isFlushDue() ? "dailyTaskFreeFlush" : "dailyTaskFlushNow", set && canTakeMore);
    show(Reset, ResetCaption, "dailyTaskReset", set && !canTakeMore && resets > 0);
    auto* left = m_bar->getChildByTag<Label>(ResetsLeft);
    left->setString(Global::translate("dailyTaskResetCount", resets));
    left->setVisible(set && !canTakeMore);
    m_bar->getChildByTag(Countdown)->setVisible(set && canTakeMore && !isFlushDue());
    showCountdown();
    TaskPage::flush();
}

void DailyTaskPage::showCountdown()
{
    // A flush time that has passed counts as 0, so the text never shows a negative time.
    int seconds = std::max(TaskSceneRules::instance().m_iNextFlushTime - client::currentTimeSeconds(), 0);
    setLabel(*m_bar, Countdown, Global::translate("FREE_FLUSH") + " " + str_kit::getTimeString(seconds));
}

bool DailyTaskPage::hasReward() const
{
    CombinationTask* set = TaskHandler::getDailySet();
    return set && set->isFinish();
}

ListItems DailyTaskPage::createScrollArray() const
{
    CombinationTask* set = TaskHandler::getDailySet();
    if (!set)
        return {};
    ListItems all(set->getTasks());
    // The heading with today's count goes in front of the orders. Without a set the list stays
    // empty and has no heading either.
    all.insert(all.begin(), heading(Global::translate("dailyTask", countToday())));
    return all;
}

// While no order is taken, each one can be accepted. Once one is taken, the others get the default
// state, and the taken one shows either its finished text or its progress with the caption for
// completing it with gems. A set is finished or not as a whole, which is why isFinish is asked of
// the set and not of the task.
TaskPage::State DailyTaskPage::stateOf(const Task& task) const
{
    CombinationTask* set = TaskHandler::getDailySet();
    if (!set || !set->getCurrentTask())
        return { set ? Accept : NoButton, {} };
    if (set->getCurrentTask() != task.getSid())
        return {};
    if (set->isFinish())
        return { Complete, Global::translate("hadCompleted") };
    return { Complete, task.getSchedule(), "gemCompleted" };
}

void DailyTaskPage::press(Button button, Task& task)
{
    if (button == Accept)
        return accept(task);
    // Any button but Accept stands on the taken order. If it is finished, the reward is claimed
    // under the sid of the daily set, not that of the single task; if not, finishing costs gems.
    if (hasReward())
        return make<TaskHandler>()->complete(TaskSid::dailySet);
    gemCompleted();
}

void DailyTaskPage::accept(const Task& task)
{
    // At the daily limit the press leads to the reset question instead, and the order itself is
    // not accepted by it. The player has to press again after the reset.
    if (countToday() < DailyOrders::most)
        return make<TaskHandler>()->accept(task.getSid());
    if (getResetsLeft() > 0)
        return dailyTaskReset();
    showDialog("task_no_reset_left");
}

void DailyTaskPage::gemCompleted()
{
    CombinationTask* set = TaskHandler::getDailySet();
    // The set names its current task only by sid, so the task is searched for to learn its stars.
    // If the sid is not among the tasks, nothing happens.
    auto taken = std::ranges::find(set->getTasks(), set->getCurrentTask(), [](const Ref<Task>& task) { return task->getSid(); });
    if (taken == set->getTasks().end())
        return;
    // The price grows with the stars: an order of 3 stars costs three times starOfOrder.
    int price = Prices::starOfOrder * (*taken)->getStar();
    askForGems(price, Global::translate("gemNoCompleted", price), "gemCompleted", &TaskHandler::completeForGems);
}

void DailyTaskPage::dailyTaskCancel()
{
    // Only a finished order is worth a question here; an unfinished one is cancelled at once.
    if (hasReward())
        return ask(Global::translate("dailyTaskDropsReward"), "dailyTaskCancel", &TaskHandler::cancel);
    make<TaskHandler>()->cancel();
}

// New orders replace all old ones, also the order that the player is carrying out.
void DailyTaskPage::dailyTaskFlush()
{
    CombinationTask* set = TaskHandler::getDailySet();
    bool dropsOne = set && set->getCurrentTask();
    // Before the free time, the question about gems also covers the loss of a taken order, by a
    // different text, so the player is asked once and not twice. When the flush is free, he is
    // asked only if an order would be lost.
    if (!isFlushDue())
        return askForGems(Prices::otherOrders,
            Global::translate(dropsOne ? "dailyTaskFlushDropsForGems" : "dailyTaskFlushRemind", Prices::otherOrders), "dailyTaskFlush",
            &TaskHandler::flush);
    if (dropsOne)
        return ask(Global::translate("dailyTaskFlushDrops"), "dailyTaskFlush", &TaskHandler::flush);
    make<TaskHandler>()->flush();
}

void DailyTaskPage::dailyTaskReset()
{
    askForGems(Prices::moreOrders, Global::translate("dailyTaskResetRemind", Prices::moreOrders), "dailyTaskReset", &TaskHandler::reset);
}
