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

// The name that a player has typed: nobody sees the blanks around it, and many keyboards add one behind each word.
inline std::string typedName(const TextInputBox& box) { return withoutBlanksAround(box.getInputText()); }

// Whether others would see anything of what he has typed.
inline bool hasTyped(const TextInputBox& box)
{
    return !withoutBlanksAround(str_kit::replace(box.getInputText(), "\\n", "\n")).empty(); // as it keeps its line breaks
}
