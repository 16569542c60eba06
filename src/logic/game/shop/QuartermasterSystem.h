#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

#include <vector>

// An offer of the quartermaster's shop, or of the shop for honour coins.
class ShopGood : public engine::Object {
public:
    int propId = 0; // the offer's id in the quartermaster's shop
    int propSid = 0;
    int propNum = 0; // how many props one purchase brings
    int surplusNum = 0; // how many of allNum the quartermaster still has
    int allNum = 0;
    int propPrice = 0; // in gems, or in honour coins
    bool buyState = false; // whether the player has bought the offer already

    // Compares what is sold, and for how much, since a new list may have replaced the objects.
    bool isSame(const ShopGood& other) const
    {
        return propSid == other.propSid && propNum == other.propNum && propPrice == other.propPrice;
    }
};

// Two shops whose goods change every few hours: the quartermaster takes gems, the other shop honour coins.
// QuartermasterHandler asks for the goods and buys them.
class QuartermasterSystem : public PlayerPart {
public:
    static constexpr int eventQuartermaster = 2723;
    static constexpr int eventHonourOpen = 2948;
    static constexpr int eventHonour = 2950;
    static constexpr int eventHonourUnanswered = 10411; // fired when the server didn't tell what is sold for honour coins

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

    // The shop's button shines until the player has looked at the newest goods. The device remembers that he has.
    bool hasSeenGoods() const;
    void noteSeenGoods() const;

private:
    int goodsEndAt() const { return m_quartermaster.isOpen ? m_quartermaster.flushTime : m_honour.flushTime; }

    Shop m_quartermaster;
    Shop m_honour;
    int m_honourPurchasesLeft = 0; // how often the player can still buy for honour coins before the goods change
};

extern const ForePort::Pushes quartermasterPushes;
