#pragma once

#include "client/IoBuffer.h"
#include "server/Catalog.h"

#include <array>
#include <map>
#include <utility>
#include <vector>

namespace practice {

class PlayerState;

struct EquipmentState {
    int uid = 0;
    int sid = 0;
    int exp = 0;
    bool isWorn = false;

    const Template& data() const;
    int level() const;
};

// What a player has for his ships: equipment, and what makes it better
struct ArmouryState {
    using Owner = PlayerState;

    int count(int sid) const; // of equipment, a material or an experience prop; doesn't count the pieces that ships wear
    std::map<std::pair<int, int>, int> bonuses() const; // the bonuses of the worn pieces, by ship type and attribute

    std::vector<EquipmentState> pieces;
    std::map<int, int> materials;
    std::map<int, int> expProps; // the sid of each experience prop, by its uid
    int lastUid = 0; // the last uid that a piece or an experience prop has got
    std::array<int, 6> rooms { 50, 50, 50, 50, 50, 50 }; // room for the pieces of each ship type, and last for experience props
    int mark = 100; // step of the workshop's tutorial; 100 once it is over
};

// Both work for pieces of equipment, materials and experience props, as the sid says.
void addEquipment(PlayerState& player, int sid, int count);
void removeEquipment(PlayerState& player, int sid, int count); // removes the least experienced pieces first
void writeEquipment(const PlayerState& player, client::IoBuffer& buffer, int now);
void outfit(PlayerState& player); // gives a veteran his equipment

} // namespace practice
