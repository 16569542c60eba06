#pragma once

#include "engine/base/Object.h"

// Something that the player has won from a box.
class Record : public engine::Object {
public:
    Record(int itemSid, int num, int boxNo, bool scorecardUsed)
        : itemSid(itemSid)
        , num(num)
        , boxNo(boxNo)
        , scorecardUsed(scorecardUsed)
    {
    }

    const int itemSid; // of whatever RewardLook::ofSid finds
    const int num;
    const int boxNo; // from 1; 0 where there is one kind of box only
    const bool scorecardUsed; // it counted for the alliance at once
};
