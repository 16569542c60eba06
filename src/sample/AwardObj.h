#pragma once

#include "common/RewardType.h"
#include "engine/base/Values.h"

#include <cstdint>
#include <vector>

namespace client {
class IoBuffer;
}

// One reward: so much of something.
class AwardObj : public RewardType {
public:
    static constexpr int currentVersion = -1000;

    // False for an amount of 0, which is none.
    bool bytesReadAward(client::IoBuffer* buffer, int version = currentVersion);
    // A count, then that many rewards; those of amount 0 are left out. Reports that the player keeps have an older version.
    static std::vector<AwardObj> bytesReadAwards(client::IoBuffer* buffer, int version = currentVersion);

    // Each kind of reward once, with all that there is of it
    static std::vector<AwardObj> addUp(const std::vector<AwardObj>& awards);

    // For lists that show objects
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
    bool m_expUp = false; // raised by a bonus
    std::int64_t m_num = 0; // the amount
    int m_propSid = 0;
};

// One reward, and a list of them, that travels as an object
using AwardItem = engine::Shared<AwardObj>;
using AwardList = engine::Shared<std::vector<AwardObj>>;
