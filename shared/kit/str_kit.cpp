/*
 * Cuts texts into pieces and characters, and writes numbers and durations. The list readers rely
 * on forEachPiece, which hands out views into the text; they differ in how they convert a piece
 * and in whether they empty the list first. Counting and splitting characters both use
 * characterLength, so they agree on where a UTF-8 character ends. Durations of an hour or more go
 * through longTime, except in getTimeStringNoUp and getBuffTime. Nothing is remembered between
 * calls.
 */
#include "kit/str_kit.h"

#include "engine/base/Format.h"
#include "kit/Pieces.h"
#include "kit/timeKit.h"

#include <iconv.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>

using engine::formatText;

namespace {

constexpr int minute = secondsAMinute;
constexpr int hour = secondsAnHour;
constexpr int day = secondsADay;

// With numberIn as convert, "1,,3" appends 1, 0 and 3, and an empty text appends a single 0. A
// number too large for its type also becomes 0, while "12abc" gives 12.
template <class T, class Convert> void append(std::vector<T>& list, std::string_view text, std::string_view separator, Convert convert)
{
    forEachPiece(text, separator, [&](std::string_view piece) { list.push_back(convert(piece)); });
}

// Adds 1 for a remainder instead of adding unit - 1 first, which could overflow for a large value.
int roundedUp(int value, int unit) { return value / unit + (value % unit > 0); }

std::string codeOf(char character) { return formatText("%%%02X", static_cast<int>(character)); }

// Writes a duration of an hour or more in its two largest units, and rounds up.
std::string longTime(int seconds)
{
    if (seconds >= day) {
        // Rounds before splitting into units, so that a full day carries over: 169201 seconds are
        // 47 hours and 1 second, which become 48 hours and "2d0h", not "1d24h".
        int hours = roundedUp(seconds, hour);
        return formatText("%dd%dh", hours / 24, hours % 24);
    }
    int minutes = roundedUp(seconds, minute);
    return formatText("%dh%dm", minutes / 60, minutes % 60);
}

} // namespace

std::vector<std::string> str_kit::split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> pieces;
    forEachPiece(text, separator, [&pieces](std::string_view piece) { pieces.emplace_back(piece); });
    return pieces;
}

std::string str_kit::replace(std::string_view text, std::string_view search, std::string_view replacement)
{
    std::string result;
    std::size_t start = 0;
    // The search goes on behind each match in the original text, so a replacement that contains
    // the search text isn't replaced again. An empty search would match everywhere and never
    // advance, so it skips the loop.
    for (std::size_t end; !search.empty() && (end = text.find(search, start)) != text.npos; start = end + search.size()) {
        result += text.substr(start, end - start);
        result += replacement;
    }
    result += text.substr(start);
    return result.empty() ? std::string(text) : result;
}

std::string str_kit::escape(std::string_view text, std::string_view separators)
{
    std::string escaped;
    // "%" is escaped too, so that a text which already contains "%2C" survives: it becomes
    // "%252C", and unescape restores it.
    for (char character : text)
        escaped += character == '%' || separators.find(character) != separators.npos ? codeOf(character) : std::string(1, character);
    return escaped;
}

std::string str_kit::unescape(std::string_view text, std::string_view separators)
{
    std::string plain(text);
    for (char separator : separators)
        plain = replace(plain, codeOf(separator), std::string(1, separator));
    // This has to come last. If "%25" were decoded first, "%252C" would turn into "%2C" and then
    // wrongly into a comma.
    return replace(plain, codeOf('%'), "%");
}

void str_kit::setIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator)
{
    list.clear();
    addIntArrayContent(list, text, separator);
}

void str_kit::addIntArrayContent(std::vector<int>& list, std::string_view text, std::string_view separator)
{
    append(list, text, separator, numberIn<int>);
}

void str_kit::setLLIntArrayContent(std::vector<std::int64_t>& list, std::string_view text, std::string_view separator)
{
    list.clear();
    append(list, text, separator, numberIn<std::int64_t>);
}

void str_kit::setFloatArrayContent(std::vector<float>& list, std::string_view text, std::string_view separator)
{
    list.clear();
    append(list, text, separator, numberIn<float>);
}

void str_kit::setStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator)
{
    // split copies the pieces before the old list is replaced, so the text may even point into one
    // of the list's own strings.
    list = split(text, separator);
}

void str_kit::addStringArrayContent(std::vector<std::string>& list, std::string_view text, std::string_view separator)
{
    append(list, text, separator, [](std::string_view piece) { return std::string(piece); });
}

std::size_t str_kit::characterLength(std::string_view text)
{
    if (text.empty())
        return 0;
    auto lead = static_cast<unsigned char>(text.front());
    // The lead byte tells the length: 0xC3 starts two bytes, 0xE2 three. A stray continuation
    // byte, from 0x80 to 0xBF, counts as one character. The result is at least 1 here, so loops
    // that remove this many bytes come to an end.
    std::size_t length = lead < 0xC0 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF8 ? 4 : lead < 0xFC ? 5 : 6;
    // A character that is cut off at the end of the text counts only the bytes that are there.
    return std::min(length, text.size());
}

int str_kit::get_string_num(std::string_view text)
{
    int count = 0;
    for (; !text.empty(); text.remove_prefix(characterLength(text)))
        ++count;
    return count;
}

std::vector<std::string> str_kit::get_utf8_array(std::string_view text)
{
    std::vector<std::string> characters;
    while (!text.empty()) {
        // Here the two characters "\n" make one entry, but get_string_num counts them as two, so
        // the two results can differ for the same text.
        std::size_t length = text.starts_with("\\n") ? 2 : characterLength(text);
        characters.emplace_back(text.substr(0, length));
        text.remove_prefix(length);
    }
    return characters;
}

std::optional<std::string> str_kit::code_convert(const char* from, const char* to, std::string_view text)
{
    // iconv_open takes the target character set first.
    iconv_t converter = iconv_open(to, from);
    if (converter == reinterpret_cast<iconv_t>(-1))
        return {};
    std::string converted;
    std::string piece(256, '\0');
    char* input = const_cast<char*>(text.data()); // iconv doesn't change its input
    std::size_t inputLeft = text.size();
    std::size_t result;
    do {
        char* output = piece.data();
        std::size_t outputLeft = piece.size();
        result = iconv(converter, &input, &inputLeft, &output, &outputLeft);
        // iconv has moved input past what it converted, so each round saves its output and refills
        // the same buffer. E2BIG only means that the buffer was full; other errors end the loop.
        converted.append(piece, 0, piece.size() - outputLeft);
    } while (result == static_cast<std::size_t>(-1) && errno == E2BIG);
    iconv_close(converter);
    // After an error the part converted so far is dropped. A text that ends in the middle of a
    // character fails as well.
    return result == static_cast<std::size_t>(-1) ? std::nullopt : std::optional(converted);
}

int str_kit::ignorecase_traits::compare(const char* a, const char* b, std::size_t length)
{
    for (; length > 0; --length, ++a, ++b)
        if (!eq(*a, *b))
            return lt(*a, *b) ? -1 : 1;
    return 0;
}

const char* str_kit::ignorecase_traits::find(const char* text, std::size_t length, const char& character)
{
    const char* found = std::find_if(text, text + length, [&](char c) { return eq(c, character); });
    // Character traits must report a missing character as null, not as the end of the range.
    return found == text + length ? nullptr : found;
}

// The number of decimals becomes part of the format: 2 makes "%.2f".
std::string str_kit::ftoa(float value, int decimals) { return formatText("%." + std::to_string(decimals) + "f", value); }

// A negative duration counts as 0: a countdown may go on until the server's answer comes.
std::string str_kit::getTimeString(int s)
{
    s = std::max(s, 0);
    return s >= hour ? longTime(s) : formatText("%dm%ds", s / minute, s % minute);
}

std::string str_kit::getTimeStringByMinute(int s)
{
    s = std::max(s, 0);
    // Rounding up keeps "0m" for when no time is left: 1 second is "1m", and 421 seconds are "8m".
    return s >= hour ? longTime(s) : formatText("%dm", roundedUp(s, minute));
}

std::string str_kit::getTimeStringBySecond(int s) { return s >= minute ? getTimeString(s) : formatText("%ds", std::max(s, 0)); }

// Drops what is smaller than the second unit: 93599 seconds are "1d1h" here, but "1d2h" in
// getTimeString.
std::string str_kit::getTimeStringNoUp(int s)
{
    s = std::max(s, 0);
    if (s >= day)
        return formatText("%dd%dh", s / day, s % day / hour);
    if (s >= hour)
        return formatText("%dh%dm", s / hour, s % hour / minute);
    return formatText("%dm%ds", s / minute, s % minute);
}

std::string str_kit::getBuffTime(int percent, int s)
{
    s = std::max(s, 0);
    // A percentage of 0 is left out with its sign, so 3725 seconds give "( 01:02:05 )". Hours
    // aren't turned into days and can exceed 24.
    std::string sign = percent == 0 ? "" : formatText("+%d%% ", percent);
    return formatText("( %s%02d:%02d:%02d )", sign, s / hour, s % hour / minute, s % minute);
}

std::string str_kit::abbreviate(std::int64_t value, bool trillions)
{
    struct Unit {
        std::int64_t size;
        const char* suffix;
    };
    static constexpr Unit units[] = { { 1'000'000'000'000, "T" }, { 1'000'000'000, "G" }, { 1'000'000, "M" }, { 1'000, "K" } };
    // The units go from large to small, and the first one that fits at least once is used. Without
    // trillions, the first entry is skipped and larger values stay in "G".
    for (const Unit& unit : units) {
        std::int64_t whole = value / unit.size;
        if (whole == 0 || (unit.size == units[0].size && !trillions))
            continue;
        // The sign is written with whole only, so the digits after the point must be positive:
        // -1500 becomes "-1.50K".
        std::int64_t magnitude = std::abs(whole);
        std::int64_t rest = std::abs(value % unit.size);
        // The number gets three digits in all. A fraction of 0 is left out.
        std::int64_t digits = magnitude >= 100 ? 0 : magnitude >= 10 ? rest / (unit.size / 10) : rest / (unit.size / 100);
        if (digits == 0)
            return formatText("%d%s", whole, unit.suffix);
        // Digits are cut off, not rounded: 1999 gives "1.99K" and 12345678 gives "12.3M". Two
        // decimals need the leading zero, since 1050 has the digits 5 and must become "1.05K".
        return formatText(magnitude >= 10 ? "%d.%d%s" : "%d.%02d%s", whole, digits, unit.suffix);
    }
    return std::to_string(value);
}
