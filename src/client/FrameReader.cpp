#include "client/FrameReader.h"

#include "engine/base/Log.h"

namespace client {

void FrameReader::append(std::string_view bytes)
{
    m_bytes.erase(0, m_offset);
    m_offset = 0;
    m_bytes += bytes;
}

engine::Ref<IoBuffer> FrameReader::next()
{
    constexpr std::size_t lengthSize = 4;
    std::string_view unread = std::string_view(m_bytes).substr(m_offset);
    if (m_isDamaged)
        return nullptr;
    if (m_bodyLength == 0) {
        if (unread.size() < lengthSize)
            return nullptr;
        int length = 0;
        for (unsigned char byte : unread.substr(0, lengthSize))
            length = static_cast<int>(static_cast<unsigned>(length) << 8 | byte);
        if (length < shortestBody || length > longestBody) {
            engine::logError("the server sent a frame of %d bytes: the connection ends", length);
            m_isDamaged = true;
            return nullptr;
        }
        m_bodyLength = static_cast<std::size_t>(length);
        m_offset += lengthSize;
        unread.remove_prefix(lengthSize);
    }
    if (unread.size() < m_bodyLength)
        return nullptr;
    auto body = engine::make<IoBuffer>(unread.substr(0, m_bodyLength));
    m_offset += m_bodyLength;
    m_bodyLength = 0;
    return body;
}

} // namespace client
