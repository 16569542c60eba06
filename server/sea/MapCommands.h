#pragma once

#include "client/IoBuffer.h"
#include "server/Records.h"

#include <vector>

namespace practice {

// Makes the changes to a list of bookmarks that the request tells. If the request breaks off, changes nothing and
// returns false. `told` gets the same changes, for other players who share the list.
bool changeBookmarks(std::vector<BookmarkState>& bookmarks, client::IoBuffer& request, client::IoBuffer& told);

} // namespace practice
