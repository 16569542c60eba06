#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A member in a list of donors
class AllianceWarResourceDonateRank : public engine::Object {
public:
    static constexpr int gone = -1; // stands in the place of the points if the member has left

    void bytesRead(client::IoBuffer* buffer);
    // Takes over newer data about the member, and adds the points of his new donation.
    void add(const AllianceWarResourceDonateRank& news);
    // The player himself comes first. Then points, power and level decide.
    bool isBefore(const AllianceWarResourceDonateRank& other) const;

    int getPlayerID() const { return m_playerID; }
    const std::string& getName() const { return m_name; }
    int getRank() const { return m_rank; } // counts from 1
    void setRank(int rank) { m_rank = rank; }
    int getMilitaryRank() const { return m_militaryRank; } // the member's office in the alliance
    int getIntegral() const { return m_integral; }
    int getFightPower() const { return m_fightPower; }
    int getLevel() const { return m_level; }

private:
    int m_playerID = 0;
    std::string m_name;
    int m_rank = 0;
    int m_militaryRank = 0;
    int m_integral = 0;
    int m_fightPower = 0;
    int m_level = 0;
};
