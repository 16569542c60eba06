#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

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

    // A new list may have come meanwhile.
    bool isSame(const ShopGood& other) const
    {
        return propSid == other.propSid && propNum == other.propNum && propPrice == other.propPrice;
    }
};

// Two shops whose goods change every few hours: the quartermaster takes gems, the other one honour coins.
// QuartermasterHandler asks for them and buys.
class QuartermasterSystem : public PlayerPart {
public:
    static constexpr int eventQuartermaster = 2723;
    static constexpr int eventHonourOpen = 2948;
    static constexpr int eventHonour = 2950;
    static constexpr int eventHonourUnanswered = 10411; // nobody has told what is sold for honour coins

    struct Shop {
        bool isOpen = false;
        int flushTime = 0; // when new goods come, by the server's clock
        std::vector<engine::Ref<ShopGood>> goods;
    };

    static QuartermasterSystem& instance() { return ofPlayer<QuartermasterSystem>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void bytesReadQuartermasterData(client::IoBuffer* buffer);
    void bytesReadHonourData(client::IoBuffer* buffer);

    const Shop& getQuartermaster() const { return m_quartermaster; }
    const Shop& getHonour() const { return m_honour; }
    void setHonourOpenState(bool isOpen) { m_honour.isOpen = isOpen; }
    int getHonourOverplusBuyTimes() const { return m_honourPurchasesLeft; }
    void noteHonourPurchase(const ShopGood& bought);

    // Its button shines until the player has looked at the newest goods. The device remembers it.
    bool hasSeenGoods() const;
    void noteSeenGoods() const;

private:
    int goodsEndAt() const { return m_quartermaster.isOpen ? m_quartermaster.flushTime : m_honour.flushTime; }

    Shop m_quartermaster;
    Shop m_honour;
    int m_honourPurchasesLeft = 0; // until the goods change
};

extern const ForePort::Pushes quartermasterPushes;
