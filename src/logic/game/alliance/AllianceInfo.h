#pragma once

#include "engine/base/Object.h"
#include "game/alliance/AllianceBanner.h"

#include <string>

// An alliance in a ranking, in what a search has found, or in the list of enemies
class AllianceInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);
    void readEnemy(client::IoBuffer* buffer);
    void follow(const AllianceInfo& newer); // takes over the number of members and their power

    int getAllianceID() const { return m_allianceId; } // known for enemy alliances only
    int getRank() const { return m_rank; }
    const std::string& getName() const { return m_name; }
    int getNum() const { return m_num; } // number of members
    int getPower() const { return m_power; }
    const AllianceBanner& getBanner() const { return m_banner; } // known for enemy alliances only
    bool getIsApply() const { return m_isApply; } // whether the player has asked to join this alliance
    void setIsApply(bool isApply) { m_isApply = isApply; }

private:
    int m_allianceId = 0;
    int m_rank = 0;
    std::string m_name;
    int m_num = 0;
    int m_power = 0;
    AllianceBanner m_banner;
    bool m_isApply = false;
};
