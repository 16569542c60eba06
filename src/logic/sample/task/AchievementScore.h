#pragma once

#include "sample/role/PlayerPart.h"

class AchievementScore : public PlayerPart {
public:
    static AchievementScore& instance() { return ofPlayer<AchievementScore>(); }
    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override { isReceive = static_cast<const AchievementScore&>(before).isReceive; }

    int achievementPoint = 0;
    int maxAchievementPoints = 0;
    int myAchievementRank = 0;
    bool isReceive = false; // the player has claimed a reward, and the server hasn't sent the new points yet
};
