#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

// Changes the colour of a node and all its visible descendants from one colour to another. A node with the user object
// SKIP is left out with its descendants; with SKIP_CHILD, only the descendants are left out.
class CCActionColor : public engine::Copying<CCActionColor, engine::IntervalAction> {
public:
    static constexpr const char* SKIP = "skip_color";
    static constexpr const char* SKIP_CHILD = "skip_child_color";

    static engine::Ref<CCActionColor> create(float duration, engine::Color3 end, engine::Color3 start)
    {
        return engine::make<CCActionColor>(duration, end, start);
    }
    CCActionColor(float duration, engine::Color3 end, engine::Color3 start)
        : Copying(duration)
        , m_start(start)
        , m_end(end)
    {
    }
    void update(float t) override { updateChildren(t, getTarget()); }
    engine::Ref<engine::Action> reverse() const override { return engine::Ref<engine::Action>(const_cast<CCActionColor*>(this)); }

    void updateChildren(float t, engine::Node* node);

private:
    engine::Color3 m_start;
    engine::Color3 m_end;
};
