#include "game/shop/ServerCashier.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/ShopTerms.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/file/Settings.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/Certify.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <cstdlib>
#include <set>

using namespace engine;

namespace {

constexpr int actionCheck = 7000;
constexpr int checkVersion = 26;

using enum ReceiptResult::Result;

// Whether the player can still claim the gems that double those of his first purchase. getIsFirstRecharge may tell of
// this purchase only later.
bool haveFirstGems(bool countsAsFirst)
{
    bool isTaken = (Global::player->getFirstChargeCount() & 1) != 0;
    return !isTaken && (countsAsFirst || Global::player->getIsFirstRecharge());
}

bool isForPlayer(const std::string& order)
{
    constexpr std::string_view owner = "&role=";
    const std::size_t found = order.find(owner);
    return found != std::string::npos && std::atoi(order.c_str() + found + owner.size()) == Global::player->getId();
}

// Ids of purchases: each question to the server adds one, and the first answer about a purchase removes all its
// entries.
std::multiset<std::string>& unheard()
{
    static std::multiset<std::string> purchases;
    return purchases;
}

} // namespace

// Asks the server to deliver one purchase. Several checks can be under way, for instance after a start with undelivered
// purchases.
class ReceiptCheck : public Object, public OrderSender {
public:
    explicit ReceiptCheck(const PayReturnData& purchase)
        : m_purchase(purchase.third)
        , m_order(purchase.second)
    {
        std::string device;
        exthelper::read_decive_type(device);
        m_payload.writeByte(PaymentRequest::Deliver);
        m_payload.writeUtf(m_order);
        m_payload.writeUtf(purchase.first);
        m_payload.writeUtf(device);
        m_payload.writeInt(checkVersion);
    }
    void checkReceipt()
    {
        if (order(ServerPort::payment, m_payload, actionCheck))
            unheard().insert(m_purchase);
    }

private:
    void action(client::ActionEvent& event) override
    {
        auto* cashier = as<ServerCashier>(Cashier::instance());
        client::IoBuffer* reply = event.reply();
        if (!reply)
            return fail(event.errorMessage());
        if (reply->length() == 0)
            return;
        const bool wasAskedBefore = unheard().erase(m_purchase) > 1;
        if (Ref<PromptDialogLayer> notice = comesLater.lock())
            notice->close();
        switch (reply->readUnsignedByte()) {
        case Credited:
            return cashier->credit(*reply, m_purchase);
        case Refused:
            cashier->settle(*reply);
            return showDialog("cost_fail1");
        // The server has dealt with the purchase before, but its answer was lost. The device's store can forget the
        // purchase now.
        case Settled:
            PayHelper::Services().SetcheckReceiptComplate(m_purchase, true);
            cashier->settle(*reply);
            if (wasAskedBefore && isForPlayer(m_order))
                showDialog("cost_success1");
            return;
        }
    }

    // Tells the player that the purchase wasn't delivered. The game asks the server again after the next login.
    void fail(const std::string& reason) const
    {
        if (reason == "not_logged_in") // the player is about to log in, and then the game asks again
            return;
        if (reason != unanswered)
            return showDialogText(refusalText(reason));
        if (m_player.lock() == Global::player) {
            auto notice = PromptDialogLayer::create({}, Global::translate("cost_fail"));
            notice->show();
            comesLater = notice;
            return;
        }
        // The player has logged in since, but this check kept the game from asking about the purchase again. It does so
        // now.
        PayHelper::Services().ComplateOrder();
    }

    static inline Weak<PromptDialogLayer> comesLater; // tells the player to wait for what he has bought

    Weak<Player> m_player { Global::player.get() };
    std::string m_purchase; // the purchase's id in the store
    std::string m_order; // the order as the game has written it
    client::IoBuffer m_payload;
};

void ServerCashier::configer()
{
    if (cashier)
        return;
    auto made = make<ServerCashier>();
    cashier = made;
    PayHelper::Services().payListener = made.get(); // the store also reports purchases that an earlier start left undelivered
}

void ServerCashier::getAllProducts(const std::vector<std::string>& productIds)
{
    PayHelper::Services().RequestModifyProductesInfo(productIds, *this);
}

void ServerCashier::pay2Other(const std::string& payString, GemInfoItem*, const std::string&)
{
    constexpr int taken = 1;
    if (PayHelper::Services().RequestPay(payString, *this) != taken)
        showDialog("cost_fail1");
}

void ServerCashier::selectPay(OnPaySelected* listener) { PayHelper::Services().selectPay(listener); }

void ServerCashier::Invok(PayHelper*, PayReturnData* purchase) { Global::globalListenerList->changeO(nullptr, eventPaid, purchase); }

void ServerCashier::Invok(PayHelper*, Array* prices)
{
    if (prices && prices->size() > 0)
        Global::globalListenerList->changeO(nullptr, eventPrices, prices);
}

void ServerCashier::SetError(int, const char*) { showDialog("cost_fail1"); }

void ServerCashier::changeO(Object* source, int code, Object* object)
{
    Cashier::changeO(source, code, object);
    if (const auto* purchase = as<PayReturnData>(object); purchase && code == eventPaid)
        make<ReceiptCheck>(*purchase)->checkReceipt();
}

void ServerCashier::credit(client::IoBuffer& reply, const std::string& purchase)
{
    if (currentItem)
        exthelper::QikuCharge(std::atoi(currentItem->amountText.c_str()));
    long long gems = reply.readLongLong();
    long long allGems = reply.readLongLong();
    long long coins = reply.readLongLong();
    int kind = reply.readByte();
    if (reply.hasFailed())
        return;
    Global::player->setGemNum(gems);
    const int vipBefore = Global::player->getUser_state();
    Global::player->setMaxGemNum(allGems);
    Global::player->setHonourCoinNum(coins);
    saveReceipts();
    PayHelper::Services().SetcheckReceiptComplate(purchase, true);
    thank(kind, Global::player->getUser_state() > vipBefore);
    fire(Island::eventResources, this);
}

// Drops the receipt, since the server has dealt with it, whether it was worth something or not.
void ServerCashier::settle(client::IoBuffer& reply) { dropReceipt(reply.readUnsignedByte()); }

void ServerCashier::thank(int kind, bool hasRisen)
{
    if (kind < PaymentKind::GemPack || kind > PaymentKind::CoinPack)
        return;
    bool isCard = kind == PaymentKind::MonthCard;
    std::string text = Global::translate(isCard ? "buy_month_card" : "cost_success1");
    if (haveFirstGems(kind != PaymentKind::CoinPack))
        text += " " + Global::translate("first_gems_wait");
    if (hasRisen)
        text += " " + Global::translate("vip_reached", Global::player->getUser_state());
    bool isGuest = Settings::instance().getText("lastName").find(client::Certify::DEFAULT_ID) != std::string::npos;
    if (!isGuest)
        return PromptDialogLayer::tell(text);
    // Thanks a guest too, and asks him to bind his account: without his device he would lose what he has just bought.
    PromptDialogLayer::ask(text + "\n\n" + Global::translate(isCard ? "cost_buy_month_card" : "cost_success"), "confirm",
        { this, &ServerCashier::openBindAccountScene });
}

void ServerCashier::openBindAccountScene(Object*) { fire(eventBindAccount, this); }
