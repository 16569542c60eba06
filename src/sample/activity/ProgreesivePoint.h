#pragma once

#include "sample/activity/Errand.h"

// A task in a chain that is done one after the other, each for a reward.
class ProgreesivePoint : public engine::Copying<ProgreesivePoint, Errand> {
public:
    enum Type { Login = 1, Recharge = 2 }; // that stand beside the chain

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getAwardBigSid() const { return m_awardBigSid; } // of the bag that is its reward
    void setAwardBigSid(int sid) { m_awardBigSid = sid; }

private:
    int m_type = 0;
    int m_awardBigSid = 0;
};
