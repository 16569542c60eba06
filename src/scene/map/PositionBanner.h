#pragma once

#include "engine/scene/Node.h"

#include <string>

// Says where the view is while the player drags it.
class PositionBanner {
public:
    // For each step of the view. That of a jump says nothing.
    void show(engine::Node& parent, const std::string& text, engine::Point place);
    void expectJump() { m_isDragged = false; }
    // In a moment, unless the view moves on.
    void leave();
    void remove();

private:
    engine::Weak<engine::Node> m_banner;
    bool m_isDragged = false;
};
