#pragma once

#include "engine/scene/Node.h"
#include "game/social/RankInfoItem.h"

#include <functional>

namespace engine {
class Label;
}

// A row of a ranking, and the head of its columns. All rankings show these.
struct RankRow {
    // Makes a row with `valuePicture` before the value. A tap calls `tapped`, or else shows the player's card. The
    // player's own row can't be tapped, nor that of somebody without a card.
    static engine::Ref<engine::Node> create(
        const engine::Ref<RankInfoItem>& item, const std::string& valuePicture = {}, std::function<void(const RankInfoItem&)> tapped = {});
    // Makes the head of the columns. All texts are keys: of the third column, of the value, and of the names.
    static engine::Ref<engine::Node> createHead(const char* third, const char* value, const char* name = "RankScene_name");
    static void setRankLabelColor(engine::Label& label, int rank);
    // Shows a medal (sprite 5 of the row) in place of the number (label 1) for ranks 1 to 3.
    static void showMedal(const engine::Node& row, int rank);
};
