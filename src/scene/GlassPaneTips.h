#pragma once

#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "scene/GlassPane.h"

// A pane that tells when it has been closed.
class GlassPaneTips : public GlassPane {
public:
    static constexpr int eventClosed = 2733;

    static engine::Ref<GlassPaneTips> create() { return engine::createNode<GlassPaneTips>(); }
    void close() override
    {
        GlassPane::close();
        Global::globalListenerList->change(nullptr, eventClosed);
    }
};
