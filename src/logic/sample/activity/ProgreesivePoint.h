#pragma once

#include "common/ActivityTerms.h"
#include "sample/activity/Errand.h"

// A task in a chain. The player does one after the other, each for a reward.
class ProgreesivePoint : public engine::Copying<ProgreesivePoint, Errand> {
public:
    using enum StepBesideWay::Type;

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getAwardBigSid() const { return m_awardBigSid; } // the bag with the task's reward
    void setAwardBigSid(int sid) { m_awardBigSid = sid; }

private:
    int m_type = 0;
    int m_awardBigSid = 0;
};
