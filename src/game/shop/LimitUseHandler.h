#pragma once

#include "game/shop/UserPropHandle.h"

class Island;

// Props that shorten construction, research or shipbuilding. If nothing of the kind is under way, the player is told so
// and keeps the prop.
class LimitUseHandler : public DefaultUseHandle {
public:
    static bool shortens(int sid) { return isForBuilding(sid) || isForResearch(sid) || isForShips(sid); }
    // Whether the player owns a prop that shortens construction.
    static bool ownsForBuilding() { return owns(isForBuilding); }
    // Whether the player owns a prop that shortens what this type of building makes.
    static bool ownsFor(int buildingType);
    void use(PropHandler& handler, int count) override;

private:
    static bool isForBuilding(int sid) { return sid == 2018 || sid == 2019; }
    static bool isForResearch(int sid) { return sid >= 2041 && sid <= 2043; }
    static bool isForShips(int sid) { return sid >= 2044 && sid <= 2046; }
    static bool owns(bool (*fits)(int sid));
    // The key of the text that says why the prop would be useless now; null if it is useful.
    static const char* objectionTo(int sid, Island& island);
    static int secondsLeft(int sid, Island& island);
    static void useSure(PropHandler& handler, int count);
};
