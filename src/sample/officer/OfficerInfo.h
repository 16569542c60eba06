/*
 * Holds all that is known of an officer in one class, whether the object is a template, an officer
 * that a player has, or a pile of chips. Templates use the costs and base values listed by level,
 * rank or attribute; the others use the id, level, rank and current needs. The object doesn't know
 * by itself which fields count, so callers look at getIsChip and at where they got it. Setters
 * store one value each and derive nothing, so values that depend on each other must be set
 * together. Lists are handed out by reference and changed in place.
 */
#pragma once

#include "sample/Sample.h"
#include "sample/officer/OfficerEquipInfo.h"

#include <string>
#include <vector>

// An officer: the template of a kind, one that a player has, or his chips of a kind.
//
// Chips of a kind have a template of their own, under its sid + chipSid: screens show it as a prize.
class OfficerInfo : public engine::Copying<OfficerInfo, Sample> {
public:
    // The template for the chips of kind 12 is found under 1012. Sids of officers must leave these
    // numbers free, or a kind and another kind's chips would share a sid.
    static constexpr int chipSid = 1000;

    // The sid is the key within a list:
    // setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill searches by it and changes
    // the first match.
    struct Skill {
        int sid = 0;
        std::string description; // a key
        bool isActive = false;
    };
    // One line of an officer's attributes, ready to be shown: a name, a value and an icon.
    struct Attribute {
        std::string name; // a key
        float value = 0; // in percent
        std::string iconName;
    };

    // Changes the skill of that sid, or adds it where he lacks it; an empty description leaves the old one.
    void setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(
        int sid, const std::string& description, bool isActive, bool isCombo, bool onlyExisting = false);

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getChipName() const { return m_chipName; }
    void setChipName(std::string chipName) { m_chipName = std::move(chipName); }
    const std::string& getAvatarImageName() const { return m_avatarImageName; }
    void setAvatarImageName(std::string avatarImageName) { m_avatarImageName = std::move(avatarImageName); }
    const std::string& getBigAvatarImageName() const { return m_bigAvatarImageName; }
    void setBigAvatarImageName(std::string bigAvatarImageName) { m_bigAvatarImageName = std::move(bigAvatarImageName); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    const std::string& getStoryDes() const { return m_storyDes; }
    void setStoryDes(std::string storyDes) { m_storyDes = std::move(storyDes); }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    int getMaxRank() const { return m_maxRank; }
    void setMaxRank(int maxRank) { m_maxRank = maxRank; }
    int getQuality() const { return m_quality; }
    // The number becomes part of a file name in getOfficerHeadBackSpriteName: quality 3 gives
    // officer_head_backGround_image_3.png. An object whose quality was never set asks for picture
    // 0, which lies outside the range of qualities.
    void setQuality(int quality) { m_quality = quality; }
    // The frame behind his head
    std::string getOfficerHeadBackSpriteName() const { return "officer_head_backGround_image_" + std::to_string(m_quality) + ".png"; }
    float getExtraAttributeGrowthFactor() const { return m_extraAttributeGrowthFactor; }
    void setExtraAttributeGrowthFactor(float extraAttributeGrowthFactor) { m_extraAttributeGrowthFactor = extraAttributeGrowthFactor; }
    int getChipsNumberNeededToGetOfficer() const { return m_chipsNumberNeededToGetOfficer; }
    // Only stores the need. Nothing here compares it with getChipsNumber, so callers do that
    // themselves.
    void setChipsNumberNeededToGetOfficer(int chipsNumberNeededToGetOfficer)
    {
        m_chipsNumberNeededToGetOfficer = chipsNumberNeededToGetOfficer;
    }
    std::vector<int>& getGetTypeArray() { return m_getTypeArray; }
    // Check this for 0 before looking up the awakened kind or showing the two needs below.
    int getOfficerAfterAwakeSid() const { return m_officerAfterAwakeSid; }
    void setOfficerAfterAwakeSid(int officerAfterAwakeSid) { m_officerAfterAwakeSid = officerAfterAwakeSid; }
    int getOfficerAwakeNeedOfficerNum() const { return m_officerAwakeNeedOfficerNum; }
    void setOfficerAwakeNeedOfficerNum(int officerAwakeNeedOfficerNum) { m_officerAwakeNeedOfficerNum = officerAwakeNeedOfficerNum; }
    int getOfficerAwakeNeedSoulNum() const { return m_officerAwakeNeedSoulNum; }
    void setOfficerAwakeNeedSoulNum(int officerAwakeNeedSoulNum) { m_officerAwakeNeedSoulNum = officerAwakeNeedSoulNum; }
    bool getIsAwake() const { return m_isAwake; }
    void setIsAwake(bool isAwake) { m_isAwake = isAwake; }
    int getBeforeAwakeSid() const { return m_beforeAwakeSid; }
    // The link back from an awakened kind to the one it came from. It is set apart from
    // getOfficerAfterAwakeSid of the other kind, so both must be kept in step.
    void setBeforeAwakeSid(int beforeAwakeSid) { m_beforeAwakeSid = beforeAwakeSid; }
    int getAtlasExp() const { return m_atlasExp; }
    void setAtlasExp(int atlasExp) { m_atlasExp = atlasExp; }

    // Of the template alone: by level or rank, from 1
    std::vector<int>& getExpRequiredForLevelUpArray() { return m_expRequiredForLevelUpArray; }
    // This list and the next two belong together: the same index gives the cards, the gold and the
    // officer's level that one promotion needs. An entry added to one must be added to all three.
    std::vector<int>& getPromoteRankCardsNumberNeededArray() { return m_promoteRankCardsNumberNeededArray; }
    std::vector<int>& getPromoteRankGoldNumberNeededArray() { return m_promoteRankGoldNumberNeededArray; }
    std::vector<int>& getPromoteRankOfficerLevelNeededArray() { return m_promoteRankOfficerLevelNeededArray; }
    // What disbanding gives back, in two lists: experience here and officer spirit in the next.
    std::vector<int>& getExpForDisbandArray() { return m_expForDisbandArray; }
    std::vector<int>& getOfficerSpiritForDisbandArray() { return m_officerSpiritForDisbandArray; }

    // and by attribute
    std::vector<float>& getBasicAttributeBaseValueArray() { return m_basicAttributeBaseValueArray; }
    // Matches the list of base values by index, since both go by attribute; the two lists of extra
    // attributes are paired in the same way. Reordering one alone would give an attribute the
    // growth of another.
    std::vector<float>& getBasicAttributeGrowthValueArray() { return m_basicAttributeGrowthValueArray; }
    std::vector<float>& getExtraAttributeBaseValueArray() { return m_extraAttributeBaseValueArray; }
    std::vector<float>& getExtraAttributeGrowthValueArray() { return m_extraAttributeGrowthValueArray; }

    // Of one that a player has
    int getTheId() const { return m_theId; }
    // Names the one officer, while the sid below names his kind. Templates are looked up by the
    // sid, not by this.
    void setTheId(int theId) { m_theId = theId; }
    int getTheSid() const { return m_theSid; }
    void setTheSid(int theSid) { m_theSid = theSid; }
    int getLevel() const { return m_level; }
    // Changes the number alone. The experience for the next level and the attribute lists stay as
    // they were, so whoever raises the level must set them too.
    void setLevel(int level) { m_level = level; }
    int getCurExp() const { return m_curExp; }
    void setCurExp(int curExp) { m_curExp = curExp; }
    int getExpForLevelUp() const { return m_expForLevelUp; }
    void setExpForLevelUp(int expForLevelUp) { m_expForLevelUp = expForLevelUp; }
    int getRank() const { return m_rank; }
    // Like the level, a new rank leaves the cards, gold and officer level for the next promotion
    // untouched; they are separate fields and have to be set again.
    void setRank(int rank) { m_rank = rank; }
    int getCardsNumberNeededToPromoteRank() const { return m_cardsNumberNeededToPromoteRank; }
    void setCardsNumberNeededToPromoteRank(int cardsNumberNeededToPromoteRank)
    {
        m_cardsNumberNeededToPromoteRank = cardsNumberNeededToPromoteRank;
    }
    int getGoldNumberNeededToPromoteRank() const { return m_goldNumberNeededToPromoteRank; }
    void setGoldNumberNeededToPromoteRank(int goldNumberNeededToPromoteRank)
    {
        m_goldNumberNeededToPromoteRank = goldNumberNeededToPromoteRank;
    }
    int getOfficerLevelNeededToPromoteRank() const { return m_officerLevelNeededToPromoteRank; }
    void setOfficerLevelNeededToPromoteRank(int officerLevelNeededToPromoteRank)
    {
        m_officerLevelNeededToPromoteRank = officerLevelNeededToPromoteRank;
    }
    bool getIsInUse() const { return m_isInUse; }
    void setIsInUse(bool isInUse) { m_isInUse = isInUse; }
    int getTheLocation() const { return m_theLocation; }
    // Does not touch getIsInUse. KingOfServerDataStruct, for one, sets a location without setting
    // that flag itself.
    void setTheLocation(int theLocation) { m_theLocation = theLocation; }
    bool getIsChip() const { return m_isChip; }
    void setIsChip(bool isChip) { m_isChip = isChip; }
    int getChipsNumber() const { return m_chipsNumber; }
    // Has a meaning for chips; setting it does not turn the object into chips, which takes
    // setIsChip as well.
    void setChipsNumber(int chipsNumber) { m_chipsNumber = chipsNumber; }
    bool getIsSelectedForDisband() const { return m_isSelectedForDisband; }
    // A choice made on a screen and kept in the officer himself, so it lasts until someone resets
    // it.
    void setIsSelectedForDisband(bool isSelectedForDisband) { m_isSelectedForDisband = isSelectedForDisband; }
    std::vector<Attribute>& getTheBasicAttributeInfoArray() { return m_theBasicAttributeInfoArray; }
    std::vector<Attribute>& getTheExtraAttributeInfoArray() { return m_theExtraAttributeInfoArray; }
    std::vector<engine::Ref<OfficerEquipInfo>>& getEquipInfoArray() { return m_equipInfoArray; }
    // Better changed through the setter for skills above, which keeps one entry for each sid. A
    // second entry pushed in here by hand would never be found by it.
    std::vector<Skill>& getTheSkillInfoArray() { return m_theSkillInfoArray; }
    // Kept apart from his own skills, so a sid is searched in one of the two lists only, as
    // isCombo says.
    std::vector<Skill>& getTheComboSkillInfoArray() { return m_theComboSkillInfoArray; }

private:
    std::string m_name;
    std::string m_chipName;
    std::string m_avatarImageName; // a small head
    std::string m_bigAvatarImageName;
    std::string m_des;
    std::string m_storyDes;
    int m_maxLevel = 0;
    int m_maxRank = 0;
    int m_quality = 0; // 1 to 5
    // Starts at 1 and not at 0 like the numbers around it, so an officer whose data sets no factor
    // is not treated like chips.
    float m_extraAttributeGrowthFactor = 1; // 0 for chips
    int m_chipsNumberNeededToGetOfficer = 0;
    std::vector<int> m_getTypeArray; // ways to get him
    int m_officerAfterAwakeSid = 0; // 0: he never awakes
    int m_officerAwakeNeedOfficerNum = 0;
    int m_officerAwakeNeedSoulNum = 0;
    bool m_isAwake = false;
    int m_beforeAwakeSid = 0;
    int m_atlasExp = 0; // what he gives to a formation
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
    int m_theId = 0;
    // For chips, take care which sid is meant before a lookup: the kind's own and that of its
    // chips differ by chipSid.
    int m_theSid = 0; // the kind, or that of the chips
    int m_level = 0;
    // Starts again with each level, so it is not the sum of all that he has gained.
    int m_curExp = 0; // within the level
    int m_expForLevelUp = 0;
    int m_rank = 0;
    int m_cardsNumberNeededToPromoteRank = 0;
    int m_goldNumberNeededToPromoteRank = 0;
    int m_officerLevelNeededToPromoteRank = 0;
    bool m_isInUse = false;
    int m_theLocation = 0; // in the fleet, 0: none
    bool m_isChip = false;
    int m_chipsNumber = 0;
    bool m_isSelectedForDisband = false;
    std::vector<Attribute> m_theBasicAttributeInfoArray;
    std::vector<Attribute> m_theExtraAttributeInfoArray;
    std::vector<engine::Ref<OfficerEquipInfo>> m_equipInfoArray;
    std::vector<Skill> m_theSkillInfoArray;
    std::vector<Skill> m_theComboSkillInfoArray; // active when others stand beside him
};
