// Reads the data of activities: boards, charts, routes, and the growth plan.

#include "classLoad/ClassLoader.h"
#include "game/activity/ActivityRules.h"
#include "game/activity/GrowUpActivity.h"
#include "game/giantship/ShipOfWarRules.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/activity/Adventures.h"
#include "sample/activity/DiceActivityElement.h"
#include "sample/activity/LevelQuestInfo.h"
#include "sample/activity/MarivoPoint.h"
#include "sample/activity/ProgreesivePoint.h"
#include "sample/activity/ShippingPortInfo.h"
#include "sample/activity/The_ship_of_war_boss.h"

#include <cstring>
#include <strings.h>

using engine::make;

namespace {

// Reads the positions of the board's squares, such as "10:20,30:40".
void readSquares(ActivityFactory&, const char* text)
{
    // The numbers arrive grouped by square, so "10:20,30:40" becomes {10, 20} and {30, 40}.
    std::vector<std::vector<float>> squares;
    attribute::convert(text, squares);
    // The array is static and outlives this call, so without this a second reading would append
    // its squares to the old ones.
    DiceActivityRules::diceActivityPointArray.clear();
    for (std::vector<float>& square : squares) {
        // Forces exactly two numbers, as the next line reads both without a check. A lone 10
        // becomes {10, 0}, and a third number is dropped.
        square.resize(2);
        DiceActivityRules::diceActivityPointArray.push_back({ square[0], square[1] });
    }
}

// Rebuilds the plan's rewards by level. The factory goes unused because the list is static in
// GrowUpActivity; the parameter is there to fit the table of attributes.
void readLevelSteps(ActivityFactory&, const char* text)
{
    std::vector<std::array<int, 2>> steps;
    attribute::convert(text, steps);
    GrowUpActivity::growUpLevelArray.clear();
    // The data gives the level first and the award second. Both are plain ints, so swapped numbers
    // would go unnoticed.
    for (auto [level, award] : steps)
        GrowUpActivity::growUpLevelArray.push_back(make<GrowUpActivtyLevelElement>(level, award));
}

// Works like readLevelSteps, but with three numbers a step: how many buyers, the award, and a
// level.
void readBuyerSteps(ActivityFactory&, const char* text)
{
    std::vector<std::array<int, 3>> steps;
    attribute::convert(text, steps);
    // Emptied only after the text has been converted, and before the first new step goes in, so
    // the list holds the steps of one reading.
    GrowUpActivity::growUpNumArray.clear();
    for (auto [buyers, award, level] : steps)
        GrowUpActivity::growUpNumArray.push_back(make<GrowUpActivtyNumElement>(buyers, award, level));
}

// Pairs each attribute's name with the function that stores its value. Lists that need elements
// built or padded have a function above; the others go straight into a field through into. The
// targets belong to several rule classes, not to the factory.
constexpr Attribute<ActivityFactory> activityRules[] = {
    { "diceActivityPointArray", readSquares },
    { "shippingPortsSidArray", into<&ShippingActivityRules::theShippingPortsSidArray> },
    { "levelQuestsSidArray", into<&LevelQuestActivityRules::theLevelQuestsSidArray> },
    { "growUpActivityLevelArray", readLevelSteps },
    { "growUpActivityNumArray", readBuyerSteps },
    { "growUpActivityCostGem", into<&GrowUpActivity::costGemToJoin> },
};

// Has no code of its own: it hands its constants to TableParser, which does the reading. A new
// attribute needs a setter in the sample and a row in this table.
struct DiceElementParser : TableParser<DiceElementParser, DiceActivityElement> {
    static constexpr const char* CLASS_NAME = "diceElement";
    static constexpr const char* wrongObject = "DiceElementParser Equipment==null";
    static constexpr Attribute<DiceActivityElement> attributes[] = {
        { "spriteName", into<&DiceActivityElement::setSpriteName> },
        { "des", into<&DiceActivityElement::setDes> },
    };
};

// Follows the same pattern as DiceElementParser, with numbers, strings and a list among its
// values.
struct ShippingPortInfoParser : TableParser<ShippingPortInfoParser, ShippingPortInfo> {
    static constexpr const char* CLASS_NAME = "shippingPortInfo";
    static constexpr const char* wrongObject = "ShippingPortInfoParser info==null";
    // nearbyPortsSid names a getter where the others name setters. The getter returns a reference
    // to the port's own vector, which is filled in place; if it returned a copy, the sids would be
    // lost.
    static constexpr Attribute<ShippingPortInfo> attributes[] = {
        { "posX", into<&ShippingPortInfo::setPosX> },
        { "posY", into<&ShippingPortInfo::setPosY> },
        { "nearbyPortsSid", into<&ShippingPortInfo::getNearbyShippingPortsIdArray> },
        { "direction", into<&ShippingPortInfo::setDirection> },
        { "description", into<&ShippingPortInfo::setDescription> },
        { "icon", into<&ShippingPortInfo::setIcon> },
    };
};

// Both values are ints, so a point's place on the map has no fractions.
struct LevelQuestInfoParser : TableParser<LevelQuestInfoParser, LevelQuestInfo> {
    static constexpr const char* CLASS_NAME = "levelQuestInfo";
    static constexpr const char* wrongObject = "LevelQuestInfoParser info==null";
    static constexpr Attribute<LevelQuestInfo> attributes[] = {
        { "posX", into<&LevelQuestInfo::setPosX> },
        { "posY", into<&LevelQuestInfo::setPosY> },
    };
};

// This list belongs to the whole route and is read by the factory, while MarivoPointParser reads
// the single points.
constexpr Attribute<MarivoPointFactory> routeRules[] = {
    { "marivoPointArray", into<&MarivoPromotionsRules::MarivoPointArray> },
};

struct MarivoPointParser : TableParser<MarivoPointParser, MarivoPoint> {
    static constexpr const char* CLASS_NAME = "marivoPoint";
    static constexpr const char* wrongObject = "MarivoPointParser bag==null";
    // All but setTask are inherited from Errand, so these pointers have the base class's type, and
    // into has to accept them for a MarivoPoint. Names may differ from the setters: linkType ends
    // up in the jump type.
    static constexpr Attribute<MarivoPoint> attributes[] = {
        { "timePoint", into<&MarivoPoint::setTimePoint> },
        { "name", into<&MarivoPoint::setName> },
        { "des", into<&MarivoPoint::setDes> },
        { "task", into<&MarivoPoint::setTask> },
        { "linkType", into<&MarivoPoint::setJumpType> },
    };
};

// The board's layout is kept apart from the looks of its squares, which TreasureIslandParser
// reads.
constexpr Attribute<TreasureIslandFactory> boardRules[] = {
    { "mapType", into<&TreasurIslandRules::m_mapArray> },
};

struct TreasureIslandParser : TableParser<TreasureIslandParser, Adventures> {
    static constexpr const char* CLASS_NAME = "treasureIsland";
    static constexpr const char* wrongObject = "Adventures==null";
    // The test of light compares as many characters as the text has. "fa" matches the first two of
    // "false" and switches the light off, while "falsehood" differs at its sixth character and
    // switches it on. Unless set, a square has no light and a scale of 1.
    static constexpr Attribute<Adventures> attributes[] = {
        { "module_across", into<&Adventures::setAcross> },
        { "module_stand", into<&Adventures::setStand> },
        { "itemStyle", into<&Adventures::setIcon> },
        // Only "false" and its beginnings, such as "f", mean false here, in upper or lower case. Even "0" means true.
        { "light", [](Adventures& square, const char* text) { square.setHaveBg(strncasecmp(text, "false", std::strlen(text)) != 0); } },
        { "scale", into<&Adventures::setfscale> },
    };
};

// Fills the static lists of ShipOfWarRules. These names start with a capital letter in the data,
// unlike those of the other factories here.
constexpr Attribute<The_ship_of_war_Factory> shipOfWarRules[] = {
    { "ClickDamageAttributeDataArray", into<&ShipOfWarRules::clickDamageArray> },
    { "AttributeLvUpCost", into<&ShipOfWarRules::attributeLvUpCostArray> },
    { "ClickCriticalChanceAttributeDataArray", into<&ShipOfWarRules::clickCriticalChanceArray> },
    { "ClickCriticalDamageAttributeDataArray", into<&ShipOfWarRules::clickCriticalDamageArray> },
    { "ClickGoldAttributeDataArray", into<&ShipOfWarRules::clickGoldArray> },
    { "PropBuffValueArray", into<&ShipOfWarRules::propBuffValueArray> },
    { "PropBuffCostArray", into<&ShipOfWarRules::propBuffCostArray> },
    { "CoinDropNeedNum", into<&ShipOfWarRules::coinDropNeedNumArray> },
};

// The name in the data, BigShipWarBoss, differs from the class's name, so a search for one doesn't
// find the other.
struct The_ship_of_war_boss_Parser : TableParser<The_ship_of_war_boss_Parser, The_ship_of_war_boss> {
    static constexpr const char* CLASS_NAME = "BigShipWarBoss";
    static constexpr const char* wrongObject = "The_ship_of_war_boss_Parser::parserAttribute theShipOfWarBoss==null";
    static constexpr Attribute<The_ship_of_war_boss> attributes[] = {
        { "MaxHp", into<&The_ship_of_war_boss::setBossMaxHP> },
    };
};

constexpr Attribute<ProgreesivePointFactory> chainRules[] = {
    { "progreesivePointArray", into<&ProgreesivePromotionsRules::progreesivePointArray> },
};

struct ProgreesivePointParser : TableParser<ProgreesivePointParser, ProgreesivePoint> {
    static constexpr const char* CLASS_NAME = "progreesivePoint";
    static constexpr const char* wrongObject = "ProgreesivePointParser bag==null";
    // The setters for type, awardbag and linkType take ints and store them unchecked, so a wrong
    // number shows only where it is used. awardbag holds the sid of a bag, not its contents.
    static constexpr Attribute<ProgreesivePoint> attributes[] = {
        { "timePoint", into<&ProgreesivePoint::setTimePoint> },
        { "name", into<&ProgreesivePoint::setName> },
        { "des", into<&ProgreesivePoint::setDes> },
        { "type", into<&ProgreesivePoint::setType> },
        { "awardbag", into<&ProgreesivePoint::setAwardBigSid> },
        { "linkType", into<&ProgreesivePoint::setJumpType> },
    };
};

// Nothing refers to these objects by name; they exist for what their constructors do with the
// class name. The names are constexpr and thus ready before any constructor runs, whatever the
// order of initialization. A new parser needs a line here as well.
Delegating<DiceElementParser> _DiceElementParser(DiceElementParser::CLASS_NAME);
Delegating<ShippingPortInfoParser> _ShippingPortInfoParser(ShippingPortInfoParser::CLASS_NAME);
Delegating<LevelQuestInfoParser> _LevelQuestInfoParser(LevelQuestInfoParser::CLASS_NAME);
Delegating<MarivoPointParser> _MarivoPointParser(MarivoPointParser::CLASS_NAME);
Delegating<ProgreesivePointParser> _ProgreesivePointParser(ProgreesivePointParser::CLASS_NAME);
Delegating<TreasureIslandParser> _TreasureIslandParser(TreasureIslandParser::CLASS_NAME);
Delegating<The_ship_of_war_boss_Parser> _The_ship_of_war_boss_Parser(The_ship_of_war_boss_Parser::CLASS_NAME);

} // namespace

// Handles the settings that hold for activities as a whole; the samples' own attributes go through
// the parsers above. Neither the context nor the object is needed, as the values land in static
// fields.
void ActivityFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, activityRules, *this);
}

void MarivoPointFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, routeRules, *this);
}

// Reads only the chain's list; the tasks in it are read by ProgreesivePointParser.
void ProgreesivePointFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, chainRules, *this);
}

void TreasureIslandFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, boardRules, *this);
}

// Reads the rules shared by all levels of the ship, while a boss's own hit points come from
// The_ship_of_war_boss_Parser.
void The_ship_of_war_Factory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, shipOfWarRules, *this);
}
