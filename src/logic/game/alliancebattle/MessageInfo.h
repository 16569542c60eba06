#pragma once

#include "common/AllianceTerms.h"
#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A report about the islands that alliances fight for. Alliances are told by their names; an empty name stands for nobody.
class MessageInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getId() const { return m_id; }
    int getTime() const { return m_time; } // seconds since 1 January 1970
    std::string getSentence() const;
    // Tells who has taken the island, or given it up.
    std::string tellNewHolder() const;
    bool hasReplay() const; // whether there was a battle that can be watched

private:
    using enum IslandReportType::Type;

    std::string getIslandName() const;

    int m_id = 0;
    int m_type = 0;
    int m_time = 0;
    int m_islandSid = 0;
    int m_gain = 0; // experience that the alliance or one of its skills has gained
    int m_skillSid = 0;
    std::string m_attacker;
    std::string m_defender;
    std::string m_leader; // the member who led the attack, or who called the ships back
    bool m_hasBattleBuff = false; // the defeat has tired the attacker's crews, so that they fight worse
};
