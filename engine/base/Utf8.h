/*
 * Finds character borders from the bytes' top bits, without checking that the text is valid. The
 * cuts are views into the caller's text.
 */
#pragma once

#include <algorithm>
#include <string_view>

// Counts and cuts UTF-8 texts by characters, not by bytes.
namespace engine::utf8 {

inline bool isStart(char byte) { return (byte & 0xC0) != 0x80; }
inline int count(std::string_view text) { return static_cast<int>(std::count_if(text.begin(), text.end(), isStart)); }

inline std::string_view first(std::string_view text, int characters)
{
    std::size_t end = 0;
    // With no characters left to take, this still collects continuation bytes, so first("éa", 1)
    // returns both bytes of "é".
    while (end < text.size() && (characters > 0 || !isStart(text[end])))
        characters -= isStart(text[end++]);
    return text.substr(0, end);
}

inline std::string_view last(std::string_view text)
{
    std::size_t start = text.size();
    while (start > 0 && !isStart(text[--start]))
        ;
    return text.substr(start);
}

} // namespace engine::utf8
