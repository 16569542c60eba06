#pragma once

#include "scene/port/PortLook.h"

// Another player's port as a spy has seen it. Its buildings can't be opened.
class SpyInvestigationScene : public PortLook<MapView> {
public:
    static engine::Ref<SpyInvestigationScene> create() { return engine::createNode<SpyInvestigationScene>(); }
    bool init() override;
};
