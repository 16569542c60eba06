#pragma once

#include "engine/scene/Node.h"

// How the main screen opens another one. A screen that isn't built yet has a name only.
struct ScreenOpening {
    enum Way { AtOnce, SlideUp, ZoomIn };
    enum Place { OnMain, OnScene };

    const char* name;
    // It gets what has asked for the screen. Null where there is nothing to open.
    engine::Ref<engine::Node> (*make)(engine::Object* source) = nullptr;
    Way way = SlideUp;
    Place place = OnMain;
    int zOrder = 100;
    int tag = engine::Node::noTag;
};
