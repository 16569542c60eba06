#pragma once

#include "engine/scene/Layer.h"

#include <functional>
#include <string>
#include <vector>

// A page of the gallery, the place to look at a widget. Pages of one kind share a file:
//
//   static Page sprites("Sprites", [](engine::Layer& stage) { stage.addChild(...); });
//
// The stage is a fresh layer of the design's size; 60 points at the top belong to the gallery. Files are
// found in the game's assets and beside the pages: a page that needs some has a folder there.
struct Page {
    Page(std::string name, std::function<void(engine::Layer&)> fill);

    static const std::vector<const Page*>& all(); // by name

    std::string name;
    std::function<void(engine::Layer&)> fill;
};
