/*
 * Converts wide characters to a form of UTF-8 with at most three bytes each and back, and stores
 * integers with the highest byte first. The length functions and writeUTF share encodedLength, so
 * a length computed beforehand matches the bytes written.
 */
#include "client/BufferKit.h"

#include <boost/endian/conversion.hpp>

#include <algorithm>
#include <cstring>
#include <numeric>

namespace client {

namespace {

// For 0 the subtraction wraps around to the largest unsigned number, so this character takes two
// bytes, C0 80, and encoded text contains no zero byte.
int encodedLength(unsigned character) { return character - 1 < 0x7F ? 1 : character < 0x800 ? 2 : 3; }

template <class Text> int encodedLengthOf(Text characters)
{
    return std::accumulate(characters.begin(), characters.end(), 0,
        [](int sum, auto character) { return sum + encodedLength(static_cast<std::make_unsigned_t<decltype(character)>>(character)); });
}

char followingByte(unsigned bits) { return static_cast<char>(0x80 | (bits & 0x3F)); }

// The number of bytes that follow a character's first byte, or -1 if none begins with this byte. Characters have one to three bytes.
int followingBytes(unsigned char first) { return first < 0x80 ? 0 : first < 0xC0 ? -1 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : -1; }

} // namespace

void BufferKit::writeInt(char* array, int position, int value)
{
    boost::endian::store_big_s32(reinterpret_cast<unsigned char*>(array + position), value);
}

void BufferKit::arrayCopy(const char* source, int sourcePosition, char* target, int targetPosition, int count)
{
    memccpy(target + targetPosition, source + sourcePosition, 0, static_cast<std::size_t>(std::max(count, 0)));
}

int BufferKit::getUTFLength(std::wstring_view characters) { return encodedLengthOf(characters); }
int BufferKit::getUTFLength(std::string_view characters) { return encodedLengthOf(characters); }

std::string BufferKit::writeUTF(std::wstring_view characters)
{
    std::string bytes;
    for (wchar_t character : characters) {
        auto bits = static_cast<unsigned>(character);
        int length = encodedLength(bits);
        if (length == 1) {
            bytes += static_cast<char>(bits);
            continue;
        }
        // 20AC becomes E2 82 AC: 4 bits, then 6, then 6. Bits above the 16th are lost.
        bytes += static_cast<char>(length == 2 ? 0xC0 | bits >> 6 : 0xE0 | (bits >> 12 & 0x0F));
        if (length == 3)
            bytes += followingByte(bits >> 6);
        bytes += followingByte(bits);
    }
    return bytes;
}

std::optional<std::wstring> BufferKit::readUTF(std::string_view bytes)
{
    std::wstring characters;
    while (!bytes.empty()) {
        auto first = static_cast<unsigned char>(bytes.front());
        int following = followingBytes(first);
        // Also refuses a character that is cut off at the end.
        if (following < 0 || bytes.size() <= static_cast<std::size_t>(following))
            return {};
        // Removes the length mark: C3 A9 leaves 3, then 3 << 6 | 29 gives E9.
        int bits = first & (0x7F >> following);
        for (bytes.remove_prefix(1); following > 0; --following, bytes.remove_prefix(1)) {
            if ((bytes.front() & 0xC0) != 0x80)
                return {};
            bits = bits << 6 | (bytes.front() & 0x3F);
        }
        characters += static_cast<wchar_t>(bits);
    }
    return characters;
}

} // namespace client
