#pragma once

#include "engine/scene/Node.h"

#include <string>

// A row with a product that the player can order. In a BuildScrollView, a tap on the row opens its OrderPanel.
struct ProductRow {
    enum Part { Offer = 4, Order, Icon, TapMenu = 9, TipMenu }; // nodes of produceInfo.ccbi
    enum OfferPart { NameLabel = 1, CountLabel, LockLabel, OpenMark, ClosedMark, Clock, TimeLabel, UsualTime, Strike };

    std::string icon;
    std::string name;
    std::string count; // text that tells how many pieces the player has
    std::string lock {}; // text that tells why the product can't be ordered yet; empty if it can
    std::string time {}; // text that tells how long one piece takes; empty for none
    std::string usualTime {}; // text that is struck out behind the time; empty if one piece takes as long as usual
    bool isHurried = false; // whether something shortens the usual time
    const char* tip = "prop_tip.ccbi"; // layout document of the panel that explains the product
    engine::Ref<engine::Object> tipParameter;

    engine::Ref<engine::Node> make() const;
    // Brings a row that `make` has made up to date.
    void fill(engine::Node& row) const;
    static void setIcon(engine::Node& row, const std::string& frame);
};
