#pragma once

#include "sample/campaign/DuelPoint.h"

// A captain of the static data whom the player can challenge to a duel.
class OfficerChallengePoint : public engine::Copying<OfficerChallengePoint, DuelPoint> {
public:
    int getFightPower() const { return m_fightPower; }
    void setFightPower(int fightPower) { m_fightPower = fightPower; }

private:
    int m_fightPower = 0;
};
