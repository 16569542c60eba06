#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

// Changes the brightness of a node and all its visible descendants between two levels in percent, but not their hues. A
// node with the user object SKIP is left out with its descendants; with SKIP_CHILD, only the descendants are left out.
class CCActionLight : public engine::Copying<CCActionLight, engine::IntervalAction> {
public:
    static constexpr const char* SKIP = "skip_light";
    static constexpr const char* SKIP_CHILD = "skip_child_light";

    // Both levels are limited to 0 to 100.
    static engine::Ref<CCActionLight> create(float duration, int startLight, int endLight);
    CCActionLight(float duration, int startLight, int endLight)
        : Copying(duration)
        , m_start(startLight)
        , m_end(endLight)
    {
    }
    void setStartLight(int light) { m_start = light; }
    void setEndLight(int light) { m_end = light; }
    void update(float t) override;
    engine::Ref<engine::Action> reverse() const override { return engine::Ref<engine::Action>(const_cast<CCActionLight*>(this)); }

    static void updateChildren(std::uint8_t light, engine::Node* node);

private:
    int m_start;
    int m_end;
};
