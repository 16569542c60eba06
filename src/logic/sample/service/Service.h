#pragma once

#include "sample/Described.h"
#include "sample/role/AttrAdjustment.h"

#include <string>

namespace client {
class IoBuffer;
}

// An effect on the player that lasts for a while.
class Service : public engine::Copying<Service, Described>, public AdjustmentsetUseable {
public:
    static engine::Ref<Service> bytesReadService(client::IoBuffer* buffer);
    bool isRunning() const;
    void setChangeValue(AttrAdjustment& table) const override;

    int getPropSid() const { return m_propSid; }
    void setPropSid(int propSid) { m_propSid = propSid; }
    int getSkillSid() const { return m_skillSid; }
    void setSkillSid(int skillSid) { m_skillSid = skillSid; }
    int getSpySkillSid() const { return m_spySkillSid; }
    void setSpySkillSid(int spySkillSid) { m_spySkillSid = spySkillSid; }
    bool getDebuffShow() const { return m_debuffShow; }
    void setDebuffShow(bool debuffShow) { m_debuffShow = debuffShow; }
    const std::string& getdestruction_des1() const { return m_destruction_des1; }
    void setdestruction_des1(std::string destruction_des1) { m_destruction_des1 = std::move(destruction_des1); }
    const std::string& getdestruction_des2() const { return m_destruction_des2; }
    void setdestruction_des2(std::string destruction_des2) { m_destruction_des2 = std::move(destruction_des2); }
    int getRemainTime() const { return m_remainTime; }
    void setRemainTime(int remainTime) { m_remainTime = remainTime; }
    int getEndTime() const { return m_endTime; }
    void setEndTime(int endTime) { m_endTime = endTime; }
    int getBaseType() const { return m_baseType; }
    void setBaseType(int baseType) { m_baseType = baseType; }
    void setAttrType(int attrType) { m_attrType = attrType; }
    int getValue() const { return m_value; }
    void setValue(int value) { m_value = value; }

private:
    int m_propSid = 0; // the prop that has granted the service; 0: none has
    int m_skillSid = 0; // the skill whose bonuses count while the service runs
    int m_spySkillSid = 0;
    bool m_debuffShow = false;
    std::string m_destruction_des1;
    std::string m_destruction_des2;
    int m_remainTime = 0; // seconds that the service still lasted when the record was read
    int m_endTime = 0;
    int m_baseType = 0; // the kind of service; also the attribute that gets the bonus, or the ship type if m_attrType is the attribute
    int m_attrType = 0;
    int m_value = 0; // the service's bonus in percent
};
