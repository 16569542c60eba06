#pragma once

#include <cctype>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Operations on texts: cutting lists and characters, and writing numbers and durations as players read them.
class str_kit {
public:
    // A separator at the start or the end makes no empty piece, two in a row make one. A text without a
    // separator is one piece, also when it is empty.
    static std::vector<std::string> split(std::string_view text, std::string_view separator);
    // Every occurrence. A result that would be empty is the text itself.
    static std::string replace(std::string_view text, std::string_view search, std::string_view replacement);
    // Writes these characters, and %, as codes, so that a list that they separate can hold the text.
    static std::string escape(std::string_view text, std::string_view separators);
    static std::string unescape(std::string_view text, std::string_view separators);

    // Lists of data files. set clears the list first, add doesn't. What is no number counts as 0.
    static void setIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator);
    static void addIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator);
    static void setLLIntArrayContent(std::vector<std::int64_t>& list, std::string_view text, std::string_view separator);
    static void setFloatArrayContent(std::vector<float>& list, std::string_view text, std::string_view separator);
    static void setStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator);
    static void addStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator);

    // UTF-8. A broken sequence is cut like a whole one and never reaches past the end.
    static int get_string_num(std::string_view text);
    static std::vector<std::string> get_utf8_array(std::string_view text); // "\n" written out stays together
    static std::size_t characterLength(std::string_view text); // of its first character, in bytes

    // Between charsets; none where one isn't known or a character can't be converted.
    static std::optional<std::string> code_convert(const char* from, const char* to, std::string_view text);
    static std::optional<std::string> u2g(std::string_view text) { return code_convert("utf-8", "gb2312", text); }
    static std::optional<std::string> g2u(std::string_view text) { return code_convert("gb2312", "utf-8", text); }

    // Lets a text of the standard library compare without regard to case. ASCII letters only.
    struct ignorecase_traits : std::char_traits<char> {
        static bool eq(char a, char b) { return upper(a) == upper(b); }
        static bool lt(char a, char b) { return upper(a) < upper(b); }
        static int compare(const char* a, const char* b, std::size_t length); // -1, 0 or 1; reads no further than they are equal
        static const char* find(const char* text, std::size_t length, const char& character);

    private:
        static int upper(char c) { return std::toupper(static_cast<unsigned char>(c)); }
    };

    static std::string itoa(int value) { return std::to_string(value); }
    static std::string i64toa(std::int64_t value) { return std::to_string(value); }
    static std::string ftoa(float value, int decimals);

    // 1d3h, 2h5m, 7m0s. The first three round up what they leave out.
    static std::string getTimeString(int seconds);
    static std::string getTimeStringByMinute(int seconds); // minutes below an hour
    static std::string getTimeStringBySecond(int seconds); // seconds below a minute
    static std::string getTimeStringNoUp(int seconds);
    static std::string getBuffTime(int percent, int seconds); // ( +20% 01:02:05 )
    // How long ago, or in how long, in the player's language; game/core/RelativeTime.cpp defines it, since it needs the game's texts.
    static std::string getTimepage(int seconds, bool future);

    // 999, 1.50K, 12.3M
    static std::string getNumString(int value) { return abbreviate(value, false); }
    static std::string getLongNumString(std::int64_t value) { return abbreviate(value, true); }

private:
    static std::string abbreviate(std::int64_t value, bool trillions);
};
