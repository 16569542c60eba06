/*
 * Leads a purchase from the player's choice to the payment, and guards what he spends. pay() lets
 * him choose a port if need be, thirdPay() sends the order, action() takes the server id from the
 * answer and fetches a serial number, and payOrder() hands the finished pay string to the
 * subclass. currentItem, serverId and payPort carry the purchase through these steps, so isAsking
 * keeps a second one out while the order is unanswered. Receipts live in a map that is written to
 * the settings at each change, so that they outlast the program.
 */
#include "game/shop/Cashier.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "engine/touch/TapSeries.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Serial91.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

#include <cstdlib>

using namespace engine;

namespace {

constexpr int actionOrder = 7001;

std::string settingOf(const char* key) { return Settings::instance().getText(key); }

// Encodes a value for the pay string, so that a separator in it can't shift the fields that say whose order it is.
std::string escaped(const std::string& value)
{
    std::string safe;
    for (char letter : value) {
        // The percent sign is encoded too, or a value that holds "%26" would read back as "&". For
        // example, "a&b" becomes "a%26b".
        if (std::string_view("%,&=?").find(letter) == std::string_view::npos)
            safe += letter;
        else
            safe += "%" + client::charHex({ &letter, 1 });
    }
    return safe;
}

void offer(const char* key, long long missing, void (Cashier::*open)(Object*))
{
    PromptDialogLayer::ask(Global::translate(key, missing), "buy", { Cashier::instance(), open });
}

// Whether the tap that is being handled may give this order. If it is one of a finger that goes on tapping and has ordered something
// else, the player is asked, and his "yes" presses the button again.
bool mayOrder(const std::string& question)
{
    if (TapSeries::instance().isMeant(question))
        return true;
    // The dialog keeps the button and checks it again, since it may be disabled by the time the
    // player answers.
    PromptDialogLayer::ask(question, "confirm", [question, pressed = TapSeries::instance().getButton()](Object*) {
        auto* button = as<MenuItem>(pressed.get());
        if (!button || !button->isEnabled())
            return toast("not_now");
        TapSeries::instance().agree(question, *button); // if the price has changed meanwhile, the button asks again
        button->activate(false);
    });
    // The order waits for the second press, so the caller must stop here.
    return false;
}

} // namespace

Cashier::Cashier()
{
    std::string kept = settingOf(RECEIPT_KEY);
    if (kept.empty())
        return;
    // Keys aren't stored: they are dealt out anew from receiptKey, so a key is good only while the
    // program runs.
    for (std::string& receipt : str_kit::split(kept, RECEIPT_SPLIT))
        receipts[getReceiptKey()] = std::move(receipt);
}

void Cashier::popDialog(long long cost) { offer("gemNotEnough", cost - Global::player->getGemNum(), &Cashier::openGemStore); }

bool Cashier::hasGems(long long cost)
{
    if (Global::player->getGemNum() >= cost)
        return true;
    cashier->popDialog(cost);
    return false;
}

bool Cashier::maySpend(long long cost)
{
    // A cost of 0 needs no question.
    return hasGems(cost) && (cost == 0 || mayOrder(Global::translate("officer_shop_request_buy_tip", cost)));
}

bool Cashier::maySpend(long long amount, const std::string& what, const std::string& target)
{
    return mayOrder(Global::translate("spend_sure", target, what, str_kit::getLongNumString(amount)));
}

void Cashier::popHonourDialog(long long cost)
{
    offer("honourNotEnough", cost - Global::player->getHonourCoinNum(), &Cashier::openHonourStore);
}

void Cashier::openGemStore(Object*) { openScreen("RechargeBorder"); }

void Cashier::openHonourStore(Object*) { openScreen("HonourRechargeBorder"); }

void Cashier::askForPrices()
{
    if (productLocal.empty())
        getAllProducts({ GemProducts::PRODUCT_LIST.begin(), GemProducts::PRODUCT_LIST.end() });
}

std::string Cashier::priceOf(const GemInfoItem& item) const
{
    auto local = productLocal.find(item.productId);
    return local == productLocal.end() ? Global::translate("buyGemsPrice", item.priceText) : local->second;
}

void Cashier::pay(const Ref<GemInfoItem>& item)
{
    if (isAsking)
        return;
    // Forgets the port of the last purchase; thirdPay takes -1 as the usual payment port.
    payPort = -1;
    currentItem = item;
    if (Global::player->getShowPay())
        selectPay(this);
    else
        thirdPay();
}

void Cashier::onSelect(int choice)
{
    payPort = choice == 1 ? ServerPort::otherPayment : ServerPort::payment;
    thirdPay();
}

void Cashier::unSelect() { logInfo("the player chose no way to pay"); }

void Cashier::thirdPay()
{
    // Not set before this point, so a player who closes the choice of port can start again at
    // once.
    isAsking = true;
    access(payPort == -1 ? ServerPort::payment : payPort,
        command(PaymentRequest::Order).number16(std::atoi(currentItem->amountText.c_str())).text("USD").byte(true), actionOrder);
}

void Cashier::action(client::ActionEvent& event)
{
    isAsking = false;
    // The :: is needed, since the member of the same name hides the free function.
    if (!event.reply()) // the order has failed before the player paid anything
        return wasLost(event) ? tellFailure() : ::tellFailure(event);
    // Read only to get past it: the server id comes after this number.
    event.reply()->readInt();
    serverId = event.reply()->readUtf();
    Serial91::setUrl(Global::theGameCenterAddress);
    // The serial number comes later, and payStringFor reads the player at that time, so without
    // this check the pay string would name the wrong one.
    auto payIfSame = [this, buyer = Global::player->getId()](int serial) {
        if (Global::player->getId() == buyer) // another player may have logged in meanwhile
            payOrder(serial);
    };
    make<Serial91>()->getSerialNum({ this, payIfSame }, { this, &Cashier::tellFailure });
}

void Cashier::payOrder(int serial) { pay2Other(payStringFor(serial), currentItem.get(), serverId); }

void Cashier::tellFailure() { showDialog("cost_fail1"); }

std::string Cashier::payStringFor(int serial) const
{
    std::vector<std::string> place = str_kit::split(serverId, "_");
    // With "2_15" the zone is 2 and the server 15; unless there are exactly two parts, the whole
    // id is the server.
    bool hasZone = place.size() == 2;
    std::string owner = "?gameid=1&server=" + (hasZone ? place[1] : serverId) + "&servername=" + escaped(settingOf("lastServer"))
        + "&account=" + escaped(LoginHandle::instance().getLoginAccount()) + "&role=" + std::to_string(Global::player->getId());
    if (hasZone)
        owner += "&zoneid=" + place[0];
    const char* showsPay = Global::player->getShowPay() ? "1" : "0";
    return std::to_string(serial) + "," + currentItem->productId + "," + currentItem->priceText + "," + showsPay + "," + owner + ","
        + escaped(Global::player->getName()) + "," + escaped(settingOf("lastLocal")) + "," + currentItem->amountText;
}

void Cashier::change(Object*, int code)
{
    if (code != LoginHandle::eventLoaded)
        return;
    isAsking = false; // requests of the former login get no answer any more
    PayHelper::Services().ComplateOrder();
}

void Cashier::changeO(Object*, int code, Object* object)
{
    const auto* texts = as<Array>(object);
    if (code != eventPrices || !texts)
        return;
    productLocal.clear();
    // Three texts make one entry: "a", "1.99", "USD" shows product a at "1.99 USD". One or two
    // left over are ignored.
    for (std::size_t i = 0; i + 2 < texts->size(); i += 3)
        productLocal[textOf(texts->at(i))] = textOf(texts->at(i + 1)) + " " + textOf(texts->at(i + 2));
}

int Cashier::saveReceipt(std::string_view data)
{
    int key = getReceiptKey();
    receipts[key] = settingOf("lastServer") + SERVER_NAME_SPLIT + settingOf("lastName") + SERVER_NAME_SPLIT + std::string(data);
    saveReceipts();
    return key;
}

void Cashier::saveReceipts() const
{
    std::string kept;
    // An empty receipt, such as splitting may leave after the last separator, isn't written back.
    for (const auto& [key, receipt] : receipts)
        if (!receipt.empty())
            kept += receipt + RECEIPT_SPLIT;
    Settings::instance().setText(RECEIPT_KEY, kept);
    // Flushed at once, so that a crash soon after a payment doesn't lose the receipt.
    Settings::instance().flush();
}

void Cashier::dropReceipt(int key)
{
    receipts.erase(key);
    saveReceipts();
}
