#pragma once

#include "game/activity/WelfareOneDay.h"
#include "sample/role/PlayerPart.h"

// A newcomer's first week: each day brings gifts, tasks, and a thing at half its price. RecruitHandler takes them.
class RecruitWelfare : public PlayerPart {
public:
    static constexpr int eventChanged = 1846;

    static RecruitWelfare& instance() { return ofPlayer<RecruitWelfare>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    // The days that have begun so far
    const std::vector<WelfareOneDay>& getWelfareOneDays() const { return m_days; }
    WelfareOneDay* getDay(int day); // from 0; null where there is none
    int getActivityTime() const { return m_activityTime; } // when the tasks end
    int getAwardTime() const { return m_awardTime; } // until when the rewards can be taken; both by the device's clock
    bool isActivity() const;

    // Whether something of it waits for the player
    static bool isHaveRecruitWelfareAward();
    bool hasSomething(int day) const;

private:
    std::vector<WelfareOneDay> m_days;
    int m_activityTime = 0;
    int m_awardTime = 0;
};
