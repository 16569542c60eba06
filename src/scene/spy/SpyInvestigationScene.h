#pragma once

#include "scene/port/PortLook.h"

// Somebody else's port, as a spy has seen it. Nothing in it opens.
class SpyInvestigationScene : public PortLook<MapView> {
public:
    static engine::Ref<SpyInvestigationScene> create() { return engine::createNode<SpyInvestigationScene>(); }
    bool init() override;
};
