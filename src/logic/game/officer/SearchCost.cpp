/*
 * Picks the warrants that pay for a search and checks whether the player has them.
 */
#include "game/officer/SearchCost.h"

#include "common/ItemSid.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"

bool SearchCost::isMet() const { return Global::player->checkOwnProp(item, count); }

SearchCost SearchCost::of(bool isHigh, int searches)
{
    if (!isHigh)
        return { ItemSid::recruitingWarrant, searches };
    const SearchCost singles { ItemSid::sealedWarrant, searches };
    if (searches == 1)
        return singles;
    if (OfficerSystem::instance().getIsFirstGetAdvanceSearch())
        return {};
    const SearchCost bundle { ItemSid::bundleOfWarrants, 1 };
    // Singles are chosen if they suffice and no bundle is held. With neither, the cost names the
    // bundle.
    return singles.isMet() && !bundle.isMet() ? singles : bundle;
}
