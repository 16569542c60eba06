#include "kit/OneLine.h"

namespace {

constexpr std::string_view lineSeparator = "\u2028", paragraphSeparator = "\u2029";

// The length of the control character at the start of the text, or 0. Doesn't skip whole UTF-8 characters, so that no
// control character can hide behind an invalid byte.
std::size_t controlAtStart(std::string_view text)
{
    constexpr std::string_view first = "\u0080", last = "\u009F";
    const auto byte = static_cast<unsigned char>(text.front());
    if (byte < ' ' || byte == 0x7F)
        return 1;
    if (text.starts_with(lineSeparator) || text.starts_with(paragraphSeparator))
        return lineSeparator.size();
    const std::string_view two = text.substr(0, 2);
    return two == "\\n" || (two >= first && two <= last) ? 2 : 0;
}

} // namespace

std::string onOneLine(std::string_view text)
{
    std::string line;
    while (!text.empty()) {
        const std::size_t control = controlAtStart(text);
        line += control ? ' ' : text.front();
        text.remove_prefix(control ? control : 1);
    }
    return line;
}
