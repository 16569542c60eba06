#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// A spy's card in the list: what he is doing, and a button for the order that suits him now.
class SpyCard {
public:
    // `screen` is the asker of the card's questions, so their answers count only while it is open.
    static engine::Ref<engine::Node> create(const spyInfo& spy, engine::Node& screen);
    static void flush(engine::Node& card, const spyInfo& spy, engine::Node& screen);
    static bool isMarked(const engine::Node& card);
};
