#pragma once

#include "client/ChangeListener.h"
#include "common/GemProducts.h"
#include "extHelper/PayHelper.h"
#include "game/core/OrderSender.h"

#include <map>
#include <string>
#include <vector>

// Sells gems for real money, and offers them wherever the player has too few for what he wants:
//   if (!Cashier::hasGems(cost))
//       return;
class Cashier : public engine::Object, public client::ChangeListener, public OrderSender, public OnPaySelected {
public:
    static constexpr int eventPrices = 1137;

    static constexpr const char* RECEIPT_KEY = "receiptKey";
    static constexpr const char* RECEIPT_SPLIT = "%";
    static constexpr const char* SERVER_NAME_SPLIT = ":";

    static Cashier* instance() { return cashier.get(); }

    // Offers to buy the missing gems. The caller checks first that the player can't pay this cost.
    void popDialog(long long cost);
    // Whether the player can pay this cost. If he can't, offers to buy the missing gems.
    static bool hasGems(long long cost);
    // The same for orders that take gems without a question. If the finger goes on tapping after another order or at another price,
    // this asks first, and presses the button again on "yes".
    static bool maySpend(long long cost);
    // The same for so much of something else, which the caller knows the player has. The target is what he gets for it.
    static bool maySpend(long long amount, const std::string& what, const std::string& target);
    void popHonourDialog(long long cost);
    void openGemStore(engine::Object* = nullptr);
    void openHonourStore(engine::Object* = nullptr);

    // Begins the purchase. Dialogs and events tell how it ends.
    void pay(const engine::Ref<GemInfoItem>& item);
    // Prices as the device's store shows them, by product id
    const std::map<std::string, std::string>& getProductLocal() const { return productLocal; }
    // The store's price, or the usual one until the store has told its own.
    std::string priceOf(const GemInfoItem& item) const;

    // Asks the device's store for its prices, unless they are known.
    void askForPrices();

    virtual void getAllProducts(const std::vector<std::string>& productIds) = 0;

    void onSelect(int choice) override;
    void unSelect() override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    static constexpr int eventPaid = 1059;

    Cashier();
    virtual void pay2Other(const std::string& payString, GemInfoItem* item, const std::string& serverId) = 0;
    virtual void selectPay(OnPaySelected* listener) = 0;

    // Keeps a receipt on the device. Returns the key by which dropReceipt removes it.
    int saveReceipt(std::string_view data);
    void saveReceipts() const;
    void dropReceipt(int key);

    static inline engine::Ref<Cashier> cashier;

    engine::Ref<GemInfoItem> currentItem;

private:
    static int getReceiptKey() { return receiptKey++; }

    void thirdPay();
    void payOrder(int serial);
    void tellFailure();
    std::string payStringFor(int serial) const;

    static inline int receiptKey = 0;

    std::map<int, std::string> receipts;
    std::map<std::string, std::string> productLocal;
    std::string serverId; // the server of the purchase, as the game server has named it
    int payPort = -1;
    bool isAsking = false; // whether the game server has still to say for which server the purchase is
};
