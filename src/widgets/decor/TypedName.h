#pragma once

#include "decor/TextInputBox.h"
#include "kit/str_kit.h"

#include <string>
#include <string_view>

inline std::string withoutBlanksAround(const std::string& text)
{
    constexpr std::string_view blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// The name that a player has typed, without blanks at both ends: nobody sees these, and many keyboards add one after
// each word.
inline std::string typedName(const TextInputBox& box) { return withoutBlanksAround(box.getInputText()); }

// Whether the player has typed anything but blanks and line breaks.
inline bool hasTyped(const TextInputBox& box)
{
    // the box writes line breaks as a backslash and an "n"
    return !withoutBlanksAround(str_kit::replace(box.getInputText(), "\\n", "\n")).empty();
}
