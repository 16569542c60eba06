#include "kit/Folded.h"

#include <glib.h>

#include <algorithm>
#include <memory>
#include <utility>

namespace {

using Text = std::unique_ptr<char, decltype(&g_free)>;

bool isPlain(std::string_view text)
{
    return std::ranges::all_of(text, [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}

// Whether fonts draw this character as nothing, although some of these count as letters.
bool isBlank(gunichar letter)
{
    constexpr std::pair<gunichar, gunichar> blanks[] { { 0x034F, 0x034F }, { 0x115F, 0x1160 }, { 0x17B4, 0x17B5 }, { 0x180B, 0x180D },
        { 0x2065, 0x2065 }, { 0x2800, 0x2800 }, { 0xFE00, 0xFE0F }, { 0xFFF0, 0xFFF8 }, { 0xFFFC, 0xFFFC }, { 0xE0000, 0xE0FFF } };
    auto isIn = [letter](const auto& range) { return letter >= range.first && letter <= range.second; };
    return g_unichar_type(letter) == G_UNICODE_FORMAT || std::ranges::any_of(blanks, isIn);
}

std::string seen(const char* text)
{
    std::string seen;
    for (const char *letter = text, *next; *letter; letter = next) {
        next = g_utf8_next_char(letter);
        if (!isBlank(g_utf8_get_char(letter)))
            seen.append(letter, next);
    }
    return seen;
}

std::string foldedLetters(std::string_view text)
{
    // repairs invalid bytes, as the functions after this one could read past the end
    const Text valid(g_utf8_make_valid(text.data(), static_cast<gssize>(text.size())), g_free);
    const Text normal(g_utf8_normalize(valid.get(), -1, G_NORMALIZE_ALL), g_free);
    const Text small(g_utf8_casefold(normal.get(), -1), g_free);
    return seen(small.get());
}

} // namespace

std::string folded(std::string_view text)
{
    std::string name;
    if (isPlain(text)) // a quick way for ASCII: most names are, and whole lists of names are compared
        std::ranges::transform(text, std::back_inserter(name), g_ascii_tolower);
    else
        name = foldedLetters(text);
    name.erase(name.find_last_not_of(' ') + 1);
    name.erase(0, name.find_first_not_of(' '));
    return name;
}
