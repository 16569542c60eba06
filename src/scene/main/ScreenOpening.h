#pragma once

#include "engine/scene/Node.h"

// How the main screen opens another one. What has a name only is a class that opens itself by it (game/core/Openable.h).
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
