#pragma once

#include "engine/base/Object.h"

#include <cstdint>
#include <string>

// A place in a ranking of players or alliances.
class RankInfoItem : public engine::Object {
public:
    static engine::Ref<RankInfoItem> create(
        int rank, const std::string& name, int intValue, std::int64_t longValue, const std::string& extraText = {})
    {
        auto item = engine::make<RankInfoItem>();
        item->rank = rank;
        item->name = name;
        item->intValue = intValue;
        item->longValue = longValue;
        item->extraText = extraText;
        return item;
    }

    int rank = 0; // 0 where the player has no place
    std::string name;
    int intValue = 0; // the level, stars or id of the player or alliance
    std::int64_t longValue = 0; // the number by which the ranking is sorted
    bool isSelf = false; // the row above the list, for the player himself
    bool hasCard = true; // alliances have no card that the player could open, nor have captains of other servers
    std::string extraText; // stands in place of the level
    const char* noRank = "serverWarPer_not_get_rank"; // key of the text that stands in place of rank 0
};
