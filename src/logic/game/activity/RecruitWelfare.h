#pragma once

#include "game/activity/WelfareOneDay.h"
#include "sample/role/PlayerPart.h"

// A newcomer's first week. Each day brings gifts, tasks, and an item at half its price, which RecruitHandler takes.
class RecruitWelfare : public PlayerPart {
public:
    static constexpr int eventChanged = 1846;

    static RecruitWelfare& instance() { return ofPlayer<RecruitWelfare>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    // The days that have begun
    const std::vector<WelfareOneDay>& getWelfareOneDays() const { return m_days; }
    WelfareOneDay* getDay(int day); // days count from 0; null for a day that hasn't begun
    int getActivityTime() const { return m_activityTime; } // when the tasks end, by the device's clock
    int getAwardTime() const { return m_awardTime; } // until when the rewards can be taken, by the device's clock
    bool isActivity() const;

    static bool isHaveRecruitWelfareAward();
    bool hasSomething(int day) const;

private:
    std::vector<WelfareOneDay> m_days;
    int m_activityTime = 0;
    int m_awardTime = 0;
};
