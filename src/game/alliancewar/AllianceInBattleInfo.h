#pragma once

#include "game/alliancewar/AllianceWarFightersInfo.h"

#include <vector>

// An alliance that fights for an island of the bidding war, and its members there
class AllianceInBattleInfo : public engine::Object {
public:
    using Fighters = std::vector<engine::Ref<AllianceWarFightersInfo>>;

    void bytesRead(client::IoBuffer* buffer); // also anew: who isn't told again stays
    AllianceWarFightersInfo* getFighter(int id) const;

    int getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    const Fighters& getTheFightersInfoArray() const { return m_fighters; } // those who still fight, then by power

private:
    int m_id = 0;
    std::string m_name;
    Fighters m_fighters;
};
