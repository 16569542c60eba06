/*
 * Connects the data of both alliance wars to the code. General settings go from the two factories
 * into rule classes, while buildings and prizes are samples whose parsers consist of a table of
 * attributes. The global objects at the end tie each parser to its name in the data.
 */
#include "classLoad/ClassLoader.h"
#include "game/alliancewar/AllianceWarRules.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/alliance/AllianceWarTechBuildingInfo.h"
#include "sample/alliance/allianceWarAward.h"

namespace {

// The values go to fields of two rule classes, so the factory passed along with the table isn't
// what gets changed.
constexpr Attribute<AllianceWarFactory> rules[] = {
    { "auctionAdd", into<&AllianceWarRules::moneyToIncreaseEachBetStep> },
    { "donateGems", into<&AllianceWarResourceRules::gemCostArray> },
    { "allianceBuildMaxLevel", into<&AllianceWarRules::maxLevelForTechBuilding> },
    { "techBuildingSidArray", into<&AllianceWarRules::techBuildingSidArray> },
};

struct AllianceWarTechBuildingParser : TableParser<AllianceWarTechBuildingParser, AllianceWarTechBuildingInfo> {
    static constexpr const char* CLASS_NAME = "allianceBuild";
    static constexpr const char* wrongObject = "AllianceWarTechBuildingParser theOfficer==null";
    // exp fills the building's list of points by level through a reference.
    // AllianceWarTechBuildingInfo::setLevel looks values up in it, so the list has to be there
    // before a level is set.
    static constexpr Attribute<AllianceWarTechBuildingInfo> attributes[] = {
        { "name", into<&AllianceWarTechBuildingInfo::setName> },
        { "pic", into<&AllianceWarTechBuildingInfo::setImageName> },
        { "icon", into<&AllianceWarTechBuildingInfo::setIconName> },
        { "des", into<&AllianceWarTechBuildingInfo::setIntroduction> },
        { "exp", into<&AllianceWarTechBuildingInfo::getTechPointRequiredForLevelUpArray> },
    };
};

// Holds the sids of the prizes to show; the prizes themselves are read by AllianceWarAwardParser.
constexpr Attribute<NewAllianceWarFactory> newWarRules[] = {
    { "showAllianceWarAwardSid", into<&NewAllianceWarInfo::awardSidArray> },
};

struct AllianceWarAwardParser : TableParser<AllianceWarAwardParser, allianceWarAward> {
    static constexpr const char* CLASS_NAME = "allianceWarAward";
    static constexpr const char* wrongObject = "AllianceWarAwardParser==null";
    // awardsid goes through a getter that returns the prize's own vector, in which sids and
    // numbers take turns, so an entry's position decides its meaning.
    static constexpr Attribute<allianceWarAward> attributes[] = {
        { "titleDes", into<&allianceWarAward::settitleDes> },
        { "awardsid", into<&allianceWarAward::getAwardSidArray> },
        { "gemNum", into<&allianceWarAward::setGemNum> },
    };
};

// Constructed at program start with names that are compile-time constants, so they don't depend on
// the order of initialization.
Delegating<AllianceWarTechBuildingParser> _AllianceWarTechBuildingParser(AllianceWarTechBuildingParser::CLASS_NAME);
Delegating<AllianceWarAwardParser> _AllianceWarAwardParser(AllianceWarAwardParser::CLASS_NAME);

} // namespace

void AllianceWarFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*) { readAttributes(element, rules, *this); }

void NewAllianceWarFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, newWarRules, *this);
}
