#pragma once

#include "game/shop/UserPropHandle.h"

class Island;

// Props that take time off what is under way: useless where nothing is.
class LimitUseHandler : public DefaultUseHandle {
public:
    static bool shortens(int sid) { return isForBuilding(sid) || isForResearch(sid) || isForShips(sid); }
    // Whether the player has one: for building work, or for what such a building makes
    static bool ownsForBuilding() { return owns(isForBuilding); }
    static bool ownsFor(int buildingType);
    void use(PropHandler& handler, int count) override;

private:
    static bool isForBuilding(int sid) { return sid == 2018 || sid == 2019; }
    static bool isForResearch(int sid) { return sid >= 2041 && sid <= 2043; }
    static bool isForShips(int sid) { return sid >= 2044 && sid <= 2046; }
    static bool owns(bool (*fits)(int sid));
    // The key of what speaks against it; null for nothing
    static const char* objectionTo(int sid, Island& island);
    static int secondsLeft(int sid, Island& island);
    static void useSure(PropHandler& handler, int count);
};
