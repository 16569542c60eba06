#pragma once

#include "common/ItemSid.h"
#include "game/shop/UserPropHandle.h"

class Island;

// Props that shorten construction, research or shipbuilding. If nothing of the kind is under way, the player is told so
// and keeps the prop.
class LimitUseHandler : public DefaultUseHandle {
public:
    static bool shortens(int sid) { return ItemSid::isForBuilding(sid) || ItemSid::isForResearch(sid) || ItemSid::isForShips(sid); }
    static bool ownsForBuilding() { return owns(ItemSid::isForBuilding); }
    // Whether the player owns a prop that shortens what this type of building makes.
    static bool ownsFor(int buildingType);
    void use(PropHandler& handler, int count) override;

private:
    static bool owns(bool (*fits)(int sid));
    // The key of the text that says why the prop would be useless now; null if it is useful.
    static const char* objectionTo(int sid, Island& island);
    static int secondsLeft(int sid, Island& island);
    static void useSure(PropHandler& handler, int count);
};
