#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

#include <cstdint>

// Sets the opacity of a node and all its visible descendants. A node whose user object is the text ignoreString is left
// out with its descendants.
class CCFades {
public:
    static constexpr const char* ignoreString = "ignoreFades";

    // Marks a node with ignoreString, unless it has another user object. With "false", removes its user object,
    // whatever it is.
    static void setIgnore(engine::Node* node, bool ignored);
    static void updateChildren(std::uint8_t opacity, engine::Node* node);
    // Sets the opacity even of nodes that are marked with ignoreString.
    static void setOpacity(engine::Node* node, std::uint8_t opacity);
};

// Fades in a node and its visible descendants, but none marked with ignoreString, from the opacity low to max.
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

// Fades out a node and its visible descendants, but none marked with ignoreString, from the opacity max to low.
class CCFadesOut : public engine::Copying<CCFadesOut, CCFadesIn> {
public:
    static engine::Ref<CCFadesOut> create(float duration, float low, float max) { return engine::make<CCFadesOut>(duration, low, max); }
    using Copying::Copying;
    void update(float t) override { CCFadesIn::update(1 - t); }
    engine::Ref<engine::Action> reverse() const override { return engine::make<CCFadesIn>(getDuration(), m_low, m_max); }
};
