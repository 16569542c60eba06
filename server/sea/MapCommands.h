#pragma once

#include "client/IoBuffer.h"
#include "server/Records.h"

#include <vector>

namespace practice {

// What somebody has changed in a list of notes on the map, as the game tells it: all of it, or nothing. False where it breaks off.
// Whoever else has the list is told the same.
bool changeBookmarks(std::vector<BookmarkState>& bookmarks, client::IoBuffer& request, client::IoBuffer& told);

} // namespace practice
