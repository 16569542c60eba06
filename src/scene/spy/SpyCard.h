#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// A spy's card in the list: what he is doing, and a button for the order that suits him now.
class SpyCard {
public:
    static engine::Ref<engine::Node> create(const spyInfo& spy);
    static void flush(engine::Node& card, const spyInfo& spy);
    static bool isMarked(const engine::Node& card);
};
