#pragma once

#include "engine/scene/Scene.h"
#include "scene/CustomLayer.h"

// The login screen.
class RealLoginScene : public CustomLayer {
public:
    static engine::Ref<engine::Scene> scene();
    void initScene();
    static void initEditBox(RealLoginScene* login);
};
