#pragma once

#include <set>
#include <string>
#include <vector>

// Those of the texts about the war between the alliances of all servers that are the same for every player
inline std::set<std::string> sayingsOfWar(const std::vector<std::string>& texts)
{
    std::set<std::string> all;
    for (const std::string& text : texts)
        for (const char* begin : { "Enrolled: ", "Unbeaten: ", "Power: ", "Server: ", "Result", "Rounds" })
            if (text.starts_with(begin))
                all.insert(text);
    return all;
}
