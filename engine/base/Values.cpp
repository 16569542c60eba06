/*
 * Converts value objects to text and reads dictionary entries through that text, so a number
 * stored as a String reads like a Double. The fallbacks stand in only for a missing or null entry,
 * not for one that can't be converted.
 */
#include "engine/base/Values.h"

#include <charconv>
#include <cstdlib>

namespace engine {

namespace {

std::string shortest(double number)
{
    char digits[32];
    auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
    return { digits, end };
}

} // namespace

std::string textOf(const Object* value)
{
    if (auto* text = as<const String>(value))
        return text->value;
    if (auto* number = as<const Integer>(value))
        return std::to_string(number->value);
    if (auto* number = as<const Long>(value))
        return std::to_string(number->value);
    if (auto* number = as<const Float>(value))
        return shortest(number->value);
    if (auto* number = as<const Double>(value))
        return shortest(number->value);
    if (auto* flag = as<const Bool>(value))
        return flag->value ? "true" : "false";
    return {};
}

std::string Dictionary::text(std::string_view key, std::string_view fallback) const
{
    Object* value = get(key);
    return value ? textOf(value) : std::string(fallback);
}

double Dictionary::number(std::string_view key, double fallback) const
{
    Object* value = get(key);
    if (!value)
        return fallback;
    // Must come before the conversion to text, since strtod reads "true" as 0.
    if (auto* truth = as<Bool>(value))
        return truth->value;
    // Reads a leading number: "12px" gives 12, "abc" gives 0.
    return std::strtod(textOf(value).c_str(), nullptr);
}

bool Dictionary::flag(std::string_view key, bool fallback) const
{
    Object* value = get(key);
    if (!value)
        return fallback;
    std::string text = textOf(value);
    return !text.empty() && text != "0" && text != "false" && text != "NO" && text != "no";
}

} // namespace engine
