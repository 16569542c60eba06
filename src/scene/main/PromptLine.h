#pragma once

#include "engine/scene/Node.h"

// How a prompt line comes and goes.
struct PromptMotion {
    bool rises = false; // from below; then the one before leaves first
    float time = 0.3f;
    float stay = 1;
};

// A line that drops into the picture, stays for a second and leaves. A new one takes the place of the one before.
class PromptLine {
public:
    void show(engine::Node& parent, const std::string& text, engine::Point place, PromptMotion motion = {});

private:
    engine::Weak<engine::Node> m_window;
};
