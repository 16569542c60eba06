#pragma once

#include "engine/base/Object.h"

#include <list>
#include <unordered_map>
#include <vector>

namespace engine {

class Action;
class Node;

// Runs the actions of all nodes, frame by frame.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();

    // Starts the action on the node. If the action already runs on this node, it goes on unchanged.
    void add(const Ref<Action>& action, Node* target, bool paused);
    void remove(const Node* target, const Action* action);
    void removeAll(const Node* target);
    Action* find(const Node* target, int tag) const;
    std::size_t count(const Node* target) const;
    void pause(const Node* target) { setPaused(target, true); }
    void resume(const Node* target) { setPaused(target, false); }

    void update(float seconds);

private:
    struct Running {
        const Node* key = nullptr;
        Weak<Node> target;
        std::vector<Ref<Action>> actions; // an action that has ended is null until all have made their step
        bool paused = false;
    };

    void setPaused(const Node* target, bool paused);
    Running* runningOf(const Node* target) const;
    void step(Running& running, float seconds);

    std::list<Running> m_running;
    std::unordered_map<const Node*, std::list<Running>::iterator> m_byTarget;
};

} // namespace engine
