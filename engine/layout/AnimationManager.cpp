/*
 * Plays the timelines of one name as a single action on the document's root node. start() stops
 * the running action, then runs a sequence of a Play and a call to end(), which tells the
 * delegate. Stopping the sequence drops that call too.
 */
#include "engine/layout/AnimationManager.h"

#include "engine/action/Actions.h"
#include "engine/base/Log.h"

namespace engine {

namespace {

class Play : public IntervalAction {
public:
    explicit Play(std::vector<Ref<Timeline>> timelines)
        : m_timelines(std::move(timelines))
    {
        // The longest timeline sets the duration. With durations of 1 and 3, t = 0.5 shows both at
        // 1.5, so a shorter timeline is also asked for times past its end.
        for (const Ref<Timeline>& timeline : m_timelines)
            setDuration(std::max(getDuration(), timeline->getDuration()));
    }
    void update(float t) override
    {
        for (const Ref<Timeline>& timeline : m_timelines)
            timeline->show(t * getDuration());
    }

private:
    std::vector<Ref<Timeline>> m_timelines;
};

} // namespace

void AnimationManager::start(const std::string& name)
{
    // Comes before the lookup, so an unknown name also ends what was running.
    stop();
    auto [first, last] = m_timelines.equal_range(name);
    Ref<Node> root = m_root.lock();
    if (first == last)
        logWarning("%s has no timeline %s", m_document.c_str(), name.c_str());
    if (first == last || !root)
        return;
    std::vector<Ref<Timeline>> timelines;
    for (; first != last; ++first)
        timelines.push_back(first->second);
    auto play = make<Play>(std::move(timelines));
    play->update(0); // the next frame already shows the timeline's start
    // The captured reference keeps the manager alive for as long as the action may call it.
    auto end = [held = Ref<AnimationManager>(this), name](Node*) { held->end(name); };
    m_running = root->runAction(sequence(play, call(end)));
}

void AnimationManager::stop()
{
    Ref<Action> running = std::exchange(m_running, nullptr).lock();
    if (running && running->getTarget())
        running->getTarget()->stopAction(running.get());
}

void AnimationManager::end(const std::string& name)
{
    // Cleared before the delegate is told, because the delegate may call start(), whose new action
    // must stay in m_running.
    m_running = nullptr;
    if (Ref<AnimationDelegate> delegate = m_delegate.lock())
        delegate->timelineEnded(name);
}

} // namespace engine
