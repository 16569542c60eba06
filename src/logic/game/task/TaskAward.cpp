/*
 * Turns flat lists of text fields into rewards ready for display, three fields to a reward; one or
 * two left over at the end are ignored.
 */
#include "game/task/TaskAward.h"

#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

#include <cstdlib>

namespace {

// With an experience table of three levels, "10:20:30" gives "20" at level 2. A list of any other
// length isn't split by level.
std::string amountOf(const std::string& name, const std::string& text)
{
    std::vector<std::string> byLevel = str_kit::split(text, ":");
    bool isList = byLevel.size() > 1 && byLevel.size() == Role::getExpArray().size();
    const std::string& amount = isList ? *Global::objectAtIndex(byLevel, Global::player->getLevel() - 1) : text;
    return name == "sample_general_exp" ? amount : str_kit::getLongNumString(std::strtoll(amount.c_str(), nullptr, 10));
}

} // namespace

std::vector<TaskAward> TaskAward::listOf(const std::vector<std::string>& fields)
{
    std::vector<TaskAward> awards;
    for (std::size_t i = 0; i + 2 < fields.size(); i += 3)
        awards.push_back({ Global::translate(fields[i]), amountOf(fields[i], fields[i + 1]), fields[i + 2] });
    return awards;
}
