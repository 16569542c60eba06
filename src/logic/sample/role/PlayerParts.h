#pragma once

#include "sample/role/PlayerPart.h"

#include <map>
#include <string_view>

// The parts of one player that have been used or read so far.
class PlayerParts {
public:
    PlayerPart& get(std::type_index kind, engine::Ref<PlayerPart> (*create)());
    // Makes a part of the class with this name, and lets it read its record.
    void read(std::string_view className, client::IoBuffer& buffer);
    void takeOver(const PlayerParts& before);

private:
    struct Entry {
        engine::Ref<PlayerPart> part;
        bool hasRecord = false;
    };
    std::map<std::type_index, Entry> m_parts;
};
