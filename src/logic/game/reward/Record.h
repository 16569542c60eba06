#pragma once

#include "engine/base/Object.h"

// A prize that the player has won from a box
class Record : public engine::Object {
public:
    Record(int itemSid, int num, int boxNo, bool scorecardUsed)
        : itemSid(itemSid)
        , num(num)
        , boxNo(boxNo)
        , scorecardUsed(scorecardUsed)
    {
    }

    const int itemSid; // sid of anything that RewardLook::ofSid knows
    const int num;
    const int boxNo; // the box's number from 1; 0 if there is only one kind of boxes
    const bool scorecardUsed; // whether the prize was a scorecard that was used for the alliance at once
};
