// The parsers of buildings, and of the conditions for building them.

#include "classLoad/ClassLoader.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/DefenceBuilding.h"
#include "sample/building/Godown.h"
#include "sample/building/PreCondition.h"
#include "sample/building/TechnologyBuilding.h"

namespace {

// Maps the factory's own attributes to static lists. A resource list is picked by the building's
// type, so one list serves every building of that kind. The last entry is looked up by the
// player's user state, not by a building's level.
constexpr Attribute<BuildingFactory> factoryAttributes[] = {
    { "metal", into<&ResourceBuilding::metal> },
    { "oil", into<&ResourceBuilding::oil> },
    { "silicon", into<&ResourceBuilding::silicon> },
    { "uranium", into<&ResourceBuilding::uranium> },
    { "money", into<&ResourceBuilding::money> },
    { "commandCapacity", into<&CommandCenter::capacityArray> },
    { "commandProduce", into<&CommandCenter::produceRateArray> },
    { "vipProuceQueue", into<&Produce::produceQueue> },
};

// Whether the text is "false" or a beginning of it, such as "f" or "FAL". An empty text counts, too.
bool isFalseOrItsBeginning(std::string_view text) { return str_kit::ignorecase_traits::compare("false", text.data(), text.size()) == 0; }

// The parsers of special buildings build on this table by naming it as the third argument of
// TableParser. An entry with a getter needs one that returns its list by reference, as values read
// into a copy would be lost. For isRemove, an empty text, "f" and "FALSE" give false, while "0" or
// "no" give true.
struct BuildingParser : TableParser<BuildingParser, Building> {
    static constexpr const char* CLASS_NAME = "building";
    static constexpr const char* wrongObject = "BuildingParser building==null";
    static constexpr Attribute<Building> attributes[] = {
        { "buildType", into<&Building::setType> },
        { "level", into<&Building::setLevel> },
        { "maxLevel", into<&Building::setMaxLevel> },
        { "buildName", intoText<&Building::setName> },
        { "infoArray1", into<&Building::getInfoArray1> },
        { "infoArray2", into<&Building::getInfoArray2> },
        { "isRemove", [](Building& building, const char* text) { building.setIsRemove(!isFalseOrItsBeginning(text)); } },
        { "foreBuildSids", into<&Building::getForeBuildArray> },
        { "moneyConsumeArray", into<&Building::getMoneyConsumeArray> },
        { "metalConsumeArray", into<&Building::getMetalConsumeArray> },
        { "oilConsumeArray", into<&Building::getOilConsumeArray> },
        { "siliconConsumeArray", into<&Building::getSiliconConsumeArray> },
        { "uraniumConsumeArray", into<&Building::getUraniumConsumeArray> },
        { "gemConsumeArray", into<&Building::getGemConsumeArray> },
        { "timeConsumeArray", into<&Building::getTimeForBuildingArray> },
        { "expRewardArray", into<&Building::getExpRewardArray> },
        { "style", into<&Building::setStyle> },
        { "icon", into<&Building::setIcon> },
        { "buildDescription", intoText<&Building::setDescription> },
    };
};

// CommandCenter derives from ResourceBuilding, but its parser builds on BuildingParser, so the
// "capacity" entry of ResourceBuildingParser isn't in its tables. Its capacities and rates are
// static lists and come from factoryAttributes.
struct CommandCenterParser : TableParser<CommandCenterParser, CommandCenter, BuildingParser> {
    static constexpr const char* CLASS_NAME = "commandCenter";
    static constexpr const char* wrongObject = "CommandCenterParser commandCenter==null";
    static constexpr Attribute<CommandCenter> attributes[] = {
        { "pretendType", into<&CommandCenter::setPretendType> },
        { "isFight", into<&CommandCenter::setIsFight> },
    };
};

// The list holds pairs of a needed level and a sid, sorted by level. With 1,101,3,102 a building
// of level 2 offers just 101, as the lookup stops at the first level that is too high.
struct PropBuildingParser : TableParser<PropBuildingParser, PropBuilding, BuildingParser> {
    static constexpr const char* CLASS_NAME = "propBuilding";
    static constexpr const char* wrongObject = "PropBuildingParser propBuilding==null";
    static constexpr Attribute<PropBuilding> attributes[] = {
        { "buildPropSids", into<&PropBuilding::getBuildPropSid> },
    };
};

// The capacities are looked up by the player's level, so the list must follow his levels and not
// those of the building.
struct DefenceBuildingParser : TableParser<DefenceBuildingParser, DefenceBuilding, BuildingParser> {
    static constexpr const char* CLASS_NAME = "defenceBuilding";
    static constexpr const char* wrongObject = "DefenceBuildingParser defenceBuilding==null";
    static constexpr Attribute<DefenceBuilding> attributes[] = {
        { "capacityArray", into<&DefenceBuilding::setDefenceNum> },
        { "capacityArray", into<&DefenceBuilding::getDefenceCapacityArray> },
        { "defenceType", into<&DefenceBuilding::setDefenceType> },
        { "unitSid", into<&DefenceBuilding::setUnitSid> },
    };
};

// The capacities belong to the object, not to the class, so two kinds of godown can differ.
struct GodownParser : TableParser<GodownParser, Godown, BuildingParser> {
    static constexpr const char* CLASS_NAME = "godown";
    static constexpr const char* wrongObject = "GodownParser godown==null";
    static constexpr Attribute<Godown> attributes[] = {
        { "capacity", into<&Godown::getCapacityArray> },
    };
};

// The list sits behind a shared pointer, so values read into a template also reach its copies. The
// production rates are static and come from factoryAttributes.
struct ResourceBuildingParser : TableParser<ResourceBuildingParser, ResourceBuilding, BuildingParser> {
    static constexpr const char* CLASS_NAME = "resourceBuilding";
    static constexpr const char* wrongObject = "ResourceBuildingParser resourceBuilding==null";
    static constexpr Attribute<ResourceBuilding> attributes[] = {
        { "capacity", into<&ResourceBuilding::getResourceLimitArray> },
    };
};

// Shares the table and the object type of PropBuildingParser. The new CLASS_NAME hides the
// inherited one for the registration below, but TableParser is instantiated with
// PropBuildingParser and still sees "propBuilding" there.
struct ShipBuildingParser : PropBuildingParser {
    static constexpr const char* CLASS_NAME = "shipBuilding";
};

// allTech is static, so a second technology building with this attribute would write to the same
// list.
struct TechnologyBuildingParser : TableParser<TechnologyBuildingParser, TechnologyBuilding, BuildingParser> {
    static constexpr const char* CLASS_NAME = "technologyBuilding";
    static constexpr const char* wrongObject = "TechnologyBuildingParser building==null";
    static constexpr Attribute<TechnologyBuilding> attributes[] = {
        { "buildPropSids", into<&TechnologyBuilding::allTech> },
    };
};

// An attribute that is left out keeps the member's 0, and a buildType of 0 asks for no building.
struct PreConditionParser : TableParser<PreConditionParser, PreCondition> {
    static constexpr const char* CLASS_NAME = "preCondition";
    static constexpr const char* wrongObject = "TaskParser task==null";
    static constexpr Attribute<PreCondition> attributes[] = {
        { "buildType", into<&PreCondition::setBuildType> },
        { "buildLevel", into<&PreCondition::setBuildLevel> },
        { "playerLevel", into<&PreCondition::setPlayerLevel> },
        { "reputationLevel", into<&PreCondition::setReputationLevel> },
    };
};

// Nothing else here names these objects; they exist for what their constructors do at start-up.
// CLASS_NAME is constexpr, so it is ready whatever the order in which static objects are built.
Delegating<BuildingParser> _BuildingParser(BuildingParser::CLASS_NAME);
Delegating<CommandCenterParser> _CommandCenterParser(CommandCenterParser::CLASS_NAME);
Delegating<PropBuildingParser> _PropBuildingParser(PropBuildingParser::CLASS_NAME);
Delegating<DefenceBuildingParser> _DefenceBuildingParser(DefenceBuildingParser::CLASS_NAME);
Delegating<GodownParser> _GodownParser(GodownParser::CLASS_NAME);
Delegating<ResourceBuildingParser> _ResourceBuildingParser(ResourceBuildingParser::CLASS_NAME);
Delegating<ShipBuildingParser> _ShipBuildingParser(ShipBuildingParser::CLASS_NAME);
Delegating<TechnologyBuildingParser> _TechnologyBuildingParser(TechnologyBuildingParser::CLASS_NAME);
Delegating<PreConditionParser> _PreConditionParser(PreConditionParser::CLASS_NAME);

} // namespace

// The entries write to static lists, so buildings that exist already see the new values, too.
void BuildingFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, factoryAttributes, *this);
}
