#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// A spy in the list of them all, with what he is doing and the one thing that he can be told at once.
class SpyCard {
public:
    // Questions are asked for that screen.
    static engine::Ref<engine::Node> create(const spyInfo& spy, engine::Node& screen);
    // The same card for the spy as he is now
    static void flush(engine::Node& card, const spyInfo& spy, engine::Node& screen);
    static bool isMarked(const engine::Node& card);
};
