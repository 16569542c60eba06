/*
 * Checks the text, colour and sorting helpers of the kit against fixed inputs, many of them edge
 * cases such as empty text, broken characters and the largest int. Related cases stand in tables
 * that a loop runs through, so a new case often needs just a new row. The tests share no state and
 * can run in any order.
 */
#include "engine/base/Values.h"
#include "kit/ColorKit.h"
#include "kit/Comparator.h"
#include "kit/OneLine.h"
#include "kit/str_kit.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

TEST(str_kit, CutsLists)
{
    EXPECT_THAT(str_kit::split("abc", ","), ElementsAre("abc"));
    EXPECT_THAT(str_kit::split("", ","), ElementsAre(""));
    // Of two delimiters at the start one empty piece remains, and a delimiter at the end adds
    // none, yet empty text still gives one empty piece.
    EXPECT_THAT(str_kit::split(",,a", ","), ElementsAre("", "a"));
    EXPECT_THAT(str_kit::split("a,,b,", ","), ElementsAre("a", "", "b"));
    EXPECT_THAT(str_kit::split("a||b", "||"), ElementsAre("a", "b"));
    std::vector<int> numbers { 9 };
    str_kit::addIntArrayContent(numbers, "3,x,-2", ",");
    EXPECT_THAT(numbers, ElementsAre(9, 3, 0, -2));
    // Setting replaces the old numbers, while adding appends to them. Empty text leaves a single
    // 0, not an empty vector.
    str_kit::setIntArrayContent(numbers, "", ",");
    EXPECT_THAT(numbers, ElementsAre(0));
}

TEST(str_kit, CutsCharactersOfAnyBytes)
{
    EXPECT_EQ(str_kit::get_string_num("海军舰"), 3);
    EXPECT_EQ(str_kit::get_string_num("\x80"), 1);
    // A written backslash and n stay together as one character, so cutting a text here can't tear
    // its line break apart.
    EXPECT_THAT(str_kit::get_utf8_array("a\\nbé"), ElementsAre("a", "\\n", "b", "é"));
    EXPECT_THAT(str_kit::get_utf8_array("x\xF0\x9F"), ElementsAre("x", "\xF0\x9F")); // the last character lacks some bytes
}

TEST(str_kit, ConvertsBetweenCharsets)
{
    EXPECT_EQ(str_kit::u2g("海军"), "\xBA\xA3\xBE\xFC");
    std::string longText;
    // This makes 3000 bytes in UTF-8 and 2000 in the other charset, so a conversion that stops
    // early would show.
    for (int i = 0; i < 1000; ++i)
        longText += "军";
    EXPECT_EQ(str_kit::g2u(str_kit::u2g(longText).value_or("")), longText);
    EXPECT_FALSE(str_kit::u2g("🚢"));
    EXPECT_FALSE(str_kit::g2u("\xBA"));
    EXPECT_FALSE(str_kit::code_convert("utf-8", "no charset", "a"));
}

TEST(str_kit, ComparesWithoutRegardToCase)
{
    using Text = std::basic_string_view<char, str_kit::ignorecase_traits>;
    EXPECT_EQ(Text("False"), Text("fALSE"));
    // Compared byte by byte, the first text would be the greater one, since 'a' is 97 and 'A' is
    // 65.
    EXPECT_LT(Text("abc"), Text("ABD"));
    EXPECT_GT(Text("b"), Text("ABD"));
    EXPECT_EQ(Text("the Fleet").find("FL"), 4u);
    EXPECT_EQ(Text("the Fleet").find('x'), Text::npos);
}

TEST(OneLineTest, HasNoControlCharacters)
{
    // Each control character becomes one space, even if it takes two bytes in UTF-8. A lead byte
    // without its followers mustn't swallow the escape character behind it.
    const std::pair<const char*, const char*> texts[] { { "a\nb\r\tc", "a b  c" }, { "a\\nb\\c", "a b\\c" }, { "\x1b[2J\x7f", " [2J " },
        { "a\u0080\u009Fé\u00A0", "a  é\u00A0" }, { "\xE3\x1b[2J", "\xE3 [2J" }, { "a\u2028b\u2029c\u2027", "a b c\u2027" }, { "", "" } };
    for (const auto& [text, line] : texts)
        EXPECT_EQ(onOneLine(text), line);
}

TEST(str_kit, ReplacesAll)
{
    EXPECT_EQ(str_kit::replace("a#nb#nc", "#n", "\n"), "a\nb\nc");
    EXPECT_EQ(str_kit::replace("#n", "#n", ""), "#n");
    EXPECT_EQ(str_kit::replace("abc", "#n", "\n"), "abc");
}

TEST(str_kit, WritesDurationsAndNumbersAsPlayersReadThem)
{
    // 7199 seconds are 1h59m59s: the functions that round up carry this to 2h0m, while
    // getTimeStringNoUp cuts it to 1h59m.
    const std::tuple<int, const char*, const char*, const char*, const char*> durations[] = {
        { 45, "0m45s", "1m", "45s", "0m45s" }, { 61, "1m1s", "2m", "1m1s", "1m1s" }, { 3601, "1h1m", "1h1m", "1h1m", "1h0m" },
        { 7199, "2h0m", "2h0m", "2h0m", "1h59m" }, { 86401, "1d1h", "1d1h", "1d1h", "1d0h" }, { 172799, "2d0h", "2d0h", "2d0h", "1d23h" },
        { -90'000, "0m0s", "0m", "0s", "0m0s" }, // a negative duration, as when a countdown has ended
        { 2147483647, "24855d4h", "24855d4h", "24855d4h", "24855d3h" }, // the largest int, as for things that never end
    };
    for (const auto& [seconds, up, minutes, short_, down] : durations) {
        EXPECT_EQ(str_kit::getTimeString(seconds), up);
        EXPECT_EQ(str_kit::getTimeStringByMinute(seconds), minutes);
        EXPECT_EQ(str_kit::getTimeStringBySecond(seconds), short_);
        EXPECT_EQ(str_kit::getTimeStringNoUp(seconds), down);
    }
    // Digits after the third are cut, not rounded, so 999999 gives 999K. Decimals that are both 0
    // vanish: 1005 gives 1K, but 1500 gives 1.50K.
    const std::pair<int, const char*> numbers[] = { { 999, "999" }, { 1000, "1K" }, { 1005, "1K" }, { 1010, "1.01K" }, { 1500, "1.50K" },
        { 12345, "12.3K" }, { 999999, "999K" }, { 1234567, "1.23M" }, { 2147483647, "2.14G" }, { -1234, "-1.23K" } };
    for (const auto& [number, text] : numbers)
        EXPECT_EQ(str_kit::getNumString(number), text);
    EXPECT_EQ(str_kit::getLongNumString(1'500'000'000'000), "1.50T");
    EXPECT_EQ(str_kit::getBuffTime(20, 3725), "( +20% 01:02:05 )");
    EXPECT_EQ(str_kit::getBuffTime(0, 360000), "( 100:00:00 )");
}

TEST(ColorKit, ChangesBrightnessAndKeepsTheHue)
{
    // Half of 255 is 127.5, which becomes 128. The grey shows that the value is replaced, not
    // multiplied: 200 also ends at 128 instead of 100.
    const std::pair<engine::Color3, engine::Color3> halved[]
        = { { { 255, 0, 0 }, { 128, 0, 0 } }, { { 255, 0, 255 }, { 128, 0, 128 } }, { { 200, 200, 200 }, { 128, 128, 128 } } };
    for (auto [color, expected] : halved) {
        _Hsv hsv;
        ColorKit::rgbToHsv(color, hsv);
        hsv.value = 50;
        ColorKit::hsvToRgb(hsv, color);
        EXPECT_EQ(color, expected);
    }
}

TEST(ComparatorTest, EqualsKeepTheirOrderWhateverTheComparatorSaysOfThem)
{
    struct ByTens : Comparator {
        int compare(engine::Object* a, engine::Object* b) override
        {
            // This never returns 0: for 31 and 32 it says -1 whichever comes first, so the sort
            // can't learn from it that two are equal.
            return engine::as<engine::Integer>(a)->value / 10 > engine::as<engine::Integer>(b)->value / 10 ? 1 : -1;
        }
    } comparator;
    std::vector<engine::Ref<engine::Integer>> list;
    for (int value : { 31, 12, 32, 11, 25, 33, 10 })
        list.push_back(engine::make<engine::Integer>(value));
    // The second round sorts a list that is already in order, which must leave it unchanged.
    for (int time = 0; time < 2; ++time) {
        Comparator::shellSort(list, &comparator);
        std::vector<int> values;
        for (const auto& number : list)
            values.push_back(number->value);
        EXPECT_EQ(values, (std::vector { 12, 11, 10, 25, 31, 32, 33 }));
    }
}
