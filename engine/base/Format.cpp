/*
 * Formats with fmt's printf rules, then settles each "(s)" by the number before it. A mismatch
 * that fmt throws on is logged, and the format comes back with its marks untouched.
 */
#include "engine/base/Format.h"

#include "engine/base/Log.h"

#include <fmt/args.h>
#include <fmt/printf.h>

#include <cstring>

namespace engine {

namespace {

constexpr std::string_view pluralMark = "(s)";

// Turns "(s)", as in "%d gem(s)", into "s", or into nothing if the number before it is 1.
std::string withPlurals(std::string text)
{
    for (std::size_t mark = text.find(pluralMark); mark != std::string::npos; mark = text.find(pluralMark, mark)) {
        std::size_t last = text.find_last_of("0123456789", mark);
        // Only a "1" that stands alone counts as one: "1 gem(s)" becomes "1 gem", but "21 gem(s)"
        // and "0.1 gem(s)" get the "s", as does a text without digits.
        bool isOne = last != std::string::npos && text[last] == '1' && (last == 0 || !std::strchr("0123456789.,", text[last - 1]));
        text.replace(mark, pluralMark.size(), isOne ? "" : "s");
    }
    return text;
}

} // namespace

std::string formatArguments(std::string_view format, std::initializer_list<FormatArgument> arguments)
{
    fmt::dynamic_format_arg_store<fmt::printf_context> store;
    for (const FormatArgument& argument : arguments)
        std::visit([&store](auto value) { store.push_back(value); }, argument);
    try {
        std::string text
            = fmt::vsprintf(fmt::string_view(format.data(), format.size()), fmt::basic_format_args<fmt::printf_context>(store));
        // Looks for the mark in the format, so a "(s)" that only an argument brings in stays.
        return format.find(pluralMark) == std::string_view::npos ? text : withPlurals(std::move(text));
    } catch (const std::exception& error) {
        logWarning("a text doesn't fit its values (%s): %.*s", error.what(), static_cast<int>(format.size()), format.data());
        return std::string(format);
    }
}

} // namespace engine
