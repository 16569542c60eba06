#pragma once

#include "dialogs/ZOrder.h"
#include "engine/scene/Node.h"

// How the main screen opens another screen. A screen with nothing but a name here opens itself (game/core/Openable.h).
struct ScreenOpening {
    enum Way { AtOnce, SlideUp, ZoomIn };
    enum Place { OnMain, OnScene };

    const char* name;
    // Makes the screen for the `source` that has asked for it. Returns null where there is nothing to open.
    engine::Ref<engine::Node> (*make)(engine::Object* source) = nullptr;
    Way way = SlideUp;
    Place place = OnMain;
    int zOrder = ZOrder::pages;
    int tag = engine::Node::noTag;
};
