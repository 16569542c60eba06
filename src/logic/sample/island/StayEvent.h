#pragma once

#include "sample/island/AttackEvent.h"

#include <vector>

// A fleet that stays at an island, to gather there or to protect it.
class StayEvent : public AttackEvent {
public:
    static constexpr int eventFull = 1315;
    static constexpr int eventAddedStay = 1316;

    double getResIncr() const { return m_resIncr; } // how much the fleet gathers in a minute
    int schedule(int now) const override;
    void run(int now, Island* island) override;
    void bytesRead(client::IoBuffer* buffer) override;
    bool isOf(const Player& player) const override;
    bool isCoverEvent() const override;
    // Whether the fleet stays at an island with gems. Gems don't fill its holds.
    bool isAtGems() const;
    static void BuffBytesRead(client::IoBuffer* buffer, std::vector<int>& sids);

    int getCarrayLimit() const { return m_carrayLimit; }
    int getStartTime() const { return m_startTime; }
    int getBaseAmount() const { return m_baseAmount; }
    int getSpeedBonus() const { return m_speedBonus; }
    int getEndTime2() const { return m_endTime2; }
    int getStartTime2() const { return m_startTime2; }
    void setStartTime2(int startTime2) { m_startTime2 = startTime2; }
    bool isAutoReturn() const { return m_autoReturn; }
    int getAutoReturnPercent() const { return m_autoReturnPercent; }

private:
    double m_resIncr = 0;
    bool m_fullNoticePending = true;

    int m_carrayLimit = 0;
    int m_startTime = 0;
    int m_baseAmount = 0; // how much the fleet had gathered when the server sent the record
    int m_speedBonus = 0; // bonus on what the fleet gathers, in hundredths of a percent
    int m_endTime2 = 0; // when a stay at an island with gems ends, by the server's clock
    int m_startTime2 = 0;
    bool m_autoReturn = false;
    int m_autoReturnPercent = 100;
};
