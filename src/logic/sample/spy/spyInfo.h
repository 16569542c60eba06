#pragma once

#include "common/SpyTerms.h"
#include "parser/sample/Sample.h"
#include "sample/spy/spyEquipment.h"
#include "sample/spy/spySkill.h"
#include "sample/spy/spyTrainInfo.h"

#include <string>
#include <vector>

// A spy of the player, or one whom he can still hire.
class spyInfo : public engine::Copying<spyInfo, Sample> {
public:
    using enum SpyWork::State;

    // Null for a spy that this client doesn't know.
    static engine::Ref<spyInfo> bytesReadspyInfo(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;

    spySkill* getSkillBySid(int sid) const;
    spySkill* getSkillByQuality(int quality) const;

    // A value of the spy: his own and that of his equipment. A skill and his trainings raise it by getPercent().
    int getValue(SpyStat stat) const { return getOwnValue(stat, m_level, m_rank) + getEquipmentValue(stat); }
    int getOwnValue(SpyStat stat, int level, int rank) const;
    int getEquipmentValue(SpyStat stat) const;
    int getPercent(SpyStat stat) const;
    int getSuitcasePercent() const; // how much the suitcase skill adds to the spy's equipment while it runs
    int getGainExp() const { return getGainExp(m_level, m_rank); } // how much experience the spy gains in a minute
    int getGainExp(int level, int rank) const;
    int getHpWithSkillBuff() const; // the most hit points that the spy can have now

    // Only a spy at home recovers hit points by himself.
    bool isAtHome() const { return m_workState == SPY_STATE_IDLE && !isLocked(); }
    bool isWhole() const { return m_curHP >= getHpWithSkillBuff(); }
    int getStepsToRecover() const;
    void recover(); // gives the spy the hit points of one step of recovery
    bool canLeave() const { return isAtHome() && isWhole() && getSkillBySid(spySkill::Patrol); }

    std::vector<engine::Ref<spyTrainInfo>> getTrained() const;
    bool IsHaveTrainingNoChoice() const;
    bool canLearnSkill() const; // whether the spy is hired, and his rank has room for another skill

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    const std::string& getBigImageName() const { return m_bigImageName; }
    void setBigImageName(std::string bigImageName) { m_bigImageName = std::move(bigImageName); }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    int getMaxRank() const { return m_maxRank; }
    void setMaxRank(int maxRank) { m_maxRank = maxRank; }
    std::vector<int>& getTalentSidArray() { return m_talentSidArray; }
    std::vector<int>& getTrainSidArray() { return m_trainSidArray; }

    // Each of these lists has an entry for each of the spy's levels, from 0.
    std::vector<int>& getAttackLvArray() { return m_attackLvArray; }
    std::vector<int>& getHpLvArray() { return m_hpLvArray; }
    std::vector<int>& getSpeedLvArray() { return m_speedLvArray; }
    std::vector<int>& getExpGainLvArray() { return m_expGainLvArray; }

    // Each of these lists has an entry for each of the spy's ranks, from 1.
    std::vector<int>& getRankAttackArray() { return m_rankAttackArray; }
    std::vector<int>& getRankHpArray() { return m_rankHpArray; }
    std::vector<int>& getRankSpeedArray() { return m_rankSpeedArray; }
    std::vector<int>& getRankExpGainArray() { return m_rankExpGainArray; }

    // These functions are about a spy whom the player has.
    int getTheId() const { return m_theId; }
    void setTheId(int theId) { m_theId = theId; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getCurExp() const { return m_curExp; }
    void setCurExp(int curExp) { m_curExp = curExp; }
    int getRank() const { return m_rank; }
    void setRank(int rank) { m_rank = rank; }
    int getCurHP() const { return m_curHP; }
    void setCurHP(int curHP) { m_curHP = curHP; }
    int getWorkState() const { return m_workState; }
    void setWorkState(int workState) { m_workState = workState; }
    int getWorkTime() const { return m_workTime; }
    void setWorkSeconds(int seconds); // how long the spy's work still takes; 0 or less where it doesn't end by itself
    const std::string& getTargetName() const { return m_targetName; }
    void setTargetName(std::string targetName) { m_targetName = std::move(targetName); }
    bool getIsHaveNewReport() const { return m_isHaveNewReport; }
    void setIsHaveNewReport(bool isHaveNewReport) { m_isHaveNewReport = isHaveNewReport; }
    std::vector<engine::Ref<spySkill>>& getTheSkillArray() { return m_theSkillArray; }
    const std::vector<engine::Ref<spySkill>>& getTheSkillArray() const { return m_theSkillArray; }
    std::vector<engine::Ref<spyEquipment>>& getTheEquipmentArray() { return m_theEquipmentArray; }
    const std::vector<engine::Ref<spyEquipment>>& getTheEquipmentArray() const { return m_theEquipmentArray; }
    std::vector<engine::Ref<spyTrainInfo>>& getTheTrainInfoArray() { return m_theTrainInfoArray; }
    const std::vector<engine::Ref<spyTrainInfo>>& getTheTrainInfoArray() const { return m_theTrainInfoArray; }

    // These functions are about a spy whom the player doesn't have yet.
    bool getIsNeedUnlock() const { return m_isNeedUnlock; }
    void setIsNeedUnlock(bool isNeedUnlock) { m_isNeedUnlock = isNeedUnlock; }
    bool getIsCanUnlock() const { return m_isCanUnlock; }
    void setIsCanUnlock(bool isCanUnlock) { m_isCanUnlock = isCanUnlock; }
    bool isLocked() const { return m_isNeedUnlock || m_isCanUnlock; }

private:
    int getRecoveryStep() const;

    std::string m_name;
    std::string m_imageName;
    std::string m_bigImageName;
    int m_maxLevel = 0;
    int m_maxRank = 0;
    std::vector<int> m_talentSidArray; // the spy's talents, in the order of the ranks that unlock them
    std::vector<int> m_trainSidArray;
    std::vector<int> m_attackLvArray;
    std::vector<int> m_hpLvArray;
    std::vector<int> m_speedLvArray;
    std::vector<int> m_expGainLvArray;
    std::vector<int> m_rankAttackArray;
    std::vector<int> m_rankHpArray;
    std::vector<int> m_rankSpeedArray;
    std::vector<int> m_rankExpGainArray;
    int m_theId = 0;
    int m_level = 0;
    int m_curExp = 0;
    int m_rank = 1;
    int m_curHP = 0;
    int m_workState = SPY_STATE_IDLE;
    int m_workTime = 0; // when the trip, stay or patrol ends, by the server's clock; 0: there is no work, or none that ends by itself
    std::string m_targetName;
    bool m_isHaveNewReport = false;
    std::vector<engine::Ref<spySkill>> m_theSkillArray;
    std::vector<engine::Ref<spyEquipment>> m_theEquipmentArray;
    std::vector<engine::Ref<spyTrainInfo>> m_theTrainInfoArray;
    bool m_isNeedUnlock = false;
    bool m_isCanUnlock = false; // this is the next spy that the player can unlock
};
