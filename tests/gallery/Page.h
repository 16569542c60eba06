#pragma once

#include "engine/scene/Layer.h"

#include <functional>
#include <string>
#include <vector>

// A page of the gallery, which shows widgets to look at and try out. Pages of one kind share a file:
//
//   static Page sprites("Sprites", [](engine::Layer& stage) { stage.addChild(...); });
//
// The stage is a new layer of the design's size, whose uppermost 60 points belong to the gallery. Files are looked for
// in the game's assets and beside the pages; a page that needs its own files has a folder there.
struct Page {
    Page(std::string name, std::function<void(engine::Layer&)> fill);

    static const std::vector<const Page*>& all(); // sorted by name

    std::string name;
    std::function<void(engine::Layer&)> fill;
};
