#pragma once

#include "dialogs/ZOrder.h"
#include "engine/scene/Node.h"

// How the main screen opens another screen. The row of a screen that opens itself (game/core/Openable.h) has only its `name`,
// all others have a `make`.
struct ScreenOpening {
    enum Way { AtOnce, SlideUp, ZoomIn };
    enum Place { OnMain, OnScene };

    const char* name = nullptr;
    // Makes the screen for the `source` that has asked for it. Returns null where there is nothing to open.
    engine::Ref<engine::Node> (*make)(engine::Object* source) = nullptr;
    Way way = SlideUp;
    Place place = OnMain;
    int zOrder = ZOrder::pages;
    int tag = engine::Node::noTag;
};

// The `make` of a screen that is the same for every source.
template <class Screen> engine::Ref<engine::Node> createScreen(engine::Object*) { return Screen::create(); }
