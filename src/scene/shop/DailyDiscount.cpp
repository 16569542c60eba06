/*
 * Fills an activity page with an explanation, a countdown and the props on daily discount. The
 * list's entries hold just a kind and a sid; PropRow, which this class passes as the producer of
 * the rows, looks up prices and limits itself. The list is made anew when the discounts or the
 * player's data change.
 */
#include "scene/shop/DailyDiscount.h"

#include "client/ClientHelpers.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

using namespace engine;

bool DailyDiscount::init()
{
    if (!ActivityPage::init("dailyDiscount", "float_discount.png"))
        return false;
    std::string explanation = Global::translate("dailyDiscount_description_1");
    for (const char* key : { "dailyDiscount_description_2", "dailyDiscount_description_3", "dailyDiscount_description_4" })
        explanation += "\n" + Global::translate(key);
    setText(explanation);
    countDown([] { return Global::player->getDailyDiscountTime() - client::currentTimeSeconds(); });
    showProps();
    return true;
}

void DailyDiscount::showProps()
{
    ListItems items;
    for (const Ref<Prop>& prop : Global::player->getDailyDiscountPropList())
        items.push_back(make<PropEntry>(PropEntry::Daily, prop->getSid()));
    showList(items, this);
}

void DailyDiscount::change(Object*, int code)
{
    if (code == PlayerPushes::eventDailyDiscounts || code == LoginHandle::eventPlayerReplaced)
        showProps();
}
