/*
 * Keeps a running text of the events that a test's listener receives and lets the test wait for a
 * part of it. note() appends the code and the described values to `heard`, and hears() pumps the
 * network until the part turns up there.
 */
#include "stage/Witness.h"

#include "client/ActionEvent.h"
#include "stage/Pump.h"

namespace {

std::string describe(const engine::Object* value)
{
    if (const auto* exception = engine::as<const client::ServerException>(value))
        return exception->message;
    const auto* list = engine::as<const engine::Array>(value);
    if (!list)
        return engine::textOf(value);
    // Nested arrays keep their brackets: texts a and b, then an array with c, give "[a,b,[c]]".
    std::string items;
    for (const auto& item : *list)
        items += (items.empty() ? "" : ",") + describe(item.get());
    return "[" + items + "]";
}

} // namespace

void Witness::note(int code, std::initializer_list<const engine::Object*> values)
{
    heard += std::to_string(code);
    for (const engine::Object* value : values)
        heard += ":" + describe(value);
    heard += " ";
}

testing::AssertionResult Witness::hears(std::string_view part) const
{
    // Nothing here empties `heard`, so a part that was noted before the call counts at once.
    if (pumpUntil([&] { return heard.find(part) != std::string::npos; }))
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it has heard \"" << heard << "\"";
}
