#include "client/IoBuffer.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>

using engine::check;

namespace client {

namespace {

// the highest bit of a length's first byte tells how many bytes the length takes: two, four or one
constexpr int shortLengths = 0x40;
constexpr int longLengths = 0x20;
constexpr int tinyLengths = 0x80;
constexpr int longestLength = 0x1FFFFFFF;
constexpr std::size_t usualLength = 409600; // bytes; a longer text or block is a fault, but is still read

// The server's platform has no NaN: it takes such numbers for infinity.
template <class Number> Number withoutNan(Number value)
{
    if (!std::isnan(value))
        return value;
    return std::signbit(value) ? -std::numeric_limits<Number>::infinity() : std::numeric_limits<Number>::infinity();
}

} // namespace

IoBuffer::IoBuffer(int capacity)
{
    if (check(capacity >= 0, "IoBuffer, capatity count should >= 0."))
        m_bytes.reserve(static_cast<std::size_t>(capacity));
}

IoBuffer::IoBuffer(const char* bytes, int length)
{
    if (check(length >= 0, "IoBuffer, length count should >= 0."))
        m_bytes.assign(bytes, bytes + length);
}

IoBuffer::IoBuffer(std::string_view bytes)
    : m_bytes(bytes.begin(), bytes.end())
{
}

void IoBuffer::setCapacity(int capacity)
{
    if (capacity > 0)
        m_bytes.reserve(static_cast<std::size_t>(capacity));
}

void IoBuffer::setTop(int top)
{
    if (!check(top >= 0, "IoBuffer, top count should >= 0."))
        return;
    m_bytes.resize(static_cast<std::size_t>(top));
    m_offset = std::min(m_offset, m_bytes.size());
}

void IoBuffer::setOffset(int offset)
{
    if (check(offset >= 0 && offset <= top(), "IoBuffer, invalid offset."))
        m_offset = static_cast<std::size_t>(offset);
}

void IoBuffer::clear()
{
    m_bytes.clear();
    m_offset = 0;
    m_failed = false;
}

void IoBuffer::fail(const char* reason)
{
    if (!m_failed)
        engine::logError("a reply can't be read on at byte %d of %d: %s", offset(), top(), reason);
    m_failed = true;
    m_offset = m_bytes.size();
}

void IoBuffer::writeBits(std::uint64_t value, std::size_t bytes)
{
    for (std::size_t left = bytes; left-- > 0;)
        m_bytes.push_back(static_cast<char>(value >> (8 * left)));
}

float IoBuffer::readFloat() { return withoutNan(std::bit_cast<float>(static_cast<std::uint32_t>(readBits<4>()))); }
double IoBuffer::readDouble() { return withoutNan(std::bit_cast<double>(readBits<8>())); }
void IoBuffer::writeFloat(float value) { writeBits(std::bit_cast<std::uint32_t>(value), 4); }
void IoBuffer::writeDouble(double value) { writeBits(std::bit_cast<std::uint64_t>(value), 8); }

int IoBuffer::readLength()
{
    if (length() == 0) {
        take(1);
        return 0;
    }
    int first = static_cast<unsigned char>(m_bytes[m_offset]);
    if (first >= tinyLengths)
        return readUnsignedByte() - tinyLengths;
    if (first >= shortLengths)
        return readUnsignedShort() - (shortLengths << 8);
    if (first >= longLengths)
        return readInt() - (longLengths << 24);
    return 0;
}

void IoBuffer::writeLength(int length)
{
    if (!check(length >= 0 && length <= longestLength, "IoBuffer, writeLength invalid len."))
        return;
    if (length < 0x80)
        writeByte(tinyLengths + length);
    else if (length < 0x4000)
        writeShort((shortLengths << 8) + length);
    else
        writeInt((longLengths << 24) + length);
}

std::string IoBuffer::readUtf()
{
    int length = readLength();
    std::string_view text = length > 1 ? take(static_cast<std::size_t>(length - 1)) : std::string_view();
    return std::string(text.size() > usualLength ? "readData, data overflow" : "").append(text);
}

std::string& IoBuffer::readUtf(std::string& text) { return text += readUtf(); }

engine::Ref<IoBuffer> IoBuffer::readData()
{
    int length = readLength();
    if (length == 0)
        return engine::make<IoBuffer>();
    if (length == 1)
        return engine::make<IoBuffer>(std::string_view("", 1));
    std::string_view block = take(static_cast<std::size_t>(length - 1));
    check(block.size() <= usualLength, "IoBuffer, readData, data overflow.");
    return engine::make<IoBuffer>(block);
}

void IoBuffer::read(char* target, int position, int length)
{
    if (length <= 0)
        return;
    std::string_view bytes = take(static_cast<std::size_t>(length));
    std::fill_n(target + position, length, '\0');
    std::copy(bytes.begin(), bytes.end(), target + position);
}

void IoBuffer::write(const char* bytes, int length)
{
    if (length > 0)
        m_bytes.insert(m_bytes.end(), bytes, bytes + length);
}

void IoBuffer::writeData(const char* bytes, int length)
{
    if (length < 0)
        return;
    if (!bytes) {
        writeLength(0);
        return;
    }
    writeLength(length + 1);
    write(bytes, length);
}

} // namespace client
