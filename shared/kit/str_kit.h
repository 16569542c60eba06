#pragma once

#include <cctype>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Functions that split texts into lists and characters, and write numbers and durations for players.
class str_kit {
public:
    // A separator at the start or the end makes no empty piece, but two in a row do. A text without a separator is a
    // single piece, even if it is empty.
    static std::vector<std::string> split(std::string_view text, std::string_view separator);
    // Replaces each occurrence of search. If the result would be empty, returns the unchanged text.
    static std::string replace(std::string_view text, std::string_view search, std::string_view replacement);
    // Replaces the separators and "%" by codes such as %2C, so that the text can be stored in a list with these
    // separators.
    static std::string escape(std::string_view text, std::string_view separators);
    static std::string unescape(std::string_view text, std::string_view separators);

    // Read lists from data files. Functions that begin with "set" clear the list first, those with "add" append to it.
    // Pieces that aren't numbers count as 0.
    static void setIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator);
    static void addIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator);
    static void setLLIntArrayContent(std::vector<std::int64_t>& list, std::string_view text, std::string_view separator);
    static void setFloatArrayContent(std::vector<float>& list, std::string_view text, std::string_view separator);
    static void setStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator);
    static void addStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator);

    // The number of characters in a UTF-8 text. Invalid bytes are counted, too, and never lead to reading past the end.
    static int get_string_num(std::string_view text);
    // splits a UTF-8 text into its characters; the two characters "\n" stay together
    static std::vector<std::string> get_utf8_array(std::string_view text);
    static std::size_t characterLength(std::string_view text); // length of the first character, in bytes

    // Converts a text between character sets. Returns nullopt if a set is unknown or a character can't be converted.
    static std::optional<std::string> code_convert(const char* from, const char* to, std::string_view text);
    static std::optional<std::string> u2g(std::string_view text) { return code_convert("utf-8", "gb2312", text); }
    static std::optional<std::string> g2u(std::string_view text) { return code_convert("gb2312", "utf-8", text); }

    // Character traits for std::basic_string that ignore upper and lower case, for ASCII letters only.
    struct ignorecase_traits : std::char_traits<char> {
        static bool eq(char a, char b) { return upper(a) == upper(b); }
        static bool lt(char a, char b) { return upper(a) < upper(b); }
        // returns -1, 0 or 1, and stops reading at the first difference
        static int compare(const char* a, const char* b, std::size_t length);
        static const char* find(const char* text, std::size_t length, const char& character);

    private:
        static int upper(char c) { return std::toupper(static_cast<unsigned char>(c)); }
    };

    static std::string itoa(int value) { return std::to_string(value); }
    static std::string i64toa(std::int64_t value) { return std::to_string(value); }
    static std::string ftoa(float value, int decimals);

    // Writes a duration like 1d3h, 2h5m or 7m0s. From an hour on, the first three functions round up; getTimeStringNoUp
    // rounds down.
    static std::string getTimeString(int seconds);
    static std::string getTimeStringByMinute(int seconds); // writes durations below an hour in minutes only, such as 8m
    static std::string getTimeStringBySecond(int seconds); // writes durations below a minute in seconds only, such as 45s
    static std::string getTimeStringNoUp(int seconds);
    static std::string getBuffTime(int percent, int seconds); // such as ( +20% 01:02:05 )
    // How long ago something was or, with "future", in how long it will be, in the player's language.
    // game/core/RelativeTime.cpp defines this function, since it needs the game's texts.
    static std::string getTimepage(int seconds, bool future);

    // Writes a number with three digits and a unit, such as 999, 1.50K or 12.3M.
    static std::string getNumString(int value) { return abbreviate(value, false); }
    static std::string getLongNumString(std::int64_t value) { return abbreviate(value, true); }

private:
    static std::string abbreviate(std::int64_t value, bool trillions);
};
