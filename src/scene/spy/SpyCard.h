#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// A spy's card in the list: what he is doing, and a button for the order that suits him now.
class SpyCard {
public:
    // The server's answers to the card's requests count only while `screen` is open.
    static engine::Ref<engine::Node> create(const spyInfo& spy, engine::Node& screen);
    static void flush(engine::Node& card, const spyInfo& spy, engine::Node& screen);
    static bool isMarked(const engine::Node& card);
};
