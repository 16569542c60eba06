#pragma once

#include "engine/layout/Timeline.h"

#include <map>

namespace engine {

// Is told when a timeline has run to its end, but not when it was stopped or replaced.
class AnimationDelegate {
public:
    virtual ~AnimationDelegate() = default;
    virtual void timelineEnded(const std::string& name) = 0;
};

// The timelines of a layout document that has been read. Code starts them by name. Only the timelines of one name run
// at a time, and they pause while the document's root node is off stage.
class AnimationManager : public Object {
public:
    explicit AnimationManager(std::string document)
        : m_document(std::move(document))
    {
    }

    void start(const std::string& name);
    void stop();
    void setDelegate(AnimationDelegate* delegate) { m_delegate = delegate; }

    // start() runs all timelines of one name together, since included documents add their own.
    void add(const std::string& name, const Ref<Timeline>& timeline) { m_timelines.emplace(name, timeline); }
    void setRoot(const Ref<Node>& root) { m_root = root; }

private:
    void end(const std::string& name);

    std::string m_document;
    Weak<Node> m_root;
    Weak<AnimationDelegate> m_delegate;
    std::multimap<std::string, Ref<Timeline>> m_timelines;
    Weak<Action> m_running;
};

} // namespace engine
