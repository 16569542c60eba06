/*
 * Shows the main quest in a box of its own at the top and the other lasting tasks in a list below,
 * grouped under headings. flush makes, fills or removes the box before the base class flushes,
 * because listArea depends on whether the box is there. A press either claims a finished task or
 * jumps to the screen where it can be worked on.
 */
#include "scene/task/MainTaskPage.h"

#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/task/TaskHandler.h"
#include "sample/role/Player.h"
#include "sample/task/Task.h"
#include "scene/EmptySign.h"
#include "scene/task/TaskManager.h"
#include "scene/task/TaskScene.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int questTitle = 5; // in mainQuestMob.ccbi
constexpr int mainQuest = 6;
constexpr int linkToBinding = 1;
// The order here is the order of the groups in the list. hasReward uses the same table, so a type
// added here also counts for rewards.
constexpr struct {
    int type;
    const char* heading;
} groups[] = { { 1, "mainTask" }, { 2, "buildTask" }, { 3, "militaryTask" } };

} // namespace

void MainTaskPage::flush()
{
    std::vector<Ref<Task>> quests = Global::player->getTaskByType(mainQuest);
    // exchange empties m_quest and removes the old node in one step, so listArea no longer
    // reserves room for it.
    if (m_quest && quests.empty())
        std::exchange(m_quest, nullptr)->removeFromParent();
    if (!quests.empty()) {
        if (!m_quest)
            createMainQuestNode();
        flushTaskNodeItem(quests.front(), *m_quest);
    }
    TaskPage::flush();
    if (!m_emptySign)
        m_emptySign = addEmptySign(*this, "task_none_left", { getContentSize().width / 2, getContentSize().height * 0.6f });
    // The sign needs both parts to be empty: a main quest alone is enough to hide it, even with no
    // tasks in the list.
    m_emptySign->setVisible(!m_quest && createScrollArray().empty());
}

void MainTaskPage::createMainQuestNode()
{
    m_quest = LayoutReader::read("mainQuestMob.ccbi").root;
    m_quest->setPosition(0, getContentSize().height - m_quest->getContentSize().height);
    setLabel(*m_quest, questTitle, Global::translate("main_quest_title"));
    // The task is read from the node when it is pressed, not captured here, because the same node
    // is filled with another quest when the first one changes.
    BuildScrollView::createMenuItem(m_quest.get())->setHandler([this](Object*) { showTaskInfo(*m_quest->getUserObject<Task>()); });
    addChild(m_quest);
}

Rect MainTaskPage::listArea() const
{
    Size size = getContentSize();
    // The 6 is the gap below the box: on a page 600 high with a box of 100, the list is 494 high.
    if (m_quest)
        size.height -= m_quest->getContentSize().height + 6;
    return { {}, size };
}

bool MainTaskPage::hasReward() const
{
    auto isOurs
        = [](int type) { return type == mainQuest || std::ranges::count(groups, type, [](const auto& group) { return group.type; }) > 0; };
    return std::ranges::any_of(
        Global::player->getTask(), [&](const Ref<Task>& task) { return isOurs(task->getType()) && task->isFinish(); });
}

ListItems MainTaskPage::createScrollArray() const
{
    ListItems all;
    for (auto [type, title] : groups) {
        ListItems tasks(Global::player->getTaskByType(type));
        // The task of linking the account is only listed when its reward can be claimed. Other screens offer the link
        // itself.
        auto binding = std::ranges::find_if(
            tasks, [](const Ref<Object>& task) { return as<Task>(task)->getLinkType() == linkToBinding && !as<Task>(task)->isFinish(); });
        // Only the first group can lose the task, and only while it is unfinished. The erase comes
        // before the check for an empty group, so that no heading is left standing without tasks.
        if (type == groups[0].type && binding != tasks.end())
            tasks.erase(binding);
        if (tasks.empty())
            continue;
        all.push_back(heading(Global::translate(title)));
        all.insert(all.end(), tasks.begin(), tasks.end());
    }
    return all;
}

TaskPage::State MainTaskPage::stateOf(const Task& task) const
{
    if (task.isFinish())
        return { Complete, Global::translate("hadCompleted") };
    // An unfinished task gets a button only if it has a link to follow. Its progress is shown
    // either way.
    return { task.getIsLink() ? Jump : NoButton, task.getSchedule() };
}

void MainTaskPage::press(Button button, Task& task)
{
    if (button == Complete)
        return make<TaskHandler>()->complete(task.getSid());
    openLink(task);
}

void MainTaskPage::openLink(const Task& task)
{
    TaskManager::jumpScene(task.getSid());
    // The jump comes first, then the task screen is closed. If the parent is something other than
    // a TaskScene, it stays open.
    if (auto* screen = as<TaskScene>(getParent()))
        screen->close();
}
