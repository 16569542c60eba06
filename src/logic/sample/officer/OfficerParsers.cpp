// Reads officers, their super chips and the mines for chip materials, formations, boxes, and the library.

#include "classLoad/ClassLoader.h"
#include "game/officer/OfficerSystemRules.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/officer/BookShelfInfo.h"
#include "sample/officer/OfficerBox.h"
#include "sample/officer/OfficerEquipMaterial.h"
#include "sample/officer/OfficerFormation.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/officer/OfficerMine.h"

namespace {

// The target type is the factory, yet each entry writes to a member of OfficerSystemRules, so the
// values end up in the shared rules and not in the factory. The left name is the one in the data,
// and it often differs from the member: "icon" fills attributeIconImgNameArray.
constexpr Attribute<OfficerFactory> officerRules[] = {
    { "name", into<&OfficerSystemRules::attributeNameArray> },
    { "icon", into<&OfficerSystemRules::attributeIconImgNameArray> },
    { "expLimit", into<&OfficerSystemRules::expLimitArray> },
    { "gemCost", into<&OfficerSystemRules::gemCost> },
    { "officerChallengeLimitCount", into<&OfficerSystemRules::challengeLimitCount> },
    { "awakeNeedRank", into<&OfficerSystemRules::officerAwakeNeedRank> },
    { "rarity_1", into<&OfficerSystemRules::rarity1Array> },
    { "rarity_2", into<&OfficerSystemRules::rarity2Array> },
    { "rarity_3", into<&OfficerSystemRules::rarity3Array> },
    { "rarity_4", into<&OfficerSystemRules::rarity4Array> },
    { "awakeGers_1", into<&OfficerSystemRules::awakeGers1Array> },
    { "awakeGers_2", into<&OfficerSystemRules::awakeGers2Array> },
    { "awakeGers_3", into<&OfficerSystemRules::awakeGers3Array> },
    { "awakeGers_4", into<&OfficerSystemRules::awakeGers4Array> },
};

// The text carries descriptions but no sids, so each skill's place in the list, counted from 0, is
// passed where a sid is expected. "Fire,Shield" gives skill 0 "Fire" and skill 1 "Shield". A comma
// always ends a description, so none can contain one.
void readSkills(OfficerInfo& officer, const char* text)
{
    int place = 0;
    // Both flags are false: the skill starts inactive, and it is not a combination skill.
    // Combination skills come from OfficerParser::parserAttribute, which passes true for the last
    // flag.
    for (const std::string& description : str_kit::split(text, ","))
        officer.setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(place++, description, false, false);
}

// Fills an officer in two passes over the same element. The table below handles the attributes
// that can be stored one at a time; the combination skills need two attributes at once, so the
// override of parserAttribute adds them afterwards.
struct OfficerParser : TableParser<OfficerParser, OfficerInfo> {
    // The name under which the parser is registered at the end of the namespace. It need not
    // resemble the class that gets filled: "generals" fills OfficerInfo, and "OfficerMineOre"
    // further down fills OfficerEquipMaterial.
    static constexpr const char* CLASS_NAME = "generals";
    static constexpr const char* wrongObject = "OfficerParser theOfficer==null";
    // An entry names either a setter, a getter whose result is filled in place, or a plain
    // function that takes the object and the raw text. "skill" uses such a function because one
    // text becomes several skills.
    static constexpr Attribute<OfficerInfo> attributes[] = {
        { "sid", into<&OfficerInfo::setTheSid> },
        { "generalsName", into<&OfficerInfo::setName> },
        { "generalsDes", into<&OfficerInfo::setDes> },
        { "generalsStoryDes", into<&OfficerInfo::setStoryDes> },
        { "chipsName", into<&OfficerInfo::setChipName> },
        { "generalsIcon", into<&OfficerInfo::setAvatarImageName> },
        { "generalsPic", into<&OfficerInfo::setBigAvatarImageName> },
        { "maxLevel", into<&OfficerInfo::setMaxLevel> },
        { "maxRank", into<&OfficerInfo::setMaxRank> },
        { "rarity", into<&OfficerInfo::setQuality> },
        { "coefficientRarity", into<&OfficerInfo::setExtraAttributeGrowthFactor> },
        { "exp", into<&OfficerInfo::getExpRequiredForLevelUpArray> },
        { "rankNeed", into<&OfficerInfo::getPromoteRankCardsNumberNeededArray> },
        { "rankNeedGold", into<&OfficerInfo::getPromoteRankGoldNumberNeededArray> },
        { "rankNeedLevel", into<&OfficerInfo::getPromoteRankOfficerLevelNeededArray> },
        { "disbandExp", into<&OfficerInfo::getExpForDisbandArray> },
        { "disbandSpirit", into<&OfficerInfo::getOfficerSpiritForDisbandArray> },
        { "summon", into<&OfficerInfo::setChipsNumberNeededToGetOfficer> },
        { "basicOfBasic", into<&OfficerInfo::getBasicAttributeBaseValueArray> },
        { "addOfBasic", into<&OfficerInfo::getBasicAttributeGrowthValueArray> },
        { "basicOfAdds", into<&OfficerInfo::getExtraAttributeBaseValueArray> },
        { "addOfAdds", into<&OfficerInfo::getExtraAttributeGrowthValueArray> },
        { "skill", readSkills },
        { "outputWay", into<&OfficerInfo::getGetTypeArray> },
        { "sidAfter", into<&OfficerInfo::setOfficerAfterAwakeSid> },
        { "awakeNeedGer", into<&OfficerInfo::setOfficerAwakeNeedOfficerNum> },
        { "awakeNeedSoul", into<&OfficerInfo::setOfficerAwakeNeedSoulNum> },
        { "isAwakeGer", into<&OfficerInfo::setIsAwake> },
        { "sidBefore", into<&OfficerInfo::setBeforeAwakeSid> },
        { "generalsAtlasExp", into<&OfficerInfo::setAtlasExp> },
    };
    // The descriptions and the sids of an officer's combination skills come in two lists of the same length.
    struct Combos {
        std::vector<std::string> descriptions;
        std::vector<int> sids;
    };
    // These two have a table and a target of their own because neither list is enough to make a
    // skill. Both must be complete before they can be paired, so they are gathered in a Combos
    // first.
    static constexpr Attribute<Combos> comboAttributes[] = {
        { "yoke", into<&Combos::descriptions> },
        { "yokeSkillId", into<&Combos::sids> },
    };
    // Keeps the common reading and adds the combination skills. Unlike the plain skills from
    // readSkills, these are entered under the sids that the data gives.
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override
    {
        // Without this call the override would replace the common reading, and nothing in the
        // attributes table would reach the officer.
        TableParser::parserAttribute(element, context, object);
        // The result may be null, and the loop below tests it before each use.
        auto* officer = engine::as<OfficerInfo>(object);
        // A fresh Combos for each element keeps the lists of one officer from running into those
        // of the next.
        Combos combos;
        readAttributes(element, comboAttributes, combos);
        // Entries are paired by place, and the shorter list sets the limit: three descriptions
        // with two sids give two skills, and the third description is dropped. If either list is
        // empty, no combination skill is added.
        for (std::size_t i = 0; officer && i < std::min(combos.descriptions.size(), combos.sids.size()); ++i)
            officer->setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(combos.sids[i], combos.descriptions[i], false, true);
    }
};

struct BookShelfInfoParser : TableParser<BookShelfInfoParser, BookShelfInfo> {
    static constexpr const char* CLASS_NAME = "bookShelf";
    static constexpr const char* wrongObject = "BookShelfInfoParser theOfficer==null";
    static constexpr Attribute<BookShelfInfo> attributes[] = {
        { "limiteLevel", into<&BookShelfInfo::setLimiteLevel> },
        { "value", into<&BookShelfInfo::setValue> },
        { "costTime", into<&BookShelfInfo::setCostTime> },
    };
};

// One element carries the rules for digging and also the highest level of the equipment, so both
// are read here. As with officerRules, the values go to OfficerSystemRules. The names differ in
// places: "settleTime" fills officerMineMinTime, and "maxDipTime" fills officerMineDigMaxTime.
constexpr Attribute<OfficerEquipFactory> mineRules[] = {
    { "openOfficerMine", into<&OfficerSystemRules::openOfficerMinesArray> },
    { "deepDigCount", into<&OfficerSystemRules::mineDigVIPCountArray> },
    { "deepDigGemCost", into<&OfficerSystemRules::mineDigGemCostArray> },
    { "deepDigEarnTime", into<&OfficerSystemRules::mineDigTimeArray> },
    { "maxLv", into<&OfficerSystemRules::officerEquipMentMaxLv> },
    { "settleTime", into<&OfficerSystemRules::officerMineMinTime> },
    { "maxBox", into<&OfficerSystemRules::officerMaterialBagMaxNum> },
    { "maxDipTime", into<&OfficerSystemRules::officerMineDigMaxTime> },
};

// Each entry has a level of its own and the sid of the next level, so the levels of a piece form a
// chain of separate entries.
struct OfficerEquipParser : TableParser<OfficerEquipParser, OfficerEquipInfo> {
    static constexpr const char* CLASS_NAME = "OfficerEquipment";
    static constexpr const char* wrongObject = "OfficerEquipParser theInfo==null";
    static constexpr Attribute<OfficerEquipInfo> attributes[] = {
        { "type", into<&OfficerEquipInfo::setIndexType> },
        { "Lv", into<&OfficerEquipInfo::setLv> },
        { "nextLvSid", into<&OfficerEquipInfo::setNextLvSid> },
        { "name", into<&OfficerEquipInfo::setName> },
        { "des", into<&OfficerEquipInfo::setDes> },
        { "icon", into<&OfficerEquipInfo::setImageName> },
        { "valueAdd", into<&OfficerEquipInfo::getAddValueArray> },
        { "needProps", into<&OfficerEquipInfo::getNeedProps> },
    };
};

// Fills just the fixed part of a mine. The digging state is not in the table, so a mine that is
// read from the data keeps its defaults: not working, with an end time of 0.
struct OfficerMineParser : TableParser<OfficerMineParser, OfficerMine> {
    static constexpr const char* CLASS_NAME = "OfficerMine";
    static constexpr const char* wrongObject = "OfficerMineParser theInfo==null";
    static constexpr Attribute<OfficerMine> attributes[] = {
        { "name", into<&OfficerMine::setName> },
        { "des", into<&OfficerMine::setDes> },
        { "icon", into<&OfficerMine::setImageName> },
        { "anima", into<&OfficerMine::setAnimaName> },
        { "dropSid", into<&OfficerMine::getDropedSidArray> },
    };
};

struct OfficerEquipMaterialParser : TableParser<OfficerEquipMaterialParser, OfficerEquipMaterial> {
    static constexpr const char* CLASS_NAME = "OfficerMineOre";
    static constexpr const char* wrongObject = "OfficerEquipMaterialParser theInfo==null";
    static constexpr Attribute<OfficerEquipMaterial> attributes[] = {
        { "name", into<&OfficerEquipMaterial::setName> },
        { "des", into<&OfficerEquipMaterial::setDescription> },
        { "icon", into<&OfficerEquipMaterial::setIcon> },
        { "des_1", into<&OfficerEquipMaterial::setDescription1> },
        { "type", into<&OfficerEquipMaterial::setType> },
    };
};

struct OfficerFormationParser : TableParser<OfficerFormationParser, OfficerFormation> {
    static constexpr const char* CLASS_NAME = "generalsAtlas";
    static constexpr const char* wrongObject = "OfficerFormationParser theInfo==null";
    static constexpr Attribute<OfficerFormation> attributes[] = {
        { "name", into<&OfficerFormation::setName> },
        { "description", into<&OfficerFormation::setDescription> },
        { "sortId", into<&OfficerFormation::setOrder> },
        { "levelMax", into<&OfficerFormation::setLvMax> },
        { "generalSids", into<&OfficerFormation::getFormationNeededOfficeArray> },
        { "coordinates", into<&OfficerFormation::getFormationOfficerPositionArray> },
        { "exp", into<&OfficerFormation::getFormationNeededUpgExpArray> },
        { "effectSize", into<&OfficerFormation::getFormationAttributeAddArray> },
        { "type", into<&OfficerFormation::setAttrType> },
        { "skillBaseType", into<&OfficerFormation::getBaseTypeArray> },
    };
};

// Reads which chips a box can hold: for each quality their sids, such as "1,61001,61002:3,61005".
void readChips(OfficerBox& box, const char* text)
{
    // The loop appends, so without this a box that is read a second time would keep its old groups
    // in front of the new ones.
    box.getGeneralsSidsArray().clear();
    // Colons part the groups, and the conversion of each group deals with the commas. The example
    // above gives two lists, {1, 61001, 61002} and {3, 61005}. The quality stays in front as the
    // first number, so code that wants the sids must start at the second.
    for (const std::string& group : str_kit::split(text, ":"))
        attribute::convert(group.c_str(), box.getGeneralsSidsArray().emplace_back());
}

// "generalsSids" goes through readChips because its text has two kinds of separators, which makes
// it a list of lists. "probs" is read as an attribute of its own, and nothing here checks its
// length against the number of groups.
struct OfficerBoxParser : TableParser<OfficerBoxParser, OfficerBox> {
    static constexpr const char* CLASS_NAME = "generalsBox";
    static constexpr const char* wrongObject = "OfficerBox==null";
    static constexpr Attribute<OfficerBox> attributes[] = {
        { "name", into<&OfficerBox::setBoxName> },
        { "descriptions", into<&OfficerBox::getDescriptionsArray> },
        { "type", into<&OfficerBox::setType> },
        { "timeLimit", into<&OfficerBox::setTimeLimit> },
        { "bottom", into<&OfficerBox::setBgSpriteName> },
        { "icon", into<&OfficerBox::setIconSpriteName> },
        { "rhombusIcon", into<&OfficerBox::setRhombusIconSpriteName> },
        { "price", into<&OfficerBox::setPrice> },
        { "probs", into<&OfficerBox::getGeneralsProbsArray> },
        { "generalsSids", readChips },
    };
};

// These objects are not used by name again: constructing them as the program sets up its statics
// is what hands each parser's name over. The names are compile-time constants, so they are ready
// whatever the order of construction. A parser added above needs a line here as well.
Delegating<OfficerParser> _OfficerParser(OfficerParser::CLASS_NAME);
Delegating<BookShelfInfoParser> _BookShelfInfoParser(BookShelfInfoParser::CLASS_NAME);
Delegating<OfficerEquipParser> _OfficerEquipParser(OfficerEquipParser::CLASS_NAME);
Delegating<OfficerMineParser> _OfficerMineParser(OfficerMineParser::CLASS_NAME);
Delegating<OfficerEquipMaterialParser> _OfficerEquipMaterialParser(OfficerEquipMaterialParser::CLASS_NAME);
Delegating<OfficerFormationParser> _OfficerFormationParser(OfficerFormationParser::CLASS_NAME);
Delegating<OfficerBoxParser> _OfficerBoxParser(OfficerBoxParser::CLASS_NAME);

} // namespace

// The context and the object are ignored, because the element holds rules for all officers and not
// the data of one. The factory passes itself as the target that the table's type asks for.
void OfficerFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, officerRules, *this);
}

// Works like the method of OfficerFactory, but with the rules for mines and equipment.
void OfficerEquipFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, mineRules, *this);
}
