#pragma once

#include "parser/sample/Sample.h"
#include "sample/officer/OfficerEquipInfo.h"

#include <string>
#include <vector>

// An officer. An object of this class is the template of one kind, an officer that the player has, or the chips that
// the player has of one kind. Chips have a template of their own, under the officer's sid + chipSid: screens show it as
// a prize.
class OfficerInfo : public engine::Copying<OfficerInfo, Sample> {
public:
    static constexpr int chipSid = 1000;

    struct Skill {
        int sid = 0;
        std::string description; // the key of a text
        bool isActive = false;
    };
    struct Attribute {
        std::string name; // the key of a text
        float value = 0; // by how many percent the officer raises this attribute of his ships
        std::string iconName;
        bool isEquipAddAttraibute = false; // the officer's super chips raise this attribute
    };

    // Makes an officer of this kind. Where the data lacks the kind, he has only his sid, rank and level.
    static engine::Ref<OfficerInfo> myCreateOneOfficerInfoWithSid_Rank_Level(int sid, int rank, int level);
    // Makes an object for so many chips of this kind, as a player has them.
    static engine::Ref<OfficerInfo> createChips(int sid, int count);
    static engine::Ref<OfficerInfo> bytesReadOfficerInfo(client::IoBuffer* buffer);
    static engine::Ref<OfficerInfo> bytesReadOfficerInfoWithoutEquip(client::IoBuffer* buffer);
    static std::vector<engine::Ref<OfficerInfo>> bytesReadPlaces(client::IoBuffer* buffer); // reads who leads another player's fleets

    void bytesRead(client::IoBuffer* buffer) override;
    void bytesReadWithoutEquip(client::IoBuffer* buffer);
    void bytesReadEquip(client::IoBuffer* buffer); // reads only the officer's super chips
    // Takes over what the other object knows of the officer. Whether he is in the fleet, and where, stays.
    void updateWithAnotherOfficerInfo(const OfficerInfo& other);

    // Changes the skill with this sid or, unless onlyExisting is true, adds it. An empty description leaves the old one.
    void setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(
        int sid, const std::string& description, bool isActive, bool isCombo, bool onlyExisting = false);
    void updateSkillInfoArrayWithAnotherComboSkillInfoArray(bool isCombo, const std::vector<Skill>& skills);
    void resetComboSkills(); // makes all combined skills inactive

    // All that the officer adds to his ships: by his basic and extra attributes and by his super chips
    std::vector<Attribute> getTheAllAttributeAdditionArray() const;

    OfficerEquipInfo* getEquipByIndex(int slot) const;
    bool isHaveEquip() const; // the officer has at least one super chip
    bool isEquipCanLvUp() const; // the player can implant or strengthen a super chip now
    // Removes the chip with the old sid, if the officer has it, and adds the new one.
    void replaceEquip(int oldSid, const engine::Ref<OfficerEquipInfo>& chip);

    const std::string& getName() const { return m_told.name; }
    void setName(std::string name) { m_told.name = std::move(name); }
    const std::string& getChipName() const { return m_told.chipName; }
    void setChipName(std::string chipName) { m_told.chipName = std::move(chipName); }
    const std::string& getAvatarImageName() const { return m_told.avatarImageName; }
    void setAvatarImageName(std::string avatarImageName) { m_told.avatarImageName = std::move(avatarImageName); }
    const std::string& getBigAvatarImageName() const { return m_told.bigAvatarImageName; }
    void setBigAvatarImageName(std::string bigAvatarImageName) { m_told.bigAvatarImageName = std::move(bigAvatarImageName); }
    const std::string& getDes() const { return m_told.des; }
    void setDes(std::string des) { m_told.des = std::move(des); }
    const std::string& getStoryDes() const { return m_told.storyDes; }
    void setStoryDes(std::string storyDes) { m_told.storyDes = std::move(storyDes); }
    int getMaxLevel() const { return m_told.maxLevel; }
    void setMaxLevel(int maxLevel) { m_told.maxLevel = maxLevel; }
    int getMaxRank() const { return m_told.maxRank; }
    void setMaxRank(int maxRank) { m_told.maxRank = maxRank; }
    int getQuality() const { return m_told.quality; }
    void setQuality(int quality) { m_told.quality = quality; }
    // The picture of the frame behind the officer's head
    std::string getOfficerHeadBackSpriteName() const { return "officer_head_backGround_image_" + std::to_string(m_told.quality) + ".png"; }
    float getExtraAttributeGrowthFactor() const { return m_extraAttributeGrowthFactor; }
    void setExtraAttributeGrowthFactor(float extraAttributeGrowthFactor) { m_extraAttributeGrowthFactor = extraAttributeGrowthFactor; }
    int getChipsNumberNeededToGetOfficer() const { return m_told.chipsNumberNeededToGetOfficer; }
    void setChipsNumberNeededToGetOfficer(int chipsNumberNeededToGetOfficer)
    {
        m_told.chipsNumberNeededToGetOfficer = chipsNumberNeededToGetOfficer;
    }
    std::vector<int>& getGetTypeArray() { return m_told.getTypeArray; }
    int getOfficerAfterAwakeSid() const { return m_told.officerAfterAwakeSid; }
    void setOfficerAfterAwakeSid(int officerAfterAwakeSid) { m_told.officerAfterAwakeSid = officerAfterAwakeSid; }
    int getOfficerAwakeNeedOfficerNum() const { return m_told.officerAwakeNeedOfficerNum; }
    void setOfficerAwakeNeedOfficerNum(int officerAwakeNeedOfficerNum) { m_told.officerAwakeNeedOfficerNum = officerAwakeNeedOfficerNum; }
    int getOfficerAwakeNeedSoulNum() const { return m_told.officerAwakeNeedSoulNum; }
    void setOfficerAwakeNeedSoulNum(int officerAwakeNeedSoulNum) { m_told.officerAwakeNeedSoulNum = officerAwakeNeedSoulNum; }
    bool getIsAwake() const { return m_told.isAwake; }
    void setIsAwake(bool isAwake) { m_told.isAwake = isAwake; }
    int getBeforeAwakeSid() const { return m_told.beforeAwakeSid; }
    void setBeforeAwakeSid(int beforeAwakeSid) { m_told.beforeAwakeSid = beforeAwakeSid; }
    int getAtlasExp() const { return m_told.atlasExp; }
    void setAtlasExp(int atlasExp) { m_told.atlasExp = atlasExp; }

    // Only templates have this list and the five below, with an entry for each level or rank, from 1.
    std::vector<int>& getExpRequiredForLevelUpArray() { return m_expRequiredForLevelUpArray; }
    std::vector<int>& getPromoteRankCardsNumberNeededArray() { return m_promoteRankCardsNumberNeededArray; }
    std::vector<int>& getPromoteRankGoldNumberNeededArray() { return m_promoteRankGoldNumberNeededArray; }
    std::vector<int>& getPromoteRankOfficerLevelNeededArray() { return m_promoteRankOfficerLevelNeededArray; }
    std::vector<int>& getExpForDisbandArray() { return m_expForDisbandArray; }
    std::vector<int>& getOfficerSpiritForDisbandArray() { return m_officerSpiritForDisbandArray; }

    // Only templates have this list and the three below, with an entry for each attribute.
    std::vector<float>& getBasicAttributeBaseValueArray() { return m_basicAttributeBaseValueArray; }
    std::vector<float>& getBasicAttributeGrowthValueArray() { return m_basicAttributeGrowthValueArray; }
    std::vector<float>& getExtraAttributeBaseValueArray() { return m_extraAttributeBaseValueArray; }
    std::vector<float>& getExtraAttributeGrowthValueArray() { return m_extraAttributeGrowthValueArray; }

    int getTheId() const { return m_told.theId; }
    void setTheId(int theId) { m_told.theId = theId; }
    int getTheSid() const { return m_told.theSid; }
    void setTheSid(int theSid) { m_told.theSid = theSid; }
    int getLevel() const { return m_told.level; }
    void setLevel(int level) { m_told.level = level; }
    int getCurExp() const { return m_told.curExp; }
    void setCurExp(int curExp) { m_told.curExp = curExp; }
    int getExpForLevelUp() const { return m_told.expForLevelUp; }
    void setExpForLevelUp(int expForLevelUp) { m_told.expForLevelUp = expForLevelUp; }
    int getRank() const { return m_told.rank; }
    void setRank(int rank) { m_told.rank = rank; }
    int getCardsNumberNeededToPromoteRank() const { return m_told.cardsNumberNeededToPromoteRank; }
    void setCardsNumberNeededToPromoteRank(int cardsNumberNeededToPromoteRank)
    {
        m_told.cardsNumberNeededToPromoteRank = cardsNumberNeededToPromoteRank;
    }
    int getGoldNumberNeededToPromoteRank() const { return m_told.goldNumberNeededToPromoteRank; }
    void setGoldNumberNeededToPromoteRank(int goldNumberNeededToPromoteRank)
    {
        m_told.goldNumberNeededToPromoteRank = goldNumberNeededToPromoteRank;
    }
    int getOfficerLevelNeededToPromoteRank() const { return m_told.officerLevelNeededToPromoteRank; }
    void setOfficerLevelNeededToPromoteRank(int officerLevelNeededToPromoteRank)
    {
        m_told.officerLevelNeededToPromoteRank = officerLevelNeededToPromoteRank;
    }
    bool getIsInUse() const { return m_isInUse; }
    void setIsInUse(bool isInUse) { m_isInUse = isInUse; }
    int getTheLocation() const { return m_theLocation; }
    void setTheLocation(int theLocation) { m_theLocation = theLocation; }
    bool getIsChip() const { return m_told.isChip; }
    void setIsChip(bool isChip) { m_told.isChip = isChip; }
    int getChipsNumber() const { return m_told.chipsNumber; }
    void setChipsNumber(int chipsNumber) { m_told.chipsNumber = chipsNumber; }
    const std::vector<Attribute>& getTheBasicAttributeInfoArray() const { return m_theBasicAttributeInfoArray; }
    const std::vector<Attribute>& getTheExtraAttributeInfoArray() const { return m_theExtraAttributeInfoArray; }
    const std::vector<engine::Ref<OfficerEquipInfo>>& getEquipInfoArray() const { return m_told.equipInfoArray; }
    const std::vector<Skill>& getTheSkillInfoArray() const { return m_theSkillInfoArray; }
    const std::vector<Skill>& getTheComboSkillInfoArray() const { return m_theComboSkillInfoArray; }

private:
    // The data that updateWithAnotherOfficerInfo() replaces as a whole
    struct Told {
        std::string name;
        std::string chipName;
        std::string avatarImageName; // the picture of a small head
        std::string bigAvatarImageName;
        std::string des;
        std::string storyDes;
        int maxLevel = 0;
        int maxRank = 0;
        int quality = 0; // 1 to 5
        int chipsNumberNeededToGetOfficer = 0;
        std::vector<int> getTypeArray; // the numbers of the ways in which the player can get the officer
        int officerAfterAwakeSid = 0; // the kind that the officer becomes when he awakes; 0: he can't awake
        int officerAwakeNeedOfficerNum = 0;
        int officerAwakeNeedSoulNum = 0;
        bool isAwake = false;
        int beforeAwakeSid = 0;
        int atlasExp = 0; // how much experience the officer gives to a formation
        int theId = 0;
        int theSid = 0; // the sid of the officer's kind, or of the kind's chips
        int level = 0;
        int curExp = 0; // experience gathered since the last level
        int expForLevelUp = 0;
        int rank = 0;
        int cardsNumberNeededToPromoteRank = 0;
        int goldNumberNeededToPromoteRank = 0;
        int officerLevelNeededToPromoteRank = 0;
        bool isChip = false;
        int chipsNumber = 0;
        std::vector<engine::Ref<OfficerEquipInfo>> equipInfoArray;
    };

    Told m_told;
    float m_extraAttributeGrowthFactor = 1; // set only in templates; 0 in those of chips
    std::vector<int> m_expRequiredForLevelUpArray;
    std::vector<int> m_promoteRankCardsNumberNeededArray;
    std::vector<int> m_promoteRankGoldNumberNeededArray;
    std::vector<int> m_promoteRankOfficerLevelNeededArray;
    std::vector<int> m_expForDisbandArray;
    std::vector<int> m_officerSpiritForDisbandArray;
    std::vector<float> m_basicAttributeBaseValueArray;
    std::vector<float> m_basicAttributeGrowthValueArray;
    std::vector<float> m_extraAttributeBaseValueArray;
    std::vector<float> m_extraAttributeGrowthValueArray;
    bool m_isInUse = false;
    int m_theLocation = 0; // the officer's place in the fleet, from 1 (0: none); in lists for playerFleetShowNode, from 0
    std::vector<Attribute> m_theBasicAttributeInfoArray;
    std::vector<Attribute> m_theExtraAttributeInfoArray;
    std::vector<Skill> m_theSkillInfoArray;
    std::vector<Skill> m_theComboSkillInfoArray; // skills that are active while certain officers stand beside this one
};
