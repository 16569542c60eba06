#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"

// A board along which the player moves by dice that cost gems
class DiceActivity : public ActivityRecord, public DiceActivityRules {
public:
    static constexpr int type = PromotionKind::CaptainsDice;
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;

    static engine::Point getDiceActivityPointByStep(int step); // a step past the last square gives the last square

    const std::vector<int>& getDiceElementList() const { return m_elements; } // sids of what lies on the squares, in the board's order
    int getSingleGemCost() const { return m_singleGemCost; }
    int getTenGemCost() const { return m_tenGemCost; }
    int getEndTime() const { return m_endTime; } // when the activity ends, by the server's clock
    int getCurrentIndex() const { return m_currentIndex; } // number of the square on which the player stands
    void setCurrentIndex(int currentIndex) { m_currentIndex = currentIndex; }
    int getCurrentCnt() const { return m_currentCnt; } // throws that the player has made; getLimitCnt() is their limit
    void setCurrentCnt(int currentCnt) { m_currentCnt = currentCnt; }
    int getLimitCnt() const { return m_limitCnt; }

private:
    std::vector<int> m_elements;
    int m_singleGemCost = 0;
    int m_tenGemCost = 0;
    int m_endTime = 0;
    int m_currentIndex = 0;
    int m_currentCnt = 0;
    int m_limitCnt = 100;
};
