/*
 * Keeps one entry per node address and, on each update, steps the entries that aren't paused.
 * Entries live in a list that a map points into, which works because list iterators stay valid
 * while other entries come and go. Removing an action only empties its slot, so actions may add or
 * remove others while a step runs. The slots are cleared after that loop, and entries are erased
 * in update alone.
 */
#include "engine/action/ActionManager.h"

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace engine {

// Defined here, where Action and Node are complete types, since the header only declares them.
ActionManager::ActionManager() = default;
ActionManager::~ActionManager() = default;

ActionManager::Running* ActionManager::runningOf(const Node* target) const
{
    auto found = m_byTarget.find(target);
    return found == m_byTarget.end() ? nullptr : &*found->second;
}

void ActionManager::add(const Ref<Action>& action, Node* target, bool paused)
{
    Running* running = runningOf(target);
    if (!running) {
        auto place = m_running.insert(m_running.end(), Running { target, Weak<Node>(target), {}, paused });
        m_byTarget.emplace(target, place);
        running = &*place;
    } else if (!running->target) { // the entry belongs to a deleted node that had the same address
        *running = { target, Weak<Node>(target), {}, paused };
    }
    if (std::find(running->actions.begin(), running->actions.end(), action) != running->actions.end())
        return;
    running->actions.push_back(action);
    action->startWithTarget(target);
}

void ActionManager::remove(const Node* target, const Action* action)
{
    Running* running = runningOf(target);
    if (!running || !action)
        return;
    for (Ref<Action>& slot : running->actions) {
        if (slot != action)
            continue;
        // The slot is emptied before stop is called, so code that stop runs finds the action
        // already gone.
        Ref<Action> ended = std::exchange(slot, nullptr);
        ended->stop();
        return;
    }
}

void ActionManager::removeAll(const Node* target)
{
    Running* running = runningOf(target);
    if (!running)
        return;
    // Goes by index, since stop may lead to an add that moves the vector's storage. If the node is
    // gone, its actions are dropped without a stop.
    for (std::size_t i = 0; i < running->actions.size(); ++i)
        if (Ref<Action> ended = std::exchange(running->actions[i], nullptr); ended && running->target)
            ended->stop();
}

Action* ActionManager::find(const Node* target, int tag) const
{
    Running* running = runningOf(target);
    if (!running)
        return nullptr;
    for (const Ref<Action>& action : running->actions)
        if (action && action->getTag() == tag)
            return action.get();
    return nullptr;
}

std::size_t ActionManager::count(const Node* target) const
{
    Running* running = runningOf(target);
    return running ? running->actions.size() - std::count(running->actions.begin(), running->actions.end(), nullptr) : 0;
}

void ActionManager::setPaused(const Node* target, bool paused)
{
    if (Running* running = runningOf(target))
        running->paused = paused;
}

void ActionManager::step(Running& running, float seconds)
{
    // Holds the node, since an action such as removeSelf may drop its last other owner.
    Ref<Node> held = running.target.lock();
    // Actions that are added during this loop begin with the next frame.
    std::size_t count = running.actions.size();
    for (std::size_t i = 0; i < count && !running.paused; ++i) {
        Ref<Action> action = running.actions[i];
        if (!action)
            continue;
        action->step(seconds);
        // If the step removed the action, it has been stopped already and must not be stopped
        // again.
        if (running.actions[i] != action || !action->isDone())
            continue;
        running.actions[i] = nullptr;
        action->stop();
    }
    std::erase(running.actions, nullptr);
}

void ActionManager::update(float seconds)
{
    for (auto running = m_running.begin(); running != m_running.end();) {
        if (running->target && !running->paused)
            step(*running, seconds);
        bool over
            = !running->target || std::all_of(running->actions.begin(), running->actions.end(), [](const Ref<Action>& a) { return !a; });
        if (!over) {
            ++running;
            continue;
        }
        // Erases by key, since target is empty once the node is gone.
        m_byTarget.erase(running->key);
        running = m_running.erase(running);
    }
}

} // namespace engine
