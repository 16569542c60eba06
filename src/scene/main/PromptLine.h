#pragma once

#include "engine/scene/Node.h"

// A line that drops into the picture, stays for a second and leaves. A new line takes the place of the one before.
class PromptLine {
public:
    // `place` is a point of the lower design, from which TransMaker works out the one of the taller design.
    void show(engine::Node& parent, const std::string& text, engine::Point place);

private:
    engine::Weak<engine::Node> m_window;
};
