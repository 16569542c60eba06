/*
 * Sends the server a request for officer chips, at once if the search costs nothing, otherwise
 * only if Cashier::maySpend() agrees to the cost.
 */
#include "scene/officer/OrderSearch.h"

#include "game/core/Global.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/SearchCost.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"

void orderSearch(bool isHigh, int count)
{
    const SearchCost cost = SearchCost::of(isHigh, count);
    if (cost.count == 0 || Cashier::maySpend(cost.count, RewardLook::ofSid(cost.item).name, Global::translate("officer_search_num", count)))
        engine::make<OfficerHandler>()->sendGetOfficerChipRequestToServer(isHigh, count);
}
