#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace client {

// The bytes of a request, a reply or a push. Numbers are big-endian; texts and blocks begin with their length. Writing
// appends at the end, reading goes on from the offset.
//
// Reading past the end never throws: it marks the buffer as failed, and everything read from then on is zero or empty.
// After reading the number of entries in a list, call limitCount, so that a damaged message can't ask for more entries
// than it has bytes.
class IoBuffer : public engine::Object {
public:
    IoBuffer()
        : IoBuffer(32) // bytes; enough for most requests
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
    int length() const { return top() - offset(); } // number of unread bytes
    void setCapacity(int capacity);
    void setTop(int top);
    void setOffset(int offset);
    void clear();
    std::string_view unread() const { return { m_bytes.data() + m_offset, m_bytes.size() - m_offset }; }
    std::string toArray() const { return std::string(unread()); }

    // Marks the buffer as failed. Callers do so themselves if they find values that can't be true.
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
    std::string readUtf(); // if the text is longer than 409600 bytes, the result begins with "readData, data overflow"
    std::string& readUtf(std::string& text); // appends the text that it reads
    engine::Ref<IoBuffer> readData(); // a missing block is read as no bytes, an empty one as a single zero byte
    void read(char* target, int position, int length);
    // Reduces the number of entries that a message announces to as many as its unread bytes can hold.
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
            for (std::size_t i = 0; i < bytes; ++i) // the compiler unrolls this loop, since the number of bytes is a template argument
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
