#pragma once

#include "game/social/RankInfoItem.h"

namespace client {
class IoBuffer;
}

// A place in an activity's ranking, as the server tells it: how often somebody has done what counts, and when he did it last.
engine::Ref<RankInfoItem> readTimedRank(client::IoBuffer& buffer);
