#pragma once

#include "game/social/RankInfoItem.h"

namespace client {
class IoBuffer;
}

// Reads a place in an activity's ranking: a player's name, his count, and when he last added to it.
engine::Ref<RankInfoItem> readTimedRank(client::IoBuffer& buffer);
