#pragma once

#include "game/social/RankInfoItem.h"

namespace client {
class IoBuffer;
}

// Reads a place in an activity's ranking: who has done what counts, how often, and when he last did it.
engine::Ref<RankInfoItem> readTimedRank(client::IoBuffer& buffer);
