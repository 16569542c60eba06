/*
 * Shows a scrolling list of tasks and headings, and leaves to its subclasses which items it has,
 * where it lies, what state a task is in and what a button does. An item that is a Task becomes a
 * task cell; a String becomes a heading. The list asks this page for new cells and has it refill
 * those that hasNode recognises, and both paths end in flashNode. A tap on a cell opens the task's
 * panel, while its button calls press.
 */
#include "scene/task/TaskPage.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "scene/task/TaskInfo.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int buttonMenu = 9;
constexpr int nameTag = 200;
constexpr int iconTag = 201;
constexpr int progressTag = 202;
constexpr int firstStar = 208;
constexpr int mostStars = 5;
constexpr int captionTag = 1;
constexpr int headingText = 100; // tag in taskTypeTitle.ccbi
constexpr float captionMargin = 8;
constexpr float iconSize = 75;
constexpr int listGap = 8;

// The caption is a default, used when the task's state brings none of its own.
constexpr struct {
    int button;
    const char* caption;
} buttons[] = { { TaskPage::Complete, "daily_scene_get" }, { TaskPage::Accept, "accept" }, { TaskPage::Jump, "task_go" } };

} // namespace

bool TaskPage::init(Size size)
{
    if (!Node::init())
        return false;
    // The size comes before flush, so that listArea can go by it.
    setContentSize(size);
    flush();
    return true;
}

Ref<Object> TaskPage::heading(const std::string& text) { return make<String>(text); }

void TaskPage::flush()
{
    MenuItem::Handler handler { this, &TaskPage::tapped };
    Rect area = listArea();
    // While the area is unchanged the list object stays and just gets new items. A changed area
    // needs a new list, and only that path goes on to scroll to the first reward.
    if (m_list && area == m_listArea)
        return m_list->reset(createScrollArray(), this, handler);
    if (m_list)
        m_list->removeFromParent();
    m_listArea = area;
    m_list = BuildScrollView::create(area.size, createScrollArray(), this, listGap, handler, 4);
    m_list->setPosition(area.origin);
    addChild(m_list);
    if (hasReward())
        scrollToFirst(*m_list, [](Node& cell) {
            const Node* claim = cell.getChildByPath({ buttonMenu, Complete });
            // Headings have no button menu, so the pointer may be null.
            return claim && claim->isVisible();
        });
}

Ref<Node> TaskPage::createInfoNode(Object* item)
{
    bool isTask = as<Task>(item) != nullptr;
    Ref<Node> cell = LayoutReader::read(isTask ? "newTaskNode.ccbi" : "taskTypeTitle.ccbi").root;
    if (isTask)
        BuildScrollView::createMenuItem(cell.get());
    flashNode(item, cell.get());
    return cell;
}

int TaskPage::hasNode(Object* item, const Cells& cells)
{
    auto* task = as<Task>(item);
    // Tasks match by their sid and not by object, so a task that arrives as a new object keeps its
    // cell. Headings match by their text, and a heading does not match a task.
    auto found = std::ranges::find_if(cells, [&](const auto& entry) {
        auto* shown = as<Task>(entry.second);
        return task && shown ? shown->getSid() == task->getSid() : !task && !shown && textOf(entry.second.get()) == textOf(item);
    });
    return found == cells.end() ? newCell : found->first;
}

void TaskPage::flashNode(Object* item, Node* cell)
{
    if (auto* task = as<Task>(item))
        flushTaskNodeItem(Ref<Task>(task), *cell);
    else
        setLabel(*cell, headingText, textOf(item));
}

void TaskPage::flushTaskNodeItem(const Ref<Task>& task, Node& cell)
{
    State state = stateOf(*task);
    // Ties the cell to its task; tapped reads it back from here.
    cell.setUserObject(task);
    auto* icon = cell.getChildByTag<Sprite>(iconTag);
    icon->setSpriteFrame(task->getStyle());
    // Fits the longer side to 75, so an icon of 150 by 100 is scaled by 0.5. The 1 guards against
    // an empty frame.
    icon->setScale(iconSize / std::max({ icon->getContentSize().width, icon->getContentSize().height, 1.f }));
    setLabel(cell, nameTag, Global::translate(task->getName()));
    auto* progress = cell.getChildByTag<Label>(progressTag);
    progress->setString(state.progress);
    if (task->getStar() > 0) // the progress stands to the right of the stars
        progress->setPositionX(cell.getChildByTag(firstStar)->getPositionX() + 24 * static_cast<float>(task->getStar()));
    // With 2 stars, tags 208 and 209 show and the other three are hidden. A layout may have fewer
    // sprites.
    for (int star = 0; star < mostStars; ++star)
        if (Node* sprite = cell.getChildByTag(firstStar + star))
            sprite->setVisible(star < task->getStar());
    for (auto [tag, caption] : buttons) {
        auto* item = cell.getChildByPath<MenuItem>({ buttonMenu, tag });
        item->setVisible(tag == state.button);
        // The handler stores a bare pointer, so a reference is taken for the call: press may
        // refresh the list and let go of the task while still using it.
        item->setHandler([this, button = static_cast<Button>(tag), task = task.get()](Object*) {
            Ref<Task> held(task);
            press(button, *held);
        });
        std::string text = Global::translate(state.caption ? state.caption : caption);
        auto* label = item->getChildByTag<Label>(captionTag);
        // A cell that is filled again already has its label, so one is made just the first time.
        if (!label) {
            auto made = Label::create({}, "Helvetica-Bold", 20);
            made->setPosition(item->getContentSize().width / 2, item->getContentSize().height / 2 + 2);
            item->addChild(made, 1, captionTag);
            label = made.get();
        }
        label->setString(text);
        fit(*label, item->getContentSize().width - 2 * captionMargin);
    }
}

void TaskPage::tapped(Object* item)
{
    // The tapped item lies in a menu, and the menu in the cell, hence two steps up.
    Node* cell = as<Node>(item)->getParent()->getParent();
    if (auto* task = cell->getUserObject<Task>())
        showTaskInfo(*task);
}

void TaskPage::showTaskInfo(Task& task) const
{
    // The field isReached is left at false, so the progress keeps its usual colour here.
    TaskInfo { task.getStyle(), Global::translate(task.getName()), stateOf(task).progress, Global::translate(task.getDescription()),
        TaskAward::listOf(task.getAward()) }
        .show();
}
