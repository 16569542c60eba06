#pragma once

#include "decor/TextInputBox.h"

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
