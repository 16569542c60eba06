#pragma once

#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <vector>

namespace client {
class IoBuffer;
}

// The player's rank in the arena, and the players whom he can challenge. The number of his fights, his waiting time and his
// formation are members of Player.
class Arena : public PlayerPart {
public:
    static constexpr int eventChanged = 1317; // fired when the player's rank, opponents, waiting time or reward have changed
    static constexpr int eventFormation = 9003; // fired when the player has saved his fleets for the arena

    static Arena& instance() { return ofPlayer<Arena>(); }

    void bytesReadInfo(client::IoBuffer& buffer);
    static engine::Ref<RankInfoItem> bytesReadItem(client::IoBuffer& buffer, bool withPower);

    bool isKnown() const { return m_isKnown; } // whether the server has told the player's rank since the login
    int getRank() const { return m_rank; } // 0 if the player has no rank
    const std::vector<engine::Ref<RankInfoItem>>& getOpponents() const { return m_opponents; }

private:
    bool m_isKnown = false;
    int m_rank = 0;
    std::vector<engine::Ref<RankInfoItem>> m_opponents;
};
