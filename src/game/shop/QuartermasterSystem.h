#pragma once

#include "engine/base/Object.h"
#include "game/core/ForePort.h"
#include "game/core/OrderSender.h"

#include <vector>

// What one of the two shops sells.
class ShopGood : public engine::Object {
public:
    int propId = 0; // in the quartermaster's shop
    int propSid = 0;
    int propNum = 0; // that one purchase brings
    int surplusNum = 0; // what is left of the quartermaster's stock
    int allNum = 0;
    int propPrice = 0; // in gems, or in honour coins
    bool buyState = false; // the player has it already
};

// Two shops whose goods change every few hours: the quartermaster takes gems, the other one honour coins.
class QuartermasterSystem : public engine::Object, public OrderSender {
public:
    static constexpr int eventQuartermaster = 2723;
    static constexpr int eventHonourOpen = 2948;
    static constexpr int eventLoaded = 2949;
    static constexpr int eventHonour = 2950;

    struct Shop {
        bool isOpen = false;
        int flushTime = 0; // when new goods come, by the server's clock
        std::vector<engine::Ref<ShopGood>> goods;
    };

    // Of the player who is logged in
    static QuartermasterSystem& instance();

    void bytesRead(client::IoBuffer* buffer);
    void bytesReadQuartermasterData(client::IoBuffer* buffer);
    void bytesReadHonourData(client::IoBuffer* buffer);

    const Shop& getQuartermaster() const { return m_quartermaster; }
    const Shop& getHonour() const { return m_honour; }
    void setHonourOpenState(bool isOpen) { m_honour.isOpen = isOpen; }
    int getHonourOverplusBuyTimes() const { return m_honourPurchasesLeft; }

    void getQuartermasterProps();
    void getHonourShopProps();
    void buyQuartermasterProp(const ShopGood& good);
    void buyHonourShopProp(const ShopGood& good);
    void action(client::ActionEvent& event) override;

private:
    Shop m_quartermaster;
    Shop m_honour;
    int m_honourPurchasesLeft = 0; // until the goods change
    int m_honourSid = 0; // of what is being bought
};

extern const ForePort::Pushes quartermasterPushes;
