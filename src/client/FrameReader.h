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
    // The next whole body; null until more bytes come, and for good once a length can't be true.
    engine::Ref<IoBuffer> next();
    bool isInsideBody() const { return m_bodyLength != 0; }
    bool isDamaged() const { return m_isDamaged; }

private:
    std::string m_bytes;
    std::size_t m_offset = 0;
    std::size_t m_bodyLength = 0; // 0 until the length has come
    bool m_isDamaged = false;
};

} // namespace client
