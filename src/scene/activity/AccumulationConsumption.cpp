/*
 * Lists the player's Accumulation entries, one row each, with a button to claim those that are
 * due. Pushes about spent gems or a replaced player refill the list. Once no entries remain, the
 * page takes its promotion off the shared list, announces that and closes. A row keeps its own
 * entry and works out its state from that and from the promotion's remaining time.
 */
#include "scene/activity/AccumulationConsumption.h"

#include "classLoad/ClassLoader.h"
#include "engine/layout/LayoutReader.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "kit/str_kit.h"
#include "sample/campaign/Accumulation.h"
#include "sample/role/Player.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<AccumulationConsumption> accumulationConsumption("AccumulationConsumption");

// These are child tags and have to match the layout. Counting on from Percentage = 8, Spent is 9,
// Back 10 and Caption 11.
enum Part { Buttons = 5, Percentage = 8, Spent, Back, Caption, State = 13 }; // nodes of consumptionNode.ccbi

void showState(Node& row, const Accumulation& entry)
{
    // An entry whose state is set doesn't wait for the promotion to end. With 0 seconds left and a
    // current number of 40 it can be claimed; with a number of 0 it reads as ended and shows no
    // button.
    const int left = entry.getState() ? 0 : EfficientPromotionsHandler::secondsLeft(AccumulationConsumption::promotion);
    const bool canClaim = left < 1 && entry.getCurrentNum() > 0;
    setLabel(row, State,
        left > 0 ? Global::translate("costTime1", str_kit::getTimeString(left))
                 : Global::translate(canClaim ? "accumulationConsumption_end" : "Promotions_End"));
    row.getChildByPath({ Buttons, 1 })->setVisible(canClaim);
    row.getChildByTag(Caption)->setVisible(canClaim);
}

} // namespace

bool AccumulationConsumption::init()
{
    if (!ActivityPage::init("accumulationConsumption", "promotion_spent.png"))
        return false;
    // The text has to stand before the list is made, because the list takes its size from the room
    // below the text.
    setText(Global::translate("accumulationConsumption_des"));
    createScrollView();
    return true;
}

void AccumulationConsumption::createScrollView() { showList(Global::player->getAccumulationConsumptionArray(), this); }

void AccumulationConsumption::change(Object*, int code)
{
    if (code != PlayerPushes::eventGemsSpent && code != LoginHandle::eventPlayerReplaced)
        return;
    createScrollView();
    if (!Global::player->getAccumulationConsumptionArray().empty())
        return;
    // The entry goes before the event is fired, so that whoever listens finds the array already
    // without this promotion.
    std::erase_if(EfficientPromotionsHandler::m_promotionArray, [](const auto& one) { return one->getId() == promotion; });
    fire(EfficientPromotionsHandler::eventReplaced);
    close();
}

Ref<Node> AccumulationConsumption::createInfoNode(Object* item)
{
    // The row's refresh function holds this reference, so the entry outlives a replacement of the
    // player's array for as long as that function exists.
    Ref<Accumulation> entry(static_cast<Accumulation*>(item));
    Ref<Node> row = LayoutReader::read("consumptionNode.ccbi").root;
    setLabel(*row, Percentage, Global::translate("consumption_percentage1", entry->getPercentage()));
    setLabel(*row, Spent, std::to_string(entry->getCurrentNum()));
    setLabel(*row, Back, std::to_string(entry->getTotalNum()));
    row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([sid = entry->getSid()](Object*) {
        make<ActivityAwardHandler>()->getConsumptionAward(sid);
    });
    keepFresh(row, [entry](Node& shown) { showState(shown, *entry); });
    return row;
}
