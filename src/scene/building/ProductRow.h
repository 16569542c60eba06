#pragma once

#include "engine/scene/Node.h"

#include <string>

// A row of what can be made. In a BuildScrollView a tap opens its OrderPanel.
struct ProductRow {
    std::string icon;
    std::string name;
    std::string count; // how many the player has, in words
    std::string lock {}; // why it can't be made yet; empty where it can
    std::string time {}; // that one takes; empty for none
    bool isHurried = false; // by the building or a helper
    const char* tip = "prop_tip.ccbi"; // explains it
    engine::Ref<engine::Object> tipParameter;

    engine::Ref<engine::Node> make() const;
    // Brings a row up to date, also an open one.
    void fill(engine::Node& row) const;
    static void setIcon(engine::Node& row, const std::string& frame);
};
