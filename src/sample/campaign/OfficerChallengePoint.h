/*
 * Adds a fight power to what a duel point holds; it is 0 until someone sets it.
 */
#pragma once

#include "sample/campaign/DuelPoint.h"

// A point where officers are challenged.
class OfficerChallengePoint : public engine::Copying<OfficerChallengePoint, DuelPoint> {
public:
    int getFightPower() const { return m_fightPower; }
    void setFightPower(int fightPower) { m_fightPower = fightPower; }

private:
    int m_fightPower = 0;
};
