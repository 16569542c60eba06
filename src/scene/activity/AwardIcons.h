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
    enum SlotPart { Icon = 1, Frame, Badge, Amount }; // nodes of mail_award.ccbi
    static constexpr std::size_t most = 4; // number of rewards that a row can show

    // Shows the rewards in a row. Call it once for each new row, before the row is added to its list.
    static void commonCreateAwardIcon(engine::Node& row, const std::vector<AwardObj>& awards);
};
