#pragma once

#include "common/RewardType.h"
#include "engine/base/Values.h"

#include <cstdint>
#include <vector>

namespace client {
class IoBuffer;
}

// One reward: an amount of something, such as money or a prop.
class AwardObj : public RewardType {
public:
    static constexpr int currentVersion = -1000;

    // False for an amount of 0, which is no reward.
    bool bytesReadAward(client::IoBuffer* buffer, int version = currentVersion);
    // Reads a count, then so many rewards, and leaves out those of amount 0. Reports that the player keeps have an
    // older version.
    static std::vector<AwardObj> bytesReadAwards(client::IoBuffer* buffer, int version = currentVersion);

    // Adds up the rewards of the same kind, so that each kind stands in the list once.
    static std::vector<AwardObj> addUp(const std::vector<AwardObj>& awards);

    // The same rewards as objects, for lists on the screen
    static std::vector<engine::Ref<engine::Object>> asObjects(const std::vector<AwardObj>& awards);

    AwardObj() = default;
    AwardObj(int type, std::int64_t num, int propSid = 0)
        : m_type(type)
        , m_num(num)
        , m_propSid(propSid)
    {
    }

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    bool getExpUp() const { return m_expUp; }
    void setExpUp(bool expUp) { m_expUp = expUp; }
    std::int64_t getNum() const { return m_num; }
    void setNum(std::int64_t num) { m_num = num; }
    int getPropSid() const { return m_propSid; }
    void setPropSid(int propSid) { m_propSid = propSid; }

private:
    int m_type = 0;
    bool m_expUp = false; // a bonus has raised the experience that this reward gives
    std::int64_t m_num = 0;
    int m_propSid = 0;
};

// A reward, and a list of rewards, for events that can only carry objects
using AwardItem = engine::Shared<AwardObj>;
using AwardList = engine::Shared<std::vector<AwardObj>>;
