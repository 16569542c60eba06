#pragma once

#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <vector>

// A lottery that is on for a while. Each draw has its own price, and wins that price times one of fourteen multipliers.
class LotteryROA_Manager : public PlayerPart {
public:
    static constexpr int eventOver = 2960;

    // The player's own lottery. The lottery that is on for everybody is in LotteryActivity.
    static LotteryROA_Manager& instance() { return ofPlayer<LotteryROA_Manager>(); }
    void bytesRead(client::IoBuffer& buffer) override;
    // Reads the lottery anew, without its end and the number of draws made.
    void bytesRead_flush(client::IoBuffer& buffer);

    bool isOn() const;
    // The price of the next draw; once no draw is left, the price of the last one
    int getCost() const;
    // What the next draw wins if the wheel stops at this multiplier
    AwardObj prizeOf(float multiplier) const;
    // Gives the multipliers on the wheel another order after each draw but the last. The order depends only on the number of draws, so it
    // is the same after a new login.
    void shuffle();

    int getActivityTime() const { return m_endTime; } // when the lottery ends, by the device's clock; 0 or less if there is none
    int getCurLotteryTime() const { return m_drawn; }
    void setCurLotteryTime(int drawn) { m_drawn = drawn; }
    int getAllLotteryTime() const { return m_allowed; }
    bool getIsUseGem() const { return m_usesGems; } // otherwise draws cost honour coins
    bool getIsLotteryRecruit() const { return m_isRecruit; }
    const std::vector<int>& getCosts() const { return m_costs; }
    const std::vector<float>& getMultipliers() const { return m_multipliers; }

private:
    int m_endTime = 0;
    int m_drawn = 0;
    int m_allowed = 0;
    bool m_usesGems = true;
    bool m_isRecruit = true;
    std::vector<int> m_costs;
    std::vector<float> m_multipliers;
};
