// The parsers of technologies, skills and services.

#include "classLoad/ClassLoader.h"
#include "game/campaign/StorySceneRules.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "sample/skill/AllianceSkill.h"
#include "sample/skill/FightBigSkillAni.h"
#include "sample/skill/Skill.h"
#include "sample/technology/Technology.h"

namespace {

// The parser names itself as the first argument of its base, so TableParser can reach the
// constants below at compile time, without virtual calls. The second argument is the class whose
// objects get the values.
struct TechnologyParser : TableParser<TechnologyParser, Technology> {
    static constexpr const char* CLASS_NAME = "technology";
    static constexpr const char* wrongObject = "TechnologyParser technology==null";
    // Each entry ties an attribute's name in the data to the member that takes the value: a setter
    // for a single value, or a getter whose list is filled in place. The two names can differ, as
    // gemConsumeArray goes to getGemNumArray and propConsumeArray to getPropConsumeSids, so look
    // for both when you trace a value.
    static constexpr Attribute<Technology> attributes[] = {
        { "moneyConsumeArray", into<&Technology::getMoneyConsumeArray> },
        { "metalConsumeArray", into<&Technology::getMetalConsumeArray> },
        { "oilConsumeArray", into<&Technology::getOilConsumeArray> },
        { "siliconConsumeArray", into<&Technology::getSiliconConsumeArray> },
        { "uraniumConsumeArray", into<&Technology::getUraniumConsumeArray> },
        { "gemConsumeArray", into<&Technology::getGemNumArray> },
        { "propConsumeArray", into<&Technology::getPropConsumeSids> },
        { "timeConsumeArray", into<&Technology::getTimeConsumeArray> },
        { "expRewardArray", into<&Technology::getExpRewardArray> },
        { "preconditionArray", into<&Technology::getPreconditionArray> },
        { "name", intoText<&Technology::setName> },
        { "level", into<&Technology::setLevel> },
        { "maxLevel", into<&Technology::setMaxLevel> },
        { "description", into<&Technology::setDescription> },
        { "description1", into<&Technology::setDescription1> },
        { "description2", into<&Technology::setDescription2> },
        { "percent", into<&Technology::setPercent> },
        { "requireLevel", into<&Technology::setRequireLevel> },
        { "baseType", into<&Technology::setBaseType> },
        { "attributeType", into<&Technology::setAttributeType> },
        { "value", into<&Technology::getValues> },
        { "fix", into<&Technology::setIsFix> },
        { "icon", into<&Technology::setIcon> },
    };
};

// Covers the bonus as well as the look in a battle. Alliance skills build on this table too, so a
// change here reaches them.
struct SkillParser : TableParser<SkillParser, Skill> {
    static constexpr const char* CLASS_NAME = "skill";
    static constexpr const char* wrongObject = "SkillParser Skill==null";
    // The lists don't all begin at the same level. value, levelRequire, propRequire and
    // upgradeConsumeArray start with level 0, but lifeArray and attackArray with level 1: the
    // number for level 3 is the fourth in value and the third in lifeArray. attributeType decides
    // how skillBaseType is understood, so the data must change both together: with 0 the entries
    // are attributes, otherwise ship types.
    static constexpr Attribute<Skill> attributes[] = {
        { "name", intoText<&Skill::setName> },
        { "level", into<&Skill::setLevel> },
        { "maxLevel", into<&Skill::setMaxLevel> },
        { "description", intoText<&Skill::setDescription> },
        { "description1", intoText<&Skill::setDescription1> },
        { "type", into<&Skill::setType> },
        { "style", into<&Skill::setStyle> },
        { "spreadEffect", into<&Skill::setSpreadEffect> },
        { "hitEffect", into<&Skill::setHitEffect> },
        { "delayEffect", into<&Skill::setDelayEffect> },
        { "deadEffect", into<&Skill::setDeadEffect> },
        { "value", into<&Skill::getValueArray> },
        { "levelRequire", into<&Skill::getLevelRequireArray> },
        { "propRequire", into<&Skill::getPropRequireArray> },
        { "attributeType", into<&Skill::setAttrType> },
        { "skillBaseType", into<&Skill::getBaseTypeArray> },
        { "fix", into<&Skill::setIsFix> },
        { "comboEffect", into<&Skill::setComboEffect> },
        { "hurtDelayTime", into<&Skill::setHurtDelayTime> },
        { "deadDelayTime", into<&Skill::setDeadDelayTime> },
        { "stateEffect", into<&Skill::setStateEffect> },
        { "stateEffectX", into<&Skill::setStateEffectX> },
        { "stateEffectY", into<&Skill::setStateEffectY> },
        { "effectDelayTime", into<&Skill::setEffectDelayTime> },
        { "blockTime", into<&Skill::setBlockTime> },
        { "lifeArray", into<&Skill::getLifeArray> },
        { "attackArray", into<&Skill::getAttackArray> },
        { "upgradeConsumeArray", into<&Skill::getUpgradeConsumeArray> },
        { "preSkillSid", into<&Skill::setPreSkillSid> },
        { "preSkillSid2", into<&Skill::setPreSkillSid2> },
        { "nextSkillSid", into<&Skill::setNextSkillSid> },
        { "nextSkillSid2", into<&Skill::setNextSkillSid2> },
        { "shipSkillName", intoText<&Skill::setShipSkillName> },
        { "removeDelayTime", into<&Skill::setRemoveDelayTime> },
        { "particleName", into<&Skill::setParticleName> },
        { "particlePositionX", into<&Skill::setParticlePositionX> },
        { "particlePositionY", into<&Skill::setParticlePositionY> },
        { "removeEffect", into<&Skill::setRemoveEffect> },
        { "missEffect", into<&Skill::setMissEffect> },
        { "emptyEffect", into<&Skill::setEmptyEffect> },
    };
};

// The third argument names SkillParser as the parent, because an AllianceSkill is a Skill and
// needs those attributes as well. Only what a plain skill lacks is listed here.
struct AllianceSkillParser : TableParser<AllianceSkillParser, AllianceSkill, SkillParser> {
    static constexpr const char* CLASS_NAME = "allianceSkill";
    static constexpr const char* wrongObject = "SkillParser Skill==null";
    // exp is the starting amount, which AllianceSkill::bytesRead replaces with the one from the
    // buffer. expArray is looked up by the current level, from 0: with 100 and 250, a skill at
    // level 1 needs 250 to reach level 2.
    static constexpr Attribute<AllianceSkill> attributes[] = {
        { "exp", into<&AllianceSkill::setExp> },
        { "levelLimit", into<&AllianceSkill::setLevelLimit> },
        { "expArray", into<&AllianceSkill::getExpArray> },
    };
};

// The numbers of color arrive as one list, and setColor takes them only if there are exactly
// three. Each is cut to eight bits, so the data has to stay within 0 to 255: 256 would turn into
// 0.
struct FightBigSkillAniParser : TableParser<FightBigSkillAniParser, FightBigSkillAni> {
    static constexpr const char* CLASS_NAME = "fightBigSkillAni";
    static constexpr const char* wrongObject = "FightBigSkillAniParser theOfficer==null";
    // name goes through into here, while SkillParser uses intoText for its own: m_name is meant to
    // hold the text key.
    static constexpr Attribute<FightBigSkillAni> attributes[] = {
        { "name", into<&FightBigSkillAni::setName> },
        { "halfStyle", into<&FightBigSkillAni::setHalfStyle> },
        { "blackStyle", into<&FightBigSkillAni::setBlackStyle> },
        { "particle_up", into<&FightBigSkillAni::setParticleUp> },
        { "particle_down", into<&FightBigSkillAni::setParticleDown> },
        { "color", into<&FightBigSkillAni::setColor> },
        { "officerSid", into<&FightBigSkillAni::setOfficerSid> },
    };
};

// A service has one baseType, one attrType and one value, each with a setter, so unlike a skill it
// has no list by level.
struct ServiceParser : TableParser<ServiceParser, Service> {
    static constexpr const char* CLASS_NAME = "service";
    static constexpr const char* wrongObject = "ServiceParser service==null";
    // skillId is stored by setSkillSid; the shorter name is the one that the data uses.
    static constexpr Attribute<Service> attributes[] = {
        { "name", intoText<&Service::setName> },
        { "icon", into<&Service::setIcon> },
        { "description", intoText<&Service::setDescription> },
        { "remainTime", into<&Service::setRemainTime> },
        { "endTime", into<&Service::setEndTime> },
        { "baseType", into<&Service::setBaseType> },
        { "attrType", into<&Service::setAttrType> },
        { "value", into<&Service::setValue> },
        { "propSid", into<&Service::setPropSid> },
        { "skillId", into<&Service::setSkillSid> },
        { "spySkillSid", into<&Service::setSpySkillSid> },
        { "debuffShow", into<&Service::setDebuffShow> },
        { "destruction_des1", intoText<&Service::setdestruction_des1> },
        { "destruction_des2", intoText<&Service::setdestruction_des2> },
    };
};

// Unlike in ServiceParser, baseType and value are lists here, and so is star. They go in through
// getters, so a single number in the data becomes a list with one entry.
struct ChapterServiceParser : TableParser<ChapterServiceParser, ChapterService> {
    static constexpr const char* CLASS_NAME = "chapterService";
    static constexpr const char* wrongObject = "ChapterServiceParser service==null";
    static constexpr Attribute<ChapterService> attributes[] = {
        { "name", intoText<&ChapterService::setName> },
        { "icon", into<&ChapterService::setIcon> },
        { "description", into<&ChapterService::setDescription> },
        { "baseType", into<&ChapterService::getBaseType> },
        { "value", into<&ChapterService::getArray> },
        { "chapter", into<&ChapterService::setChapter> },
        { "star", into<&ChapterService::getStarArray> },
        { "maxLevel", into<&ChapterService::setMaxLevel> },
    };
};

// These objects are constructed during static initialization, in the order of the lines, and each
// passes on its parser's CLASS_NAME. Nothing else here refers to them; their construction is their
// whole use, so a new parser needs its own line.
Delegating<TechnologyParser> _TechnologyParser(TechnologyParser::CLASS_NAME);
Delegating<SkillParser> _SkillParser(SkillParser::CLASS_NAME);
Delegating<AllianceSkillParser> _AllianceSkillParser(AllianceSkillParser::CLASS_NAME);
Delegating<FightBigSkillAniParser> _FightBigSkillAniParser(FightBigSkillAniParser::CLASS_NAME);
Delegating<ServiceParser> _ServiceParser(ServiceParser::CLASS_NAME);
Delegating<ChapterServiceParser> _ChapterServiceParser(ChapterServiceParser::CLASS_NAME);

// The targets are static members of other classes, and no field of ServiceFactory is filled. The
// factory is only the type that the table is read for.
constexpr Attribute<ServiceFactory> factoryAttributes[] = {
    { "checkPointArray", into<&StorySceneRules::chapterBuffArray> },
    { "boomFightBuffSidArray", into<&Player::boomFightBuffSidArray> },
    { "boomProductBuffSid", into<&Player::boomProductBuffSid> },
};

} // namespace

// The context and the object have no names because they aren't used. The values land in variables
// that the whole program shares, so a second element with the same attributes writes to the same
// places.
void ServiceFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, factoryAttributes, *this);
}
