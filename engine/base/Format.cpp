#include "engine/base/Format.h"

#include "engine/base/Log.h"

#include <fmt/args.h>
#include <fmt/printf.h>

namespace engine {

std::string formatArguments(std::string_view format, std::initializer_list<FormatArgument> arguments)
{
    fmt::dynamic_format_arg_store<fmt::printf_context> store;
    for (const FormatArgument& argument : arguments)
        std::visit([&store](auto value) { store.push_back(value); }, argument);
    try {
        return fmt::vsprintf(fmt::string_view(format.data(), format.size()), fmt::basic_format_args<fmt::printf_context>(store));
    } catch (const std::exception& error) {
        logWarning("a text doesn't fit its values (%s): %.*s", error.what(), static_cast<int>(format.size()), format.data());
        return std::string(format);
    }
}

} // namespace engine
