#pragma once

#include <charconv>
#include <string_view>

// Calls visit with each piece between separators, without copying the text. A separator at the start or the end makes
// no empty piece, but two in a row do. A text without a separator is a single piece, even if it is empty.
template <class Visit> void forEachPiece(std::string_view text, std::string_view separator, Visit visit)
{
    std::size_t end = separator.empty() ? text.npos : text.find(separator);
    if (end == text.npos)
        return visit(text);
    std::size_t start = 0;
    for (; end != text.npos; end = text.find(separator, start)) {
        if (end > 0)
            visit(text.substr(start, end - start));
        start = end + separator.size();
    }
    if (start < text.size())
        visit(text.substr(start));
}

// Reads the number at the start of a text; 0 if there is none.
template <class T> T numberIn(std::string_view text)
{
    while (!text.empty() && std::string_view(" +\t\n\r").find(text.front()) != text.npos)
        text.remove_prefix(1);
    T value {};
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}
