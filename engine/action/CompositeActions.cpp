/*
 * Builds actions out of other actions: one after another, side by side, repeated, or at a changing
 * speed. Except in RepeatForever, the outer action keeps the time and calls update on its children
 * with a share it works out, so step isn't called on them and their own elapsed time stays at 0. A
 * child's code may stop the outer action in the middle of its update. That is why many updates
 * hold a reference to themselves and check their state again after calling a child.
 */
#include "engine/action/Actions.h"
#include "engine/action/Curves.h"

namespace engine {

namespace {

// An instant action is also an IntervalAction and has a tiny duration above 0, so it is sorted out
// here to count as exactly 0.
float durationOf(const ActionRef& action)
{
    auto* interval = as<IntervalAction>(action);
    return interval && !as<InstantAction>(action) ? interval->getDuration() : 0;
}

// Children keep the state of their run, such as start values, so two composites can't share them.
std::vector<ActionRef> copiesOf(const std::vector<ActionRef>& actions)
{
    std::vector<ActionRef> copies;
    for (const ActionRef& action : actions)
        copies.push_back(copyOf(action));
    return copies;
}

std::vector<ActionRef> reversedCopies(const std::vector<ActionRef>& actions)
{
    std::vector<ActionRef> reversed;
    for (const ActionRef& action : actions)
        reversed.push_back(action->reverse());
    return reversed;
}

// Runs its children in order. m_ends holds the time at which each child ends, counted from the
// sequence's start: durations of 0.3, 1 and 0 give 0.3, 1.3 and 1.3.
class Sequence : public Copying<Sequence, IntervalAction> {
public:
    explicit Sequence(std::vector<ActionRef> actions)
        : m_actions(std::move(actions))
    {
        float end = 0;
        for (const ActionRef& action : m_actions)
            m_ends.push_back(end += durationOf(action));
        // With only instant children, or none, the sum is 0. The small duration set by the base
        // then stays, since step divides by it.
        setDuration(std::max(end, getDuration()));
    }
    // Builds a fresh sequence from copied children, so the copy starts at the beginning however
    // far the other has run.
    Sequence(const Sequence& other)
        : Sequence(copiesOf(other.m_actions))
    {
        setTag(other.getTag());
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_current = 0;
        m_started = false;
    }
    // At most one child runs at a time, so only that one needs a stop. Finished children were
    // stopped in update.
    void stop() override
    {
        if (m_started && m_current < m_actions.size())
            m_actions[m_current]->stop();
        m_started = false;
        IntervalAction::stop();
    }
    bool isDone() const override { return IntervalAction::isDone() && m_current >= m_actions.size(); }
    void update(float t) override
    {
        Ref<Sequence> held(this); // one of the actions may call code that stops or restarts this sequence
        float now = t * getDuration();
        // One long frame can finish several children. With ends at 0.3 and 1.3 and now at 0.8, the
        // first child gets update(1) and is stopped, then the second starts and gets (0.8 - 0.3) /
        // 1 = 0.5.
        while (m_current < m_actions.size()) {
            ActionRef action = m_actions[m_current];
            if (!m_started) {
                m_started = true;
                // A child starts only when its turn comes, so it reads the node's values as the
                // child before left them.
                action->startWithTarget(getTarget());
            }
            // At t = 1 every child left is over, even if rounding puts now just below the last
            // end.
            bool over = t >= 1 || now >= m_ends[m_current];
            float length = durationOf(action);
            float begin = m_ends[m_current] - length;
            action->update(over || length <= 0 ? 1.f : std::clamp((now - begin) / length, 0.f, 1.f));
            // If the child's update stopped or restarted the sequence, m_started is false. The
            // child has then been stopped, and m_current must not be moved on.
            if (!over || !m_started)
                return;
            action->stop();
            m_started = false;
            ++m_current;
        }
    }
    // Both the children and their order are reversed: move then fade becomes fade back, then move
    // back.
    ActionRef reverse() const override
    {
        std::vector<ActionRef> reversed = reversedCopies(m_actions);
        std::reverse(reversed.begin(), reversed.end());
        return make<Sequence>(std::move(reversed));
    }

private:
    std::vector<ActionRef> m_actions;
    std::vector<float> m_ends;
    std::size_t m_current = 0;
    bool m_started = false;
};

// Runs its children side by side and lasts as long as the longest. A child that ends early is
// stopped only when the whole group stops.
class Together : public Copying<Together, IntervalAction> {
public:
    explicit Together(std::vector<ActionRef> actions)
        : m_actions(std::move(actions))
    {
        for (const ActionRef& action : m_actions)
            setDuration(std::max(getDuration(), durationOf(action)));
    }
    Together(const Together& other)
        : Together(copiesOf(other.m_actions))
    {
        setTag(other.getTag());
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_over.assign(m_actions.size(), false);
        for (const ActionRef& action : m_actions)
            action->startWithTarget(target);
    }
    void stop() override
    {
        // A child without a target isn't running. Some stops, such as that of Blink, use the
        // target and need it to be there.
        for (const ActionRef& action : m_actions)
            if (action->getTarget())
                action->stop();
        IntervalAction::stop();
    }
    void update(float t) override
    {
        Ref<Together> held(this);
        for (std::size_t i = 0; i < m_actions.size() && getTarget(); ++i) {
            if (m_over[i])
                continue;
            float length = durationOf(m_actions[i]);
            // Turns the group's share into the child's own. In a group of 2 seconds, t = 0.25 is
            // half a second, so a child of 0.5 seconds is at 1 and one of 2 seconds at 0.25.
            float share = t >= 1 || length <= 0 ? 1.f : std::min(t * getDuration() / length, 1.f);
            // Set before the child's update, which may restart the group and clear the flags. The
            // flag keeps an instant child from running again in later frames.
            m_over[i] = share >= 1;
            m_actions[i]->update(share);
        }
    }
    ActionRef reverse() const override { return make<Together>(reversedCopies(m_actions)); }

private:
    std::vector<ActionRef> m_actions;
    std::vector<bool> m_over;
};

// The base of actions that change how one other action runs, and start and stop it.
class Wrapper : public IntervalAction {
public:
    Wrapper(ActionRef action, float duration)
        : IntervalAction(duration)
        , m_action(std::move(action))
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_action->startWithTarget(target);
    }
    void stop() override
    {
        if (m_action->getTarget())
            m_action->stop();
        IntervalAction::stop();
    }

protected:
    ActionRef m_action;
};

class Repeat : public Copying<Repeat, Wrapper> {
public:
    // The action is copied, not moved, because the next argument reads its duration and the order
    // in which arguments are evaluated isn't fixed.
    Repeat(ActionRef action, unsigned times)
        : Copying(action, durationOf(action) * static_cast<float>(times))
        , m_times(times)
    {
    }
    Repeat(const Repeat& other)
        : Repeat(copyOf(other.m_action), other.m_times)
    {
        setTag(other.getTag());
    }
    void startWithTarget(Node* target) override
    {
        m_done = 0;
        Wrapper::startWithTarget(target);
    }
    // Counts finished rounds instead of time, so 0 times is done at once.
    bool isDone() const override { return m_done >= m_times; }
    void update(float t) override
    {
        Ref<Repeat> held(this);
        float rounds = t * static_cast<float>(m_times);
        // Finishes each round that the time has passed. With 4 times and t = 0.6, rounds is 2.4:
        // two rounds are completed and the third is shown at 0.4.
        while (m_done < m_times && getTarget() && (t >= 1 || rounds >= static_cast<float>(m_done + 1))) {
            m_action->update(1);
            ++m_done;
            if (!getTarget() || m_done >= m_times)
                return;
            // The new start makes the child read the node's values again, so a repeated moveBy
            // goes on from where it is. After the last round this is left out, and stop ends the
            // child.
            m_action->stop();
            m_action->startWithTarget(getTarget());
        }
        if (m_done < m_times && getTarget())
            m_action->update(rounds - static_cast<float>(m_done));
    }
    ActionRef reverse() const override { return make<Repeat>(m_action->reverse(), m_times); }

private:
    unsigned m_times;
    unsigned m_done = 0;
};

// Has no end and so no share of time to pass on. It overrides step and lets the child keep its own
// time.
class RepeatForever : public Copying<RepeatForever, Wrapper> {
public:
    explicit RepeatForever(ActionRef action)
        : Copying(std::move(action), 0.f)
    {
    }
    RepeatForever(const RepeatForever& other)
        : RepeatForever(copyOf(other.m_action))
    {
        setTag(other.getTag());
    }
    bool isDone() const override { return false; }
    void update(float) override { }
    void step(float seconds) override
    {
        Ref<RepeatForever> held(this);
        m_action->step(seconds);
        if (!getTarget() || !m_action->isDone())
            return;
        // Time beyond this round's end counts for the next round, so that the repetition doesn't lag behind.
        auto* interval = as<IntervalAction>(m_action);
        // With a child of 1 second and 2.25 elapsed, over is 0.25: whole rounds that were missed
        // are skipped.
        float over = interval ? std::fmod(interval->getElapsed() - interval->getDuration(), interval->getDuration()) : 0;
        m_action->stop();
        m_action->startWithTarget(getTarget());
        // An interval action ignores the seconds of its first step, so this empty step comes
        // first. Otherwise the time in over would be lost.
        m_action->step(0);
        if (getTarget() && over > 0)
            m_action->step(over);
    }
    ActionRef reverse() const override { return make<RepeatForever>(m_action->reverse()); }
};

// Runs an action at a speed that changes along a curve.
class Ease : public Copying<Ease, Wrapper> {
public:
    using Curve = float (*)(float t, float rate);
    Ease(ActionRef action, Curve curve, Curve reverseCurve, float rate)
        : Copying(action, durationOf(action))
        , m_curve(curve)
        , m_reverseCurve(reverseCurve)
        , m_rate(rate)
    {
    }
    Ease(const Ease& other)
        : Ease(copyOf(other.m_action), other.m_curve, other.m_reverseCurve, other.m_rate)
    {
        setTag(other.getTag());
    }
    void update(float t) override { m_action->update(m_curve(t, m_rate)); }
    // The curves change places, so that reversing twice gives the first curve back.
    ActionRef reverse() const override { return make<Ease>(m_action->reverse(), m_reverseCurve, m_curve, m_rate); }

private:
    Curve m_curve;
    Curve m_reverseCurve;
    float m_rate;
};

// With a rate of 2, half the time shows a quarter of the way here, and about 0.71 of it in out.
float in(float t, float rate) { return std::pow(t, rate); }
float out(float t, float rate) { return std::pow(t, 1 / rate); }
// Makes a curve without a rate fit where one with a rate is expected.
template <curves::Curve curve> float plain(float t, float) { return curve(t); }

// Sequence and Together use their children without a null check, so nulls must be gone before they
// are built.
std::vector<ActionRef> withoutNulls(std::vector<ActionRef> actions)
{
    std::erase_if(actions, [](const ActionRef& action) { return !action; });
    return actions;
}

} // namespace

// The given actions themselves become the children. One that is in use elsewhere needs a copyOf
// first.
ActionRef sequence(std::vector<ActionRef> actions) { return make<Sequence>(withoutNulls(std::move(actions))); }
ActionRef together(std::vector<ActionRef> actions) { return make<Together>(withoutNulls(std::move(actions))); }
ActionRef repeat(ActionRef action, unsigned times) { return make<Repeat>(std::move(action), times); }
ActionRef repeatForever(ActionRef action) { return make<RepeatForever>(std::move(action)); }
ActionRef easeIn(ActionRef action, float rate) { return make<Ease>(std::move(action), in, out, rate); }
ActionRef easeOut(ActionRef action, float rate) { return make<Ease>(std::move(action), out, in, rate); }
// The rate of 0 isn't used, since plain drops it.
ActionRef easeSineIn(ActionRef action) { return make<Ease>(std::move(action), plain<curves::sineIn>, plain<curves::sineOut>, 0.f); }
ActionRef easeSineOut(ActionRef action) { return make<Ease>(std::move(action), plain<curves::sineOut>, plain<curves::sineIn>, 0.f); }

} // namespace engine
