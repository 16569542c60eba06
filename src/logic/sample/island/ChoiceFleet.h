#pragma once

#include "engine/base/Object.h"

#include <map>

// Ships that the player has placed in a slot.
class ChoiceFleet : public engine::Copying<ChoiceFleet, engine::Object> {
public:
    ChoiceFleet() = default;
    ChoiceFleet(int sid, int num, int tag)
        : sid(sid)
        , num(num)
        , tag(tag)
    {
    }

    int sid = 0;
    int num = 0;
    int chosen = 0; // how many ships the player has placed here; `num` is lower while there is no room for all of them
    int tag = 0; // the tag of the slot on the screen, 4 to 9
};

using FleetPreset = std::map<int, engine::Ref<ChoiceFleet>>; // by the slot's tag
