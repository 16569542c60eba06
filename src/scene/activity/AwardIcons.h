#pragma once

#include "sample/AwardObj.h"

#include <vector>

namespace engine {
class Node;
}

// The rewards of a list's row, each with its amount and its tip. The row's layout has room for them:
//   <include tag="6" at="12 10" document="award_icons.ccbi"/>
class AwardIcons {
public:
    static constexpr int tag = 6;
    static constexpr std::size_t most = 4; // what comes after isn't shown

    // Once for each row, before its list takes it.
    static void commonCreateAwardIcon(engine::Node& row, const std::vector<AwardObj>& awards);
};
