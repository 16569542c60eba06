/*
 * Lists bags for sale, each with its price, remaining purchases and a running clock. The server's
 * answer fills m_bags, and show() rebuilds the list from it after each change: a new answer, a bag
 * that has run out of time, or a purchase. Buying goes through the cashier's check, then a
 * request, and bought() adjusts the count when the request reports back.
 */
#include "scene/activity/HotSellBagActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/HotSellBagActivity.h"
#include "game/activity/HotSellBagHandler.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "sample/RecordReader.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<HotSellBagActivityScene> hotSellBagActivityScene("HotSellBagActivityScene");

// Goes negative once the bag has ended, so callers have to allow for that.
int secondsLeft(const HotSellBagInfo& bag) { return bag.getEndTime() - client::currentRectifiedTimeSeconds(); }

} // namespace

bool HotSellBagActivityScene::init()
{
    if (!ActivityPage::init("HotSellBag", "promotion_bags.png"))
        return false;
    setText(Global::translate("HotSellBag_des"));
    countDown(HotSellBagActivity::type);
    schedule(&HotSellBagActivityScene::dropEnded, 1);
    askForBags();
    return true;
}

void HotSellBagActivityScene::askForBags() { ask(command(ActivityRequest::GetBags), ActivityRequest::GetBags); }

void HotSellBagActivityScene::read(client::IoBuffer& reply, int)
{
    // The number of bags is a single unsigned byte ahead of the records, so a reply holds at most
    // 255.
    m_bags = readRecords<HotSellBagInfo>(reply, reply.readUnsignedByte());
    // Highest sid first: 3, 9, 5 becomes 9, 5, 3.
    std::ranges::sort(m_bags, std::greater(), [](const Ref<HotSellBagInfo>& bag) { return bag->getSid(); });
    show();
}

void HotSellBagActivityScene::show() { showList(m_bags, this); }

void HotSellBagActivityScene::dropEnded()
{
    // The list is rebuilt only if a bag was dropped; otherwise it would be rebuilt every second.
    if (std::erase_if(m_bags, [](const Ref<HotSellBagInfo>& bag) { return secondsLeft(*bag) < 1; }) > 0)
        show();
}

void HotSellBagActivityScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        askForBags();
}

Ref<Node> HotSellBagActivityScene::createInfoNode(Object* item)
{
    enum { Buttons = 2, Time = 5, Name, Description, Price = 9, Count }; // nodes of hotSellBagNode.ccbi
    // The cast holds because showList() gets its items from m_bags. The handlers below copy this
    // reference, so the bag outlives its removal from m_bags while its row is still in use.
    Ref<HotSellBagInfo> bag(static_cast<HotSellBagInfo*>(item));
    Ref<Node> row = LayoutReader::read("hotSellBagNode.ccbi").root;
    const bool canBuy = bag->getBuyNum() > 0;
    auto* name = row->getChildByTag<Label>(Name);
    name->setString(bag->getName());
    fit(*name, 330);
    setLabel(*row, Description, bag->getDescription());
    setLabel(*row, Price, std::to_string(bag->getPriceGem()));
    auto* count = row->getChildByTag<Label>(Count);
    count->setString(Global::translate("hotSellBagBuyNum", bag->getBuyNum()));
    count->setColor(canBuy ? Color3 { 255, 255, 255 } : Global::globalRed);
    auto* button = row->getChildByPath<MenuItem>({ Buttons, 1 });
    button->setEnabled(canBuy);
    button->setHandler([this, bag](Object*) { buy(*bag); });
    // A row can still be shown for a moment after its bag has ended, and then the time stays at
    // zero instead of going negative.
    keepFresh(row, [bag](Node& shown) { setLabel(shown, Time, str_kit::getTimeString(std::max(secondsLeft(*bag), 0))); });
    return row;
}

void HotSellBagActivityScene::buy(const HotSellBagInfo& bag)
{
    // Without the cashier's consent no request is sent.
    if (!Cashier::maySpend(bag.getPriceGem()))
        return;
    make<HotSellBagHandler>(Callback<int>(this, &HotSellBagActivityScene::bought))->buy(bag.getSid());
}

void HotSellBagActivityScene::bought(int sid)
{
    // The bag is searched by sid because m_bags may have changed during the request. If the bag is
    // gone, no count changes. The count never drops below zero, and at zero the new row's button
    // is disabled.
    for (const Ref<HotSellBagInfo>& bag : m_bags)
        if (bag->getSid() == sid)
            bag->setBuyNum(std::max(bag->getBuyNum() - 1, 0));
    show();
    MainRequests::tellPower(29);
}
