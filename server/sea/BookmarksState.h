#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

class PlayerState;

// The places on the world map that a player has noted
struct BookmarksState {
    using Owner = PlayerState;
    std::vector<BookmarkState> all;
};

} // namespace practice
