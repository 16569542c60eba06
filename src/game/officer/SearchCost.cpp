/*
 * Picks the prop and the amount that a search takes, by its grade, its number and what the bag
 * holds.
 */
#include "game/officer/SearchCost.h"

#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"

bool SearchCost::isMet() const { return Global::player->checkOwnProp(item, count); }

SearchCost SearchCost::of(bool isHigh, int searches)
{
    if (!isHigh)
        return { OfficerSystem::searchItem, searches };
    const SearchCost singles { OfficerSystem::highSearchItem, searches };
    if (searches == 1)
        return singles;
    if (OfficerSystem::instance().getIsFirstGetAdvanceSearch())
        return {};
    const SearchCost bundle { OfficerSystem::tenSearchesItem, 1 };
    // With 10 singles and no bundle prop it costs the 10; with neither, the bundle is named and
    // isMet() is false.
    return singles.isMet() && !bundle.isMet() ? singles : bundle;
}
