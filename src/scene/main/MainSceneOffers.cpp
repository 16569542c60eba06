// The main screen's dialogs with offers and advice: another building queue, VIP levels, binding the account, reinforcements.

#include "common/PortRules.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/main/BuildQueueHandler.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/ClosesWithDay.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/GuideAwardTip.h"
#include "scene/main/MainScene.h"
#include "scene/main/ReinforcementsPopup.h"

#include <algorithm>

using namespace engine;

namespace {

// The price of the building queue with this number; 0 if it isn't for sale
int priceOfQueue(int number)
{
    // The list holds pairs: a queue number, then its price. With {3, 50, 4, 90}, number 4 matches
    // at i = 2 and gives 90. The condition i + 1 < size also keeps the loop from reading past the
    // end of an empty list or one of odd length.
    const std::vector<int>& prices = Player::BUILD_QUEUE_PRICE;
    for (std::size_t i = 0; i + 1 < prices.size(); i += 2)
        if (prices[i] == number)
            return prices[i + 1];
    return 0;
}

// Offers the first VIP level that allows one more building queue; empty if no level does.
std::string offerOfAnotherCrew()
{
    // The index is the VIP level and the value is how many queues that level allows. With {2, 2,
    // 3} and level 0, level 1 allows no more than now and is passed over, so the text names vip_2.
    // The price in the text is that of the queue after those the player owns, whatever the level
    // allows. At the last level the loop doesn't run and the result is empty.
    const std::vector<int>& allowances = Player::VIP4BUILD_QUEUE;
    int level = Global::player->getUser_state();
    int allowed = Global::valueAtIndex(allowances, level);
    for (int higher = level + 1; higher < static_cast<int>(allowances.size()); ++higher)
        if (allowances[static_cast<std::size_t>(higher)] > allowed)
            return Global::translate("needVipContent", Global::translate("vip_" + std::to_string(higher)),
                priceOfQueue(Global::player->getIsland()->getBuildingProcessNum() + 1));
    return {};
}

// The text of the yes button comes in translated, but no is a translation key. The no button has
// an empty handler, so choosing it starts nothing here.
void ask(const std::string& title, const std::string& text, const DialogButton& yes, const char* no)
{
    auto dialog = PromptDialogLayer::create(title, text, yes, { Global::translate(no), {}, nullptr });
    closeWithDay(*dialog); // a crew that the player has hired on another device makes the next one more expensive
    dialog->show();
}

void offerVipLevels(const std::string& text)
{
    auto showLevels = [](Object*) { ::openScreen("RechargeBorder", make<Bool>(true).get()); };
    ask({}, text, { Global::translate("readVip"), showLevels, nullptr }, "cancelText");
}

} // namespace

// Picks one answer in a fixed order: nothing left to build, a queue for sale at the present VIP
// level, the upper limit reached, or a higher VIP level. The reason must be translated already and
// end with a space, because it is joined directly to the text of the offer.
void MainScene::needBuyBuildQueue(const std::string& reason)
{
    if (Global::player->getIsland()->isComplete())
        return showDialog("all_buildings_highest");
    int allowed = Global::valueAtIndex(Player::VIP4BUILD_QUEUE, Global::player->getUser_state());
    int owned = Global::player->getIsland()->getBuildingProcessNum();
    if (owned < allowed) {
        // Queues are bought in order, so a player with 2 of 3 allowed queues is quoted the price
        // of number 3. A price of 0 means that this number isn't for sale, and the player is told
        // that he has the maximum.
        int price = priceOfQueue(owned + 1);
        if (!price)
            return showDialog("buidQueueMax");
        return ask(Global::translate("buyQueueTitle"), reason + Global::translate("buyQueueContent", price),
            { Global::translate("buyQueueOK"), { this, &MainScene::buyBuildingQueue }, nullptr }, "buyQueueCancel");
    }
    // At this limit a higher VIP level can't bring another queue, so the check comes before the
    // VIP offer.
    if (allowed >= PortRules::mostBuildQueues)
        return showDialog("buidQueueMax");
    if (std::string offer = offerOfAnotherCrew(); !offer.empty())
        ask({}, offer, { Global::translate("needVipCost"), { this, &MainScene::showVip }, nullptr }, "buyQueueCancel");
}

void MainScene::buyBuildingQueue() { make<BuildQueueHandler>()->buy(); }

// Unlike in needBuyBuildQueue, the reason is a translation key here. It decides the path too:
// "build_deque_prompt" leads to the VIP levels, any other key to buying a queue.
void MainScene::tellFullQueue(const std::string& reason)
{
    if (reason != "build_deque_prompt")
        return needBuyBuildQueue(Global::translate(reason) + " "); // the player's VIP level lets him buy another queue
    std::string offer = offerOfAnotherCrew();
    if (offer.empty())
        return showDialog("DequeFullMaxVip");
    offerVipLevels(Global::translate(reason) + " " + offer);
}

void MainScene::offerVip() { offerVipLevels(Global::translate("produce deque is full")); }

void MainScene::showVip() { ::openScreen("RechargeBorder"); }

void MainScene::onlineRewardsTips()
{
    PromptDialogLayer::create(
        Global::translate("energy_delivery"), Global::translate("energy_deliver_instructions", Global::player->getEnergyValue()))
        ->show();
}

void MainScene::recommendBinding(const std::string& text, const char* button, bool isOnlyChoice)
{
    auto dialog = PromptDialogLayer::create({}, text, { Global::translate(button), { this, &MainScene::openBindAcount }, nullptr },
        { Global::translate("cancelText"), {}, nullptr });
    if (isOnlyChoice)
        dialog->showSingleButton();
    dialog->show(ZOrder::curtain); // other dialogs open above it
}

void MainScene::openBindAcount()
{
    // A link that has been set takes the place of the game's own screen for binding.
    if (Global::linkUtf.empty())
        ::openScreen("OptBindAccountScene");
    else
        exthelper::OpenURL(Global::linkUtf);
}

void MainScene::createReinforcements(bool isFirst)
{
    // The tag marks the popup among the children, so a second call while it is there adds no
    // other.
    if (!Global::player->getIsReinforcements() || getChildByTag(ReinforcementsPopup::tag))
        return;
    const auto icons = m_floating->getChildren();
    auto button = std::ranges::find_if(icons, [](const Ref<Node>& icon) { return as<ReinforcementsNode>(icon) != nullptr; });
    // The found button is read only if isFirst is true. In that case a ReinforcementsNode must
    // already be among the floating nodes; otherwise the popup gets null and the search result
    // doesn't matter.
    addChild(ReinforcementsPopup::create(isFirst ? button->get() : nullptr), 10, ReinforcementsPopup::tag);
}

void MainScene::showGuideAwardTips() { GuideAwardTip::create()->show(); }
