#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

#include <cstdint>

// Sets the opacity of a node and all its visible descendants. A node whose user object is the text
// ignoreString is left alone with its whole subtree.
class CCFades {
public:
    static constexpr const char* ignoreString = "ignoreFades";

    // Gives the node the mark, unless it has a user object already; or clears its user object.
    static void setIgnore(engine::Node* node, bool ignored);
    static void updateChildren(std::uint8_t opacity, engine::Node* node);
    // Without regard to the mark.
    static void setOpacity(engine::Node* node, std::uint8_t opacity);
};

// Fades a whole tree in, from the low to the maximum opacity.
class CCFadesIn : public engine::Copying<CCFadesIn, engine::IntervalAction> {
public:
    static engine::Ref<CCFadesIn> create(float duration, float low, float max) { return engine::make<CCFadesIn>(duration, low, max); }
    CCFadesIn(float duration, float low, float max)
        : Copying(duration)
        , m_low(low)
        , m_max(max)
    {
    }
    void setLowOpacity(float low) { m_low = low; }
    void setMaxOpacity(float max) { m_max = max; }
    void update(float t) override;
    engine::Ref<engine::Action> reverse() const override;

protected:
    float m_low;
    float m_max;
};

// Fades a whole tree out, from the maximum to the low opacity.
class CCFadesOut : public engine::Copying<CCFadesOut, CCFadesIn> {
public:
    static engine::Ref<CCFadesOut> create(float duration, float low, float max) { return engine::make<CCFadesOut>(duration, low, max); }
    using Copying::Copying;
    void update(float t) override { CCFadesIn::update(1 - t); }
    engine::Ref<engine::Action> reverse() const override { return engine::make<CCFadesIn>(getDuration(), m_low, m_max); }
};
