/*
 * Holds the days of a newcomer's first week and tells whether one of them has something to take.
 * bytesRead replaces the whole week, and RecruitHandler and RecruitPort then change single days
 * through getDay.
 */
#include "game/activity/RecruitWelfare.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

namespace {
Delegating<RecruitWelfare> recruitWelfare("RecruitWelfare");
}

void RecruitWelfare::bytesRead(client::IoBuffer& buffer)
{
    constexpr int shortestDay = 10;
    m_days.clear();
    // Cleared before the early return, so that a week without award time counts as over.
    m_awardTime = 0;
    int awardSeconds = buffer.readInt();
    if (awardSeconds <= 0)
        return;
    m_awardTime = client::timeIn(awardSeconds);
    m_activityTime = client::timeIn(buffer.readInt());
    for (int i = buffer.limitCount(buffer.readByte(), shortestDay); i > 0; --i)
        m_days.emplace_back().bytesRead(buffer);
}

WelfareOneDay* RecruitWelfare::getDay(int day)
{
    // The pointer leads into m_days, so it must not be kept beyond the next bytesRead.
    return day >= 0 && day < static_cast<int>(m_days.size()) ? &m_days[static_cast<std::size_t>(day)] : nullptr;
}

bool RecruitWelfare::isActivity() const { return m_awardTime > client::currentTimeSeconds(); }

bool RecruitWelfare::isHaveRecruitWelfareAward()
{
    const RecruitWelfare& welfare = instance();
    for (int day = 0; day < static_cast<int>(welfare.m_days.size()); ++day)
        if (welfare.isActivity() && welfare.hasSomething(day))
            return true;
    return false;
}

bool RecruitWelfare::hasSomething(int day) const
{
    // The index isn't checked here, so the caller has to pass an existing day.
    const WelfareOneDay& gifts = m_days[static_cast<std::size_t>(day)];
    const int vipLevel = Global::player ? Global::player->getUser_state() : 0;
    // A bargain not yet bought counts too, even if all gifts and rewards are taken.
    return gifts.hasDailyAward(vipLevel) || gifts.hasTaskAward() || !gifts.discount.isBuy;
}
