#pragma once

#include "sample/island/PreviewIsland.h"

// An island with its owner's prosperity and portrait, as the search on the world map tells it.
class IslandInfo : public PreviewIsland {
public:
    // Null if the data doesn't know the island's template; the buffer then counts as failed.
    static engine::Ref<IslandInfo> bytesReadIslandInfo(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;

    IslandInfo() = default;
    explicit IslandInfo(const PreviewIsland& island)
        : PreviewIsland(island)
    {
    }

    int getPlayerBoom() const { return m_playerBoom; }
    int getPlayerBoomLimit() const { return m_playerBoomLimit; }
    int getPlayerHeadSid() const { return m_playerHeadSid; }
    int getPlayerFrameSid() const { return m_playerFrameSid; }
    float getProsperity() const { return m_playerBoomLimit ? static_cast<float>(m_playerBoom) / static_cast<float>(m_playerBoomLimit) : 0; }

private:
    int m_playerBoom = 0;
    int m_playerBoomLimit = 0;
    int m_playerHeadSid = 0;
    int m_playerFrameSid = 0;
};
