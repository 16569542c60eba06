#pragma once

#include "engine/scene/Node.h"

// A line that drops into the picture, stays for a second and leaves. A new one takes the place of the one before.
class PromptLine {
public:
    // The place is one of the low design.
    void show(engine::Node& parent, const std::string& text, engine::Point place);

private:
    engine::Weak<engine::Node> m_window;
};
