#pragma once

#include "engine/scene/Node.h"

namespace engine {

// The root node of what the director shows, as large as the design area.
class Scene : public Node {
public:
    static Ref<Scene> create();
    static Ref<Scene> createWith(const Ref<Node>& screen);
    bool init() override;
};

} // namespace engine
