#pragma once

#include "client/IoBuffer.h"

#include <string>

namespace client {

// Cuts the bytes that a server sends into frames. A frame is a length and a body, which begins with the client port.
class FrameReader {
public:
    static constexpr int shortestBody = 2;
    static constexpr int longestBody = 16 << 20;

    void append(std::string_view bytes);
    // Copies the next complete body into the given buffer, or into a new one if somebody else still holds that. Returns
    // false if bytes are missing or the length is impossible.
    bool next(engine::Ref<IoBuffer>& body);
    bool hasFrame() const { return !nextBody().empty(); }
    bool isDamaged() const { return !canBeTrue(bodyLength()); }
    int bodyLength() const; // length of the next frame's body, or shortestBody while the length hasn't arrived

private:
    static constexpr std::size_t lengthSize = 4;

    static bool canBeTrue(int length) { return length >= shortestBody && length <= longestBody; }
    std::string_view nextBody() const; // empty until the whole body has arrived
    std::string_view unread() const { return std::string_view(m_bytes).substr(m_offset); }

    std::string m_bytes;
    std::size_t m_offset = 0;
};

} // namespace client
