#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// What a member has given for the alliance's wars, in one of its lists.
class AllianceWarResourceDonateRank : public engine::Object {
public:
    static constexpr int gone = -1; // the points of a member who has left

    void bytesRead(client::IoBuffer* buffer);
    // News of the same member, whose points are added
    void add(const AllianceWarResourceDonateRank& news);
    // The player, then by points, power and level
    bool isBefore(const AllianceWarResourceDonateRank& other) const;

    int getPlayerID() const { return m_playerID; }
    const std::string& getName() const { return m_name; }
    int getRank() const { return m_rank; } // from 1
    void setRank(int rank) { m_rank = rank; }
    int getMilitaryRank() const { return m_militaryRank; } // the office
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
