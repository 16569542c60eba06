#pragma once

#include "game/shop/Cashier.h"

// Sells gems in the device's store; the game server then credits what was bought.
class ServerCashier : public Cashier, public OnPayCompate, public OnModifyComplate {
public:
    static constexpr int eventBindAccount = 1112; // opens the form in which a guest binds his account

    // Makes the cashier; called once, when the game starts.
    static void configer();

    void getAllProducts(const std::vector<std::string>& productIds) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // Called by the device's store with its answers
    void Invok(PayHelper* sender, PayReturnData* purchase) override;
    void Invok(PayHelper* sender, engine::Array* prices) override;
    void SetError(int code, const char* message) override;

    void openBindAccountScene(engine::Object* = nullptr);

protected:
    void pay2Other(const std::string& payString, GemInfoItem* item, const std::string& serverId) override;
    void selectPay(OnPaySelected* listener) override;

private:
    friend class ReceiptCheck;

    void credit(client::IoBuffer& reply, const std::string& purchase);
    void settle(client::IoBuffer& reply);
    void thank(int kind, bool hasRisen);
};
