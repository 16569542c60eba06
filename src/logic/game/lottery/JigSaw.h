#pragma once

#include "sample/role/PlayerPart.h"

#include <array>

// The pieces of an old chart that the player has collected. The chart's screen asks the server for them as it opens.
class JigSaw : public PlayerPart {
public:
    static constexpr int pieces = 9;
    using Counts = std::array<int, pieces>;

    static JigSaw& instance() { return ofPlayer<JigSaw>(); }
    void bytesRead(client::IoBuffer& reply) override;
    void readFreeDraw(client::IoBuffer& reply);
    void readCounts(client::IoBuffer& reply);
    void usePicture(); // takes one of each piece, for a whole chart that is handed in

    static int picturesIn(const Counts& counts); // how many whole charts can be made of the pieces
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
