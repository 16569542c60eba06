#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"

#include <vector>

// A card that lies face up, with its prize
class LuckCardAward {
public:
    LuckCardAward() = default;
    explicit LuckCardAward(client::IoBuffer& buffer);

    int getSid() const { return m_sid; }
    int getCount() const { return m_count; }
    int getLocal() const { return m_local; } // the card's position, from 1

private:
    int m_sid = 0;
    int m_count = 0;
    int m_local = 0;
};

// The activity with six cards. The cards show their prizes until the player has them shuffled. Then he pays gems to turn them
// over.
class LuckCardActivity : public ActivityRecord {
public:
    using Cards = std::vector<LuckCardAward>;
    static constexpr int type = PromotionKind::SixCards;
    static constexpr int cards = 6;
    static constexpr int eventOver = 2499;

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;

    // These functions change the cards as the server's replies tell: `beginDeal` shuffles them, the others read new
    // prizes and the cards that were turned over.
    void beginDeal();
    void readNewPrizes(client::IoBuffer& reply);
    Cards readDrawn(client::IoBuffer& reply); // returns the cards that the player has just turned over

    bool getIsBeginDraw() const { return m_isBeginDraw; } // the cards are shuffled, and the player can turn them over
    const Cards& getCardPropArray() const { return m_cards; } // the cards that lie face up; before the shuffle, all
    const LuckCardAward* getCardProp(int position) const; // null while the card lies face down
    bool isRecordAllCard() const { return m_isBeginDraw && m_cards.size() == cards; }

    int getEndTime() const { return m_endTime; } // when the activity ends, by the server's clock
    int getFlushCount() const { return m_flushCount; } // how often new prizes can still be dealt; negative: no limit
    int getFlushPrice() const { return m_flushPrice; }
    int getDrawCardPrice() const { return m_drawCardPrice; }
    int getDrawAllCardPrice() const { return m_drawAllCardPrice; } // price of turning over all cards that lie face down

private:
    static Cards readCards(client::IoBuffer& buffer);
    void readPrices(client::IoBuffer& reply);

    Cards m_cards;
    bool m_isBeginDraw = false;
    int m_endTime = 0;
    int m_flushCount = 0;
    int m_flushPrice = 0;
    int m_drawCardPrice = 0;
    int m_drawAllCardPrice = 0;
};
