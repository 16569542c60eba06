#pragma once

#include "engine/scene/Node.h"

// Moves what stands still in the picture behind the login: light plays on the water, lamps glow, smoke leaves the funnel, gulls pass.
class DawnLight : public engine::Node {
public:
    // The picture hangs from the top of a screen of this height.
    static engine::Ref<DawnLight> create(float height);

private:
    engine::Node* add(const char* frame, engine::Point fromTop);
    void addGlints();
    void addLamps();
    void addSmoke();
    void addGulls();

    float m_height = 0;
};
