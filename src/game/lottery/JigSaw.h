#pragma once

#include "sample/role/PlayerPart.h"

#include <array>

// An old chart in nine pieces, as far as the player has them. The server is asked for it when its screen opens.
class JigSaw : public PlayerPart {
public:
    static constexpr int pieces = 9;
    using Counts = std::array<int, pieces>;

    static JigSaw& instance() { return ofPlayer<JigSaw>(); }
    void bytesRead(client::IoBuffer& reply) override;
    void readFreeDraw(client::IoBuffer& reply);
    void readCounts(client::IoBuffer& reply);
    void usePicture(); // one of each piece

    static int picturesIn(const Counts& counts); // whole ones
    static int kindsIn(const Counts& counts);

    const Counts& getCounts() const { return m_counts; }
    bool isFreeDraw() const { return m_isFreeDraw; }
    int getDrawPrice() const { return m_drawPrice; }
    int getTenPrice() const { return m_tenPrice; }
    int getPiecePrice() const { return m_piecePrice; }

private:
    Counts m_counts {};
    bool m_isFreeDraw = false;
    int m_drawPrice = 0;
    int m_tenPrice = 0;
    int m_piecePrice = 0;
};
