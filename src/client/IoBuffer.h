#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace client {

// The bytes of a request, a reply or a push. Numbers are big-endian; texts and blocks have a length before
// them. Writes append at the top, reads go on from the offset.
//
// A read past the end gives zeros and empty texts, never an exception: the buffer then counts as failed and
// all that follows reads as empty. Counts from the wire go through limitCount, which never promises more
// entries than there are bytes left.
class IoBuffer : public engine::Object {
public:
    IoBuffer()
        : IoBuffer(32) // most requests need no more
    {
    }
    explicit IoBuffer(int capacity);
    IoBuffer(const char* bytes, int length);
    explicit IoBuffer(std::string_view bytes);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<IoBuffer>(*this); }

    const char* getArray() const { return m_bytes.data(); }
    char* getArray() { return m_bytes.data(); }
    int capacity() const { return static_cast<int>(m_bytes.capacity()); }
    int top() const { return static_cast<int>(m_bytes.size()); }
    int offset() const { return static_cast<int>(m_offset); }
    int length() const { return top() - offset(); } // the bytes still unread
    void setCapacity(int capacity);
    void setTop(int top);
    void setOffset(int offset);
    void clear();
    std::string_view unread() const { return { m_bytes.data() + m_offset, m_bytes.size() - m_offset }; }
    std::string toArray() const { return std::string(unread()); }

    // Marks the buffer as failed: whoever finds that the rest can't be understood calls it.
    void fail(const char* reason);
    bool hasFailed() const { return m_failed; }

    int readByte() { return static_cast<std::int8_t>(readBits<1>()); }
    int readUnsignedByte() { return static_cast<int>(readBits<1>()); }
    bool readBoolean() { return readBits<1>() != 0; }
    int readShort() { return static_cast<std::int16_t>(readBits<2>()); }
    int readUnsignedShort() { return static_cast<int>(readBits<2>()); }
    int readWChar() { return readUnsignedShort(); }
    int readInt() { return static_cast<std::int32_t>(readBits<4>()); }
    long long readLongLong() { return static_cast<long long>(readBits<8>()); }
    float readFloat();
    double readDouble();
    int readLength();
    std::string readUtf(); // one that is longer than any the game knows begins with a remark on that
    std::string& readUtf(std::string& text); // appends
    engine::Ref<IoBuffer> readData(); // an empty block that isn't null reads as one zero byte
    void read(char* target, int position, int length);
    // A count that has just been read, cut down to what the unread bytes can hold.
    int limitCount(int count, int smallestEntry = 1) const { return std::clamp(count, 0, length() / std::max(smallestEntry, 1)); }

    void writeByte(int value) { writeBits(static_cast<std::uint64_t>(value), 1); }
    void writeBoolean(bool value) { writeByte(value); }
    void writeShort(int value) { writeBits(static_cast<std::uint64_t>(value), 2); }
    void writeWChar(int value) { writeShort(value); }
    void writeInt(int value) { writeBits(static_cast<std::uint64_t>(value), 4); }
    void writeLongLong(long long value) { writeBits(static_cast<std::uint64_t>(value), 8); }
    void writeFloat(float value);
    void writeDouble(double value);
    void writeLength(int length);
    void writeData(const char* bytes, int length);
    void writeUtf(const char* bytes, int length) { writeData(bytes, length); }
    void writeUtf(std::string_view text) { writeData(text.data() ? text.data() : "", static_cast<int>(text.size())); }
    void write(const char* bytes, int length);

private:
    template <std::size_t bytes> std::uint64_t readBits()
    {
        std::uint64_t value = 0;
        if (std::string_view taken = take(bytes); taken.size() == bytes)
            for (std::size_t i = 0; i < bytes; ++i) // a known number of times, so that no loop is left
                value = value << 8 | static_cast<unsigned char>(taken[i]);
        return value;
    }
    void writeBits(std::uint64_t value, std::size_t bytes);
    std::string_view take(std::size_t length)
    {
        if (length > m_bytes.size() - m_offset) {
            fail("it is too short");
            return {};
        }
        std::string_view taken(m_bytes.data() + m_offset, length);
        m_offset += length;
        return taken;
    }

    std::vector<char> m_bytes;
    std::size_t m_offset = 0;
    bool m_failed = false;
};

} // namespace client
