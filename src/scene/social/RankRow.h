#pragma once

#include "engine/scene/Node.h"
#include "game/social/RankInfoItem.h"

#include <functional>

namespace engine {
class Label;
}

// A row of a ranking, and the head of its columns. All rankings of players show these.
struct RankRow {
    // The picture stands before the value. A tap shows the player's card, unless the ranking has something better to do.
    // The row of whoever plays here can't be tapped, nor that of somebody without a card.
    static engine::Ref<engine::Node> create(
        const engine::Ref<RankInfoItem>& item, const std::string& valuePicture = {}, std::function<void(const RankInfoItem&)> tapped = {});
    // With the keys of what the last two columns show, and of whose names stand before them
    static engine::Ref<engine::Node> createHead(const char* third, const char* value, const char* name = "RankScene_name");
    static void setRankLabelColor(engine::Label& label, int rank);
    // The first three have a medal, the sprite 5 of the row, in place of the number, its label 1.
    static void showMedal(const engine::Node& row, int rank);
};
