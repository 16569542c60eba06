#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

using FormatArgument = std::variant<long long, unsigned long long, double, std::string_view>;

std::string formatArguments(std::string_view format, std::initializer_list<FormatArgument> arguments);

namespace detail {
template <class T> FormatArgument formatArgument(const T& value)
{
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<double>(value);
    else if constexpr (std::is_enum_v<T> || std::is_signed_v<T> || std::is_same_v<T, bool>)
        return static_cast<long long>(value);
    else if constexpr (std::is_unsigned_v<T>)
        return static_cast<unsigned long long>(value);
    else
        return std::string_view(value);
}
} // namespace detail

// Formats as printf does, but with a format that may come from a translation: where the placeholders
// don't fit the values, the text is returned as it stands.
template <class... Args> std::string formatText(std::string_view format, const Args&... arguments)
{
    return formatArguments(format, { detail::formatArgument(arguments)... });
}

} // namespace engine
