#pragma once

#include "engine/base/Object.h"

#include <cstdint>
#include <string>

// A place in a ranking of players.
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

    int rank = 0; // 0 where he has none
    std::string name;
    int intValue = 0; // his level, or his id
    std::int64_t longValue = 0; // what the ranking is about
    bool isSelf = false; // whoever plays here, above the list
    bool hasCard = true; // captains of other servers and alliances have none here
    std::string extraText; // in place of the level
};
