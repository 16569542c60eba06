#pragma once

#include "client/IoBuffer.h"

#include <string>

namespace client {

// Cuts the bytes that a server sends into frames: a length and a body that begins with the client port.
class FrameReader {
public:
    static constexpr int shortestBody = 2;
    static constexpr int longestBody = 16 << 20;

    void append(std::string_view bytes);
    // Gives the next whole body, in the same buffer as the last one unless somebody has kept that. False where more
    // bytes are needed, or where the next length can't be true.
    bool next(engine::Ref<IoBuffer>& body);
    bool hasFrame() const { return !nextBody().empty(); }
    bool isDamaged() const { return !canBeTrue(bodyLength()); }
    int bodyLength() const; // of the next frame; the shortest while it hasn't come

private:
    static constexpr std::size_t lengthSize = 4;

    static bool canBeTrue(int length) { return length >= shortestBody && length <= longestBody; }
    std::string_view nextBody() const; // empty while it isn't whole
    std::string_view unread() const { return std::string_view(m_bytes).substr(m_offset); }

    std::string m_bytes;
    std::size_t m_offset = 0;
};

} // namespace client
