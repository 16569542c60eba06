#pragma once

#include "game/alliancewar/AllianceWarFightersInfo.h"

#include <vector>

// An alliance that fights for an island of the bidding war, and its members there
class AllianceInBattleInfo : public engine::Object {
public:
    using Fighters = std::vector<engine::Ref<AllianceWarFightersInfo>>;

    void bytesRead(client::IoBuffer* buffer); // can be called again; fighters whom the new data doesn't name stay in the list
    AllianceWarFightersInfo* getFighter(int id) const;

    int getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    // Fighters who aren't beaten come first, and stronger ones before weaker ones.
    const Fighters& getTheFightersInfoArray() const { return m_fighters; }

private:
    int m_id = 0;
    std::string m_name;
    Fighters m_fighters;
};
