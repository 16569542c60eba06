#pragma once

#include "engine/base/Object.h"

namespace engine {

class Node;

// An action changes a node over time. Subclasses override step or, if they derive from IntervalAction, update.
class Action : public Object {
public:
    static constexpr int noTag = -1;

    Action() = default;
    // The copy of a running action isn't running itself.
    Action(const Action& other)
        : Object(other)
        , m_tag(other.m_tag)
    {
    }

    virtual void startWithTarget(Node* target) { m_target = target; }
    virtual void stop() { m_target = nullptr; }
    virtual bool isDone() const { return true; }
    virtual void step(float seconds) = 0;
    // Changes the node. t is the share of the action's time that has passed, from 0 to 1.
    virtual void update(float t) = 0;
    // Returns a new action that undoes this one, or null if nothing can undo it.
    virtual Ref<Action> reverse() const;

    Node* getTarget() const { return m_target; }
    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }

private:
    Node* m_target = nullptr; // valid while the action runs, since the action manager holds the node
    int m_tag = noTag;
};

// An action that takes a known time.
class IntervalAction : public Action {
public:
    explicit IntervalAction(float duration = 0);
    IntervalAction(const IntervalAction& other) = default;

    float getDuration() const { return m_duration; }
    float getElapsed() const { return m_elapsed; }
    bool isDone() const override { return m_elapsed >= m_duration; }
    void startWithTarget(Node* target) override;
    void step(float seconds) override;

protected:
    void setDuration(float duration) { m_duration = duration; }

private:
    float m_duration;
    float m_elapsed = 0;
    bool m_firstStep = true;
};

class InstantAction : public IntervalAction {
public:
    InstantAction() = default;
    bool isDone() const override { return true; }
    void step(float) override { update(1); }
};

// Copies an action. The copy has the action's own class, even if T is a base of it.
template <class T> Ref<T> copyOf(const Ref<T>& action) { return Ref<T>(as<T>(action->copy())); }

} // namespace engine
