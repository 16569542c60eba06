#pragma once

#include "engine/scene/Node.h"

// Adds movement to the picture behind the login: glints on the water, glowing lamps, smoke from the funnel, and gulls.
class DawnLight : public engine::Node {
public:
    // The height is that of the screen: the picture is placed at its top.
    static engine::Ref<DawnLight> create(float height);

private:
    engine::Node* add(const char* frame, engine::Point fromTop);
    void addGlints();
    void addLamps();
    void addSmoke();
    void addGulls();

    float m_height = 0;
};
