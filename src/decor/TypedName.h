#pragma once

#include "decor/TextInputBox.h"
#include "kit/str_kit.h"

#include <string>
#include <string_view>

// The name that a player has typed, without blanks around it: nobody sees them, and many keyboards add one
// behind each word.
inline std::string typedName(const TextInputBox& box)
{
    constexpr std::string_view blanks = " \t\r\n";
    const std::string text = box.getInputText();
    const std::size_t first = text.find_first_not_of(blanks);
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// Whether others would see anything of what he has typed.
inline bool hasTyped(const TextInputBox& box)
{
    const std::string text = str_kit::replace(box.getInputText(), "\\n", "\n"); // as it keeps its line breaks
    return text.find_first_not_of(" \t\r\n") != std::string::npos;
}
