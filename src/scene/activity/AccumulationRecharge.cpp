/*
 * Shows the reward steps for bought gems and lets the player claim those he has reached. Each step
 * becomes one row, which offers the shop, a claim or nothing, depending on the step's state and
 * numbers. The list is sorted and filled again when gems are bought or the player is replaced.
 */
#include "scene/activity/AccumulationRecharge.h"

#include "classLoad/ClassLoader.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/shop/Cashier.h"
#include "sample/campaign/Accumulation.h"
#include "sample/role/Player.h"
#include "scene/activity/ActivityRow.h"

#include <algorithm>

using namespace engine;

namespace {
Delegating<AccumulationRecharge> accumulationRecharge("AccumulationRecharge");
}

bool AccumulationRecharge::init()
{
    if (!ActivityPage::init("accumulationRecharge", "promotion_treasure.png"))
        return false;
    setText(Global::translate("recharge_des_1") + "\n" + Global::translate("recharge_des_2") + "\n" + Global::translate("recharge_des_3"));
    // The countdown makes the text panel higher, so it has to start before show() creates the
    // list, whose size is fixed from then on.
    countDown(promotion);
    show();
    return true;
}

void AccumulationRecharge::change(Object*, int code)
{
    if (code == PlayerPushes::eventGemsBought || code == LoginHandle::eventPlayerReplaced)
        show();
}

void AccumulationRecharge::show()
{
    auto steps = Global::player->getAccumulationRechargeArray();
    // False sorts before true, so open steps come first, and within each group the lower sid. If 1
    // is taken and 2 and 3 are open, the order is 2, 3, 1.
    std::ranges::sort(steps, {}, [](const Ref<Accumulation>& step) { return std::pair(!step->getState(), step->getSid()); });
    showList(steps, this);
}

Ref<Node> AccumulationRecharge::createInfoNode(Object* item)
{
    auto& step = *static_cast<Accumulation*>(item);
    // Here a set state means that the reward has not been taken yet.
    const bool isOpen = step.getState();
    auto row = ActivityRow::create(Global::translate("accumulationRecharge_1", step.getTotalNum()), step.getAward());
    if (isOpen)
        row->setProgress(step.getCurrentNum(), step.getTotalNum());
    if (!isOpen)
        row->tellTaken();
    else if (step.getCurrentNum() < step.getTotalNum())
        row->offerWay("charge_Now", [](Object*) { Cashier::instance()->openGemStore(); });
    else
        row->offerClaim([sid = step.getSid()](Object*) { make<ActivityAwardHandler>()->getRechargeAward(sid); });
    return row;
}
