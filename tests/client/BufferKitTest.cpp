/*
 * Checks with tables of cases how BufferKit turns wide strings into bytes and back, and how it
 * copies C strings.
 */
#include "client/BufferKit.h"

#include <gtest/gtest.h>

using client::BufferKit;

TEST(BufferKit, WritesCharactersInOneToThreeBytes)
{
    // The zero character takes two bytes, so encoded text contains no zero byte.
    const std::pair<std::wstring, std::string> cases[] = { { L"a\x7F", "a\x7F" }, { std::wstring(1, L'\0'), "\xC0\x80" },
        { L"é߿", "é߿" }, { L"ࠀ舰\xFFFF", "ࠀ舰\xEF\xBF\xBF" }, { L"", "" } };
    for (const auto& [characters, bytes] : cases) {
        EXPECT_EQ(BufferKit::writeUTF(characters), bytes);
        EXPECT_EQ(BufferKit::getUTFLength(characters), static_cast<int>(bytes.size()));
        EXPECT_EQ(BufferKit::readUTF(bytes), characters);
    }
    EXPECT_EQ(BufferKit::writeUTF(L"\x18230"), "舰"); // only the low 16 bits of a character are written
    // Each byte counts as a character here: 1 for "a", 2 for the zero and 2 for FF make 5.
    EXPECT_EQ(BufferKit::getUTFLength(std::string_view("a\0\xFF", 3)), 5);
    // A stray continuation byte, a sequence of four bytes, sequences cut short, and wrong
    // continuation bytes.
    for (const char* malformed : { "\x80", "\xF0\x9F\x9A\xA2", "a\xC3", "\xE8\x88", "\xC3(", "\xE8\x88(" })
        EXPECT_FALSE(BufferKit::readUTF(malformed)) << malformed;
}

TEST(BufferKit, CopiesUpToAZero)
{
    // The zero itself is still copied, and then copying ends, even if count asks for 9.
    const std::pair<int, std::string> cases[] = { { 2, "-bc---" }, { 9, std::string("-bc\0--", 6) }, { 0, "------" }, { -1, "------" } };
    for (const auto& [count, expected] : cases) {
        std::string target = "------";
        BufferKit::arrayCopy("abc\0def", 1, target.data(), 1, count);
        EXPECT_EQ(target, expected) << count;
    }
}
