/*
 * Ties the attributes of the spy data to the members that store them. The tables inside the
 * parsers fill single objects: spies, their equipment, skills, talents and trainings. The table
 * named rules fills static members of SpySystemRules instead, through
 * spySystemFactory::parserAttribute. The Delegating objects near the end pass on the class names
 * at program start, before a table can be read. What a player's own spy has reached, such as his
 * level or hit points, isn't in these tables but comes from the buffer in spyInfo::bytesRead.
 */
#include "classLoad/ClassLoader.h"
#include "game/spy/SpySystemRules.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/spy/spyInfo.h"
#include "sample/spy/spyTalentBuff.h"
#include "sample/spy/spyTalentSkill.h"

namespace {

// The names on the left are keys that must equal those in the data letter by letter, so
// additonalSpeedUpGetExpTime can't change on one side alone. The order of the levels in
// discolorNeedEquipmentLevel matters: spyEquipment::getRank takes the first one above the piece's
// level, so they must rise.
constexpr Attribute<spySystemFactory> rules[] = {
    { "maxEnergy", into<&SpySystemRules::spyMaxEnergy> },
    { "spyLvUpNeedExp", into<&SpySystemRules::spyLvUpNeedExpArray> },
    { "equipmentLvUpNeedMaterial", into<&SpySystemRules::spyEquipLvUpNeedMaterial> },
    { "rankNeedLevel", into<&SpySystemRules::spyRankNeedLevel> },
    { "rankNeedEquipmentLevel", into<&SpySystemRules::spyRankNeedEquipLevel> },
    { "discolorNeedEquipmentLevel", into<&SpySystemRules::spyEquipChageColorLv> },
    { "needShowSpySids", into<&SpySystemRules::spyTotalSidArray> },
    { "spyGetExpSpeedUpPrice", into<&SpySystemRules::spyAddPriceArray> },
    { "additonalSpeedUpGetExpTime", into<&SpySystemRules::spyAddExpArray> },
    { "rankUnlockSkillName", into<&SpySystemRules::spyRankUnlockSkillName> },
    { "basisSpeedUpGetExpTime", into<&SpySystemRules::spyBasicGainExp> },
    { "infoNeedSkillSidRank_4", into<&SpySystemRules::spyPurpleSkillArray> },
    { "infoNeedSkillSidRank_5", into<&SpySystemRules::spyOrangeSkillArray> },
    { "infoNeedSkillSidRank_6", into<&SpySystemRules::spyRedSkillArray> },
    { "vipSpeedUpBuyCount", into<&SpySystemRules::spyVipSpeedUpBuyCount> },
    { "resetTrainingCost", into<&SpySystemRules::spyResetTrainingCost> },
};

struct spyInfoParser : TableParser<spyInfoParser, spyInfo> {
    static constexpr const char* CLASS_NAME = "spyInfo";
    static constexpr const char* wrongObject = "spyInfoParser theSpyInfo==null";
    // A spy's strength is the sum of two lists, as getOwnValue shows. Attack, Hp and Speed are by
    // level from 0, but the rankAdd lists are by rank from 1: at level 10 and rank 2, Hp gives its
    // eleventh entry and rankAddHp its second. spyTraingSid lists the trainings that bytesRead
    // creates for the spy.
    static constexpr Attribute<spyInfo> attributes[] = {
        { "spyName", into<&spyInfo::setName> },
        { "spyIcon", into<&spyInfo::setImageName> },
        { "spyPic", into<&spyInfo::setBigImageName> },
        { "maxLevel", into<&spyInfo::setMaxLevel> },
        { "maxRank", into<&spyInfo::setMaxRank> },
        { "spyTalentSid", into<&spyInfo::getTalentSidArray> },
        { "Attack", into<&spyInfo::getAttackLvArray> },
        { "Hp", into<&spyInfo::getHpLvArray> },
        { "Speed", into<&spyInfo::getSpeedLvArray> },
        { "expGain", into<&spyInfo::getExpGainLvArray> },
        { "rankAddAttack", into<&spyInfo::getRankAttackArray> },
        { "rankAddHp", into<&spyInfo::getRankHpArray> },
        { "rankAddSpeed", into<&spyInfo::getRankSpeedArray> },
        { "rankAddExpGain", into<&spyInfo::getRankExpGainArray> },
        { "spyTraingSid", into<&spyInfo::getTrainSidArray> },
    };
};

// There are no lists by rank as for a spy, since a piece's rank follows from its level.
struct spyEquipmentParser : TableParser<spyEquipmentParser, spyEquipment> {
    static constexpr const char* CLASS_NAME = "spyEquipment";
    static constexpr const char* wrongObject = "spyEquipmentParser theSpyEquip==null";
    static constexpr Attribute<spyEquipment> attributes[] = {
        { "spyEquipmentName", into<&spyEquipment::setName> },
        { "spyEquipmentIcon", into<&spyEquipment::setImageName> },
        { "maxLevel", into<&spyEquipment::setMaxLevel> },
        { "Attack", into<&spyEquipment::getAttackLvArray> },
        { "Hp", into<&spyEquipment::getHpLvArray> },
        { "Speed", into<&spyEquipment::getSpeedLvArray> },
    };
};

// What the entries of Value mean depends on the skill. spyInfo reads those of Treatment by stat,
// one percentage for each, but takes only the first entry of Suitcase.
struct spySkillParser : TableParser<spySkillParser, spySkill> {
    static constexpr const char* CLASS_NAME = "spySkill";
    static constexpr const char* wrongObject = "spySkillParser theSpySkill==null";
    static constexpr Attribute<spySkill> attributes[] = {
        { "spySkillName", into<&spySkill::setName> },
        { "spySkillDes", into<&spySkill::setDes> },
        { "spySkillIcon", into<&spySkill::setImageName> },
        { "Price", into<&spySkill::setPrice> },
        { "Quality", into<&spySkill::setQuality> },
        { "lowServiceSid", into<&spySkill::setLowServiceSid> },
        { "highServiceSid", into<&spySkill::setHighServiceSid> },
        { "lowSkillSid", into<&spySkill::setLowSkillSid> },
        { "highSkillSid", into<&spySkill::setHighSkillSid> },
        { "Value", into<&spySkill::getValueArray> },
        { "isShowTime", into<&spySkill::setIsShowTime> },
    };
};

// The class name in the data is spyTalent, without the rest of the type's name, so search for
// both.
struct spyTalentSkillParser : TableParser<spyTalentSkillParser, spyTalentSkill> {
    static constexpr const char* CLASS_NAME = "spyTalent";
    static constexpr const char* wrongObject = "spyTalentSkillParser theSpyTalentSkill==null";
    static constexpr Attribute<spyTalentSkill> attributes[] = {
        { "spyTalentName", into<&spyTalentSkill::setName> },
        { "spyTalentDes", into<&spyTalentSkill::setDes> },
        { "Quality", into<&spyTalentSkill::setQuality> },
        { "unlockRank", into<&spyTalentSkill::setUnlockRank> },
    };
};

// A buff takes nothing but its description from the data.
struct spyTalentBuffParser : TableParser<spyTalentBuffParser, spyTalentBuff> {
    static constexpr const char* CLASS_NAME = "spyTalentBuff";
    static constexpr const char* wrongObject = "spyTalentBuffParser theSpyTalentBuff==null";
    static constexpr Attribute<spyTalentBuff> attributes[] = {
        { "spyTalentBuffDes", into<&spyTalentBuff::setDes> },
    };
};

// spyInfo::bytesRead creates these objects by sid through spySkillFactory. Whether a training is
// done isn't an attribute here; the buffer tells it for each spy.
struct spyTrainingParser : TableParser<spyTrainingParser, spyTrainInfo> {
    static constexpr const char* CLASS_NAME = "spyTraining";
    static constexpr const char* wrongObject = "spyTrainingParser theSpyTrainInfo==null";
    // The three values for hit points, speed and attack are single numbers and not lists, as a
    // training has no levels.
    static constexpr Attribute<spyTrainInfo> attributes[] = {
        { "indexSid", into<&spyTrainInfo::setTheIndex> },
        { "trainingType", into<&spyTrainInfo::setTheType> },
        { "spyTraingIcon", into<&spyTrainInfo::setImage> },
        { "spyTraingName", into<&spyTrainInfo::setName> },
        { "spyTraingDesFull", into<&spyTrainInfo::setDesFull> },
        { "spyTraingDesSimple", into<&spyTrainInfo::setDesSimple> },
        { "clickIf", into<&spyTrainInfo::setIsCanClick> },
        { "spyHpValue", into<&spyTrainInfo::setHpValue> },
        { "spySpeedValue", into<&spyTrainInfo::setSpeedValue> },
        { "spyAttackValue", into<&spyTrainInfo::setAttackValue> },
    };
};

// Each name comes from the parser's own constant, so the table and this line can't drift apart.
Delegating<spyInfoParser> _spyInfoParser(spyInfoParser::CLASS_NAME);
Delegating<spyEquipmentParser> _spyEquipmentParser(spyEquipmentParser::CLASS_NAME);
Delegating<spySkillParser> _spySkillParser(spySkillParser::CLASS_NAME);
Delegating<spyTalentSkillParser> _spyTalentSkillParser(spyTalentSkillParser::CLASS_NAME);
Delegating<spyTalentBuffParser> _spyTalentBuffParser(spyTalentBuffParser::CLASS_NAME);
Delegating<spyTrainingParser> _spyTrainingParser(spyTrainingParser::CLASS_NAME);

} // namespace

// The factory passes itself as the target, yet the entries of rules write to SpySystemRules. The
// other two parameters are not used.
void spySystemFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*) { readAttributes(element, rules, *this); }
