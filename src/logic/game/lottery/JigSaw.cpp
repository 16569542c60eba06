/*
 * Holds how many of each kind of piece the player has. The fields that other replies share with
 * bytesRead() have read methods of their own, which JigSawHandler calls too.
 */
#include "game/lottery/JigSaw.h"

#include "client/IoBuffer.h"

#include <algorithm>

void JigSaw::bytesRead(client::IoBuffer& reply)
{
    readFreeDraw(reply);
    for (int* price : { &m_drawPrice, &m_tenPrice, &m_piecePrice })
        *price = reply.readUnsignedShort();
    readCounts(reply);
}

void JigSaw::readFreeDraw(client::IoBuffer& reply) { m_isFreeDraw = reply.readBoolean(); }

void JigSaw::readCounts(client::IoBuffer& reply)
{
    const int told = reply.limitCount(reply.readUnsignedByte(), 2);
    // Counts beyond the ninth are still read, so that the reply stands behind the list afterwards.
    for (int i = 0; i < told; ++i)
        if (const int count = reply.readUnsignedShort(); i < pieces)
            m_counts[static_cast<std::size_t>(i)] = count;
}

void JigSaw::usePicture()
{
    for (int& count : m_counts)
        count = std::max(count - 1, 0);
}

// The rarest piece sets the limit: if the smallest count is 1, one chart can be made, however many
// there are of the others.
int JigSaw::picturesIn(const Counts& counts) { return *std::ranges::min_element(counts); }
int JigSaw::kindsIn(const Counts& counts) { return pieces - static_cast<int>(std::ranges::count(counts, 0)); }
