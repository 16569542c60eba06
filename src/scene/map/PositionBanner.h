#pragma once

#include "engine/scene/Node.h"

#include <string>

// A banner that tells which cell is in the middle while the player drags the world map.
class PositionBanner {
public:
    // Called whenever the view moves. After `expectJump`, the next call shows nothing.
    void show(engine::Node& parent, const std::string& text, engine::Point place);
    void expectJump() { m_isDragged = false; }
    // Removes the banner after a moment, unless `show` is called before.
    void leave();
    void remove();

private:
    engine::Weak<engine::Node> m_banner;
    bool m_isDragged = false;
};
