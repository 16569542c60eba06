#pragma once

#include "parser/sample/Sample.h"

#include <string>

class Player;

// What a player must have reached before he may build or research something.
class PreCondition : public engine::Copying<PreCondition, Sample> {
public:
    static engine::Ref<PreCondition> bytesReadPreCondition(client::IoBuffer* buffer);
    bool check(Player* player) const;
    std::string toString() const override;

    int getBuildType() const { return m_buildType; }
    void setBuildType(int buildType) { m_buildType = buildType; }
    int getBuildLevel() const { return m_buildLevel; }
    void setBuildLevel(int buildLevel) { m_buildLevel = buildLevel; }
    int getPlayerLevel() const { return m_playerLevel; }
    void setPlayerLevel(int playerLevel) { m_playerLevel = playerLevel; }
    void setReputationLevel(int reputationLevel) { m_reputationLevel = reputationLevel; }

private:
    int m_buildType = 0; // the type of the building that the player needs; 0: none
    int m_buildLevel = 0;
    int m_playerLevel = 0;
    int m_reputationLevel = 0;
};
