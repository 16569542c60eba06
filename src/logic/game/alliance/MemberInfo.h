/*
 * Describes one member of the alliance for its member list. bytesRead fills the whole record, and
 * later pushes change single parts of it through readDonations and the setters.
 */
#pragma once

#include "common/AllianceTerms.h"
#include "engine/base/Object.h"

#include <string>

namespace client {
// A declaration is enough here, since only pointers to the buffer appear.
class IoBuffer;
}

class MemberInfo : public engine::Object {
public:
    using enum AllianceOffice::Office;

    void bytesRead(client::IoBuffer* buffer);
    // Overwrites the four donation values with those sent; it doesn't add to them.
    void readDonations(client::IoBuffer* buffer);

    int getMemberId() const { return m_memberId; }
    const std::string& getMemberName() const { return m_memberName; }
    void setMemberName(std::string memberName) { m_memberName = std::move(memberName); }
    int getLevel() const { return m_level; }
    int getMilitaryRank() const { return m_militaryRank; } // a value of Office
    void setMilitaryRank(int militaryRank) { m_militaryRank = militaryRank; }
    int getPower() const { return m_power; }
    // Level and power are replaced together.
    void setStrength(int level, int power);
    int getLoginTime() const { return m_loginTime; } // whole days since the member's last login
    // Set to 0 when the member comes online.
    void setLoginTime(int loginTime) { m_loginTime = loginTime; }
    int getDailyDonateValue() const { return m_dailyDonateValue; }
    int getWeekDonateValue() const { return m_weekDonateValue; }
    int getMonthDonateValue() const { return m_monthDonateValue; }
    int getDonateValue() const { return m_donateValue; } // points of all donations that the member has ever made

private:
    int m_memberId = 0;
    std::string m_memberName;
    int m_level = 0;
    // The lowest assumption until bytesRead or setMilitaryRank brings the real office.
    int m_militaryRank = Ordinary;
    int m_power = 0;
    int m_loginTime = 0;
    int m_dailyDonateValue = 0;
    int m_weekDonateValue = 0;
    int m_monthDonateValue = 0;
    int m_donateValue = 0;
};
