#pragma once

#include "sample/Sample.h"

#include <string>

// A task in a chain that is done one after the other, each for a reward.
class ProgreesivePoint : public engine::Copying<ProgreesivePoint, Sample> {
public:
    enum Type { Login = 1, Recharge = 2 }; // that stand beside the chain

    // Keys of texts
    const std::string& getTimePoint() const { return m_timePoint; }
    void setTimePoint(std::string timePoint) { m_timePoint = std::move(timePoint); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getAwardBigSid() const { return m_awardBigSid; } // of the bag that is its reward
    void setAwardBigSid(int sid) { m_awardBigSid = sid; }
    int getJumpType() const { return m_jumpType; } // where it is done
    void setJumpType(int jumpType) { m_jumpType = jumpType; }

private:
    std::string m_timePoint;
    std::string m_name;
    std::string m_des;
    int m_type = 0;
    int m_awardBigSid = 0;
    int m_jumpType = 0;
};
