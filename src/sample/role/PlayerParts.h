#pragma once

#include "sample/role/PlayerPart.h"

#include <map>
#include <string_view>

// The parts that one player has so far.
class PlayerParts {
public:
    PlayerPart& get(std::type_index kind, engine::Ref<PlayerPart> (*create)());
    // A new one of the class with this name, from its record in the player's block.
    void read(std::string_view className, client::IoBuffer& buffer);
    void takeOver(const PlayerParts& before);

private:
    struct Entry {
        engine::Ref<PlayerPart> part;
        bool hasRecord = false;
    };
    std::map<std::type_index, Entry> m_parts;
};
