/*
 * Finds a handler in a list by its name, ignoring the case of ASCII letters; the first match wins,
 * and an unknown name gives an empty handler.
 */
#include "engine/layout/SelectorResolver.h"

#include <algorithm>

namespace engine {

namespace {

char lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

bool isSameName(std::string_view a, std::string_view b)
{
    // With both ends given, names of different lengths are unequal.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return lower(x) == lower(y); });
}

} // namespace

MenuItem::Handler SelectorResolver::handlerNamed(std::string_view name, Handlers handlers)
{
    for (const auto& [known, handler] : handlers)
        if (isSameName(known, name))
            return handler;
    return {};
}

} // namespace engine
