#pragma once

#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <vector>

namespace client {
class IoBuffer;
}

// Where the player stands among those who fight for each other's places, and whom he may challenge. His fights, his waiting
// time and his formation are the Player's own.
class Arena : public PlayerPart {
public:
    static constexpr int eventChanged = 1317; // rank, opponents, waiting time or award
    static constexpr int eventFormation = 9003; // another one has been saved

    static Arena& instance() { return ofPlayer<Arena>(); }

    void bytesReadInfo(client::IoBuffer& buffer);
    // A player in the ranking
    static engine::Ref<RankInfoItem> bytesReadItem(client::IoBuffer& buffer, bool withPower);

    bool isKnown() const { return m_isKnown; } // the server has told it since the login
    int getRank() const { return m_rank; } // 0 where the player has none
    const std::vector<engine::Ref<RankInfoItem>>& getOpponents() const { return m_opponents; }

private:
    bool m_isKnown = false;
    int m_rank = 0;
    std::vector<engine::Ref<RankInfoItem>> m_opponents;
};
