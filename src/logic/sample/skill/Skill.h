/*
 * Holds what the data tables say about a skill together with its current level, and answers what
 * the skill gives and costs at that level. The parser fills the fields through the setters and
 * through the getters that return a list; bytesRead then needs to bring only the level. The value
 * methods use m_level to pick an entry from a list, so a change of level changes their answers at
 * once, with nothing to recompute. setChangeValue passes the resulting bonus on to a table of
 * adjustments.
 */
#pragma once

#include "parser/sample/Sample.h"
#include "sample/role/AttrAdjustment.h"

#include <string>
#include <vector>

namespace client {
// Only pointers to the buffer occur in this header, so this declaration is enough and its users
// needn't include the definition.
class IoBuffer;
}

// A bonus with levels, and how it looks in a battle.
class Skill : public engine::Copying<Skill, Sample>, public AdjustmentsetUseable {
public:
    // Goes through readSample with SkillFactory, whereas bytesRead fills in a skill that exists
    // already.
    static engine::Ref<Skill> bytesReadSkill(client::IoBuffer* buffer);
    // Takes one unsigned byte, so the level is from 0 to 255, and leaves the other fields alone.
    // An override has to call this before it reads its own data, as AllianceSkill does, or the
    // bytes get out of step.
    void bytesRead(client::IoBuffer* buffer) override;

    // The level itself is the index: with the values 0, 5 and 8, a skill at level 2 gives 8.
    int getValue() const;
    // The entry of the current level holds what the step up from it asks for: at level 3, entry 3
    // is the demand for level 4. getPropRequire works the same way.
    int getLevelRequire() const;
    int getPropRequire() const;
    int getUpgradeConsume() const;
    // The lists of life and attack begin with level 1, so level 3 has its number in the third
    // entry, at index 2.
    float getLifeByLevel() const;
    float getAttackByLevel() const;
    // Looks one entry further than getLifeByLevel does: at level 3 it takes the fourth entry,
    // which belongs to level 4.
    float getLifeByNextLevel() const;
    float getAttackByNextLevel() const;
    // Makes one add call for each entry of m_baseTypeArray and leaves the skill itself unchanged.
    void setChangeValue(AttrAdjustment& table) const override;

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getLevel() const { return m_level; }
    // Stores the number as given; AllianceSkill::increase compares the level with m_maxLevel
    // before it calls this.
    void setLevel(int level) { m_level = level; }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getDescription1() const { return m_description1; }
    void setDescription1(std::string description1) { m_description1 = std::move(description1); }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getShipSkillName() const { return m_shipSkillName; }
    void setShipSkillName(std::string shipSkillName) { m_shipSkillName = std::move(shipSkillName); }
    int getAttrType() const { return m_attrType; }
    void setAttrType(int attrType) { m_attrType = attrType; }
    bool getIsFix() const { return m_isFix; }
    void setIsFix(bool isFix) { m_isFix = isFix; }
    // Like the other list getters, this returns the skill's own list and not a copy, so that a
    // parser can fill it in place. Whoever writes through it changes what the value methods
    // answer.
    std::vector<int>& getBaseTypeArray() { return m_baseTypeArray; }
    std::vector<int>& getValueArray() { return m_valueArray; }
    std::vector<int>& getLevelRequireArray() { return m_levelRequireArray; }
    std::vector<int>& getPropRequireArray() { return m_propRequireArray; }
    std::vector<int>& getUpgradeConsumeArray() { return m_upgradeConsumeArray; }
    std::vector<float>& getLifeArray() { return m_lifeArray; }
    std::vector<float>& getAttackArray() { return m_attackArray; }
    int getPreSkillSid() const { return m_preSkillSid; }
    void setPreSkillSid(int preSkillSid) { m_preSkillSid = preSkillSid; }
    int getPreSkillSid2() const { return m_preSkillSid2; }
    void setPreSkillSid2(int preSkillSid2) { m_preSkillSid2 = preSkillSid2; }
    int getNextSkillSid() const { return m_nextSkillSid; }
    void setNextSkillSid(int nextSkillSid) { m_nextSkillSid = nextSkillSid; }
    int getNextSkillSid2() const { return m_nextSkillSid2; }
    void setNextSkillSid2(int nextSkillSid2) { m_nextSkillSid2 = nextSkillSid2; }

    // The accessors from here on serve the look in a battle. The value methods above read none of
    // these fields.
    const std::string& getSpreadEffect() const { return m_spreadEffect; }
    void setSpreadEffect(std::string spreadEffect) { m_spreadEffect = std::move(spreadEffect); }
    const std::string& getHitEffect() const { return m_hitEffect; }
    void setHitEffect(std::string hitEffect) { m_hitEffect = std::move(hitEffect); }
    const std::string& getDelayEffect() const { return m_delayEffect; }
    void setDelayEffect(std::string delayEffect) { m_delayEffect = std::move(delayEffect); }
    const std::string& getDeadEffect() const { return m_deadEffect; }
    void setDeadEffect(std::string deadEffect) { m_deadEffect = std::move(deadEffect); }
    const std::string& getComboEffect() const { return m_comboEffect; }
    void setComboEffect(std::string comboEffect) { m_comboEffect = std::move(comboEffect); }
    const std::string& getMissEffect() const { return m_missEffect; }
    void setMissEffect(std::string missEffect) { m_missEffect = std::move(missEffect); }
    const std::string& getEmptyEffect() const { return m_emptyEffect; }
    void setEmptyEffect(std::string emptyEffect) { m_emptyEffect = std::move(emptyEffect); }
    const std::string& getRemoveEffect() const { return m_removeEffect; }
    void setRemoveEffect(std::string removeEffect) { m_removeEffect = std::move(removeEffect); }
    const std::string& getStateEffect() const { return m_stateEffect; }
    void setStateEffect(std::string stateEffect) { m_stateEffect = std::move(stateEffect); }
    int getStateEffectX() const { return m_stateEffectX; }
    void setStateEffectX(int stateEffectX) { m_stateEffectX = stateEffectX; }
    int getStateEffectY() const { return m_stateEffectY; }
    void setStateEffectY(int stateEffectY) { m_stateEffectY = stateEffectY; }
    int getHurtDelayTime() const { return m_hurtDelayTime; }
    void setHurtDelayTime(int hurtDelayTime) { m_hurtDelayTime = hurtDelayTime; }
    int getDeadDelayTime() const { return m_deadDelayTime; }
    void setDeadDelayTime(int deadDelayTime) { m_deadDelayTime = deadDelayTime; }
    int getEffectDelayTime() const { return m_effectDelayTime; }
    void setEffectDelayTime(int effectDelayTime) { m_effectDelayTime = effectDelayTime; }
    int getBlockTime() const { return m_blockTime; }
    void setBlockTime(int blockTime) { m_blockTime = blockTime; }
    int getRemoveDelayTime() const { return m_removeDelayTime; }
    void setRemoveDelayTime(int removeDelayTime) { m_removeDelayTime = removeDelayTime; }
    const std::string& getParticleName() const { return m_particleName; }
    void setParticleName(std::string particleName) { m_particleName = std::move(particleName); }
    int getParticlePositionX() const { return m_particlePositionX; }
    void setParticlePositionX(int particlePositionX) { m_particlePositionX = particlePositionX; }
    int getParticlePositionY() const { return m_particlePositionY; }
    void setParticlePositionY(int particlePositionY) { m_particlePositionY = particlePositionY; }

private:
    std::string m_name;
    int m_level = 0;
    // getUpgradeConsume tests for exactly this level, and AllianceSkill::increase stops at it.
    // While it is 0, increase does nothing.
    int m_maxLevel = 0;
    std::string m_description;
    std::string m_description1;
    int m_type = 0;
    std::string m_style; // a picture's name
    std::string m_shipSkillName;
    int m_attrType = 0; // the attribute that rises for the ship types in m_baseTypeArray; 0 if m_baseTypeArray lists attributes
    bool m_isFix = false; // the skill adds an amount instead of percent
    // An entry that is listed twice gets the bonus twice, since setChangeValue doesn't look for
    // duplicates.
    std::vector<int> m_baseTypeArray;
    std::vector<int> m_valueArray; // this and the next three lists are by level, from 0
    std::vector<int> m_levelRequireArray; // the level that a player needs for the skill's next level
    std::vector<int> m_propRequireArray; // how many skill books (prop 2021) the next level costs
    // Holds the cost of the step up from each level, so the entry at m_maxLevel isn't used.
    std::vector<int> m_upgradeConsumeArray;
    std::vector<float> m_lifeArray; // this and the next list are by level, from 1
    std::vector<float> m_attackArray;
    // The neighbouring skills are kept as sids and not as references, so a skill doesn't keep them
    // alive. The value stays 0 if the data names none.
    int m_preSkillSid = 0;
    int m_preSkillSid2 = 0;
    int m_nextSkillSid = 0;
    int m_nextSkillSid2 = 0;
    std::string m_spreadEffect;
    std::string m_hitEffect;
    std::string m_delayEffect;
    std::string m_deadEffect;
    std::string m_comboEffect;
    std::string m_missEffect;
    std::string m_emptyEffect; // the effect where the skill has no target
    std::string m_removeEffect;
    std::string m_stateEffect;
    int m_stateEffectX = 0;
    int m_stateEffectY = 0;
    int m_hurtDelayTime = 0;
    int m_deadDelayTime = 0;
    int m_effectDelayTime = 0;
    int m_blockTime = 0;
    int m_removeDelayTime = 0;
    std::string m_particleName;
    int m_particlePositionX = 0;
    int m_particlePositionY = 0;
};
