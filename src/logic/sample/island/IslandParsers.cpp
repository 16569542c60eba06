/*
 * Fills the island samples from the attributes of XML data. Each parser struct pairs a class name
 * with a table of attribute names, and each entry sends its text through a setter or straight into
 * a static table of Island. Parsers for the special map islands build on PreviewIslandParser and
 * list just their additions. The objects near the end tie each parser to its class name, while
 * IslandFactory reads its own attributes without such a parser.
 */
#include "classLoad/ClassLoader.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "sample/island/EliteMonsterIsland.h"
#include "sample/island/Island.h"
#include "sample/island/Location.h"

namespace {

// The targets are static members of Island, not fields of the factory, so reading these attributes
// changes tables that all islands share.
constexpr Attribute<IslandFactory> factoryAttributes[] = {
    { "indexForBuildType", into<&Island::m_pIndexForBuildType> },
    { "pIndexArrayByLevel", into<&Island::m_pIndexArrayByLevel> },
    { "indexForBuildPosition", into<&Island::m_pIndexArrayForPosition> },
    { "scoutConsume", into<&Island::m_pScoutMoneyConsume> },
};

// The first five entries call setters on the island being read. The last two write static tables,
// so one element that carries them sets the repair rates and ship limits for every island.
struct IslandParser : TableParser<IslandParser, Island> {
    static constexpr const char* CLASS_NAME = "island";
    static constexpr const char* wrongObject = "IslandParser island==null";
    static constexpr Attribute<Island> attributes[] = {
        { "level", into<&Island::setLevel> },
        { "style", into<&Island::setStyle> },
        { "info", into<&Island::setInfo> },
        { "buildingProcessNum", into<&Island::setBuildingProcessNum> },
        { "buildingMaxLevel", into<&Island::setBuildingMaxLevel> },
        { "repairRate", into<&Island::m_fRepairRateArray> },
        { "troopLimit", into<&Island::m_iTroopLimitArray> },
    };
};

// The attribute "resource" ends up in setProduct(); StayEvent::bytesRead() takes that value as the
// base rate for gathering on the island.
struct PreviewIslandParser : TableParser<PreviewIslandParser, PreviewIsland> {
    static constexpr const char* CLASS_NAME = "previewIsland";
    static constexpr const char* wrongObject = "PreviewIslandParser island==null";
    static constexpr Attribute<PreviewIsland> attributes[] = {
        { "level", into<&PreviewIsland::setLevel> },
        { "name", into<&PreviewIsland::setName> },
        { "style", into<&PreviewIsland::setStyle> },
        { "selectStyle", into<&PreviewIsland::setSelectStyle> },
        { "type", into<&PreviewIsland::setType> },
        { "resource", into<&PreviewIsland::setProduct> },
        { "bgStyle", into<&PreviewIsland::setBgStyle> },
    };
};

struct AllianceIslandParser : TableParser<AllianceIslandParser, AllianceIsland, PreviewIslandParser> {
    static constexpr const char* CLASS_NAME = "AllianceIsland";
    static constexpr const char* wrongObject = "AllianceIslandParser island==null";
    static constexpr Attribute<AllianceIsland> attributes[] = {
        { "BuffSid", into<&AllianceIsland::setBuffSid> },
        { "IslandDescribe", into<&AllianceIsland::setDescribe> },
        { "upPoint", into<&AllianceIsland::setUpPoint> },
        { "auctionBegin", into<&AllianceIsland::setBeginAuction> },
    };
};

struct BossIslandParser : TableParser<BossIslandParser, BossIsland, PreviewIslandParser> {
    static constexpr const char* CLASS_NAME = "bossIsland";
    static constexpr const char* wrongObject = "BossIslandParser bossIsland==null";
    // A lambda stands here because the text must go through EnemyTroop::parse() first. The
    // assignment through getTroopArray() replaces the whole list, so reading the attribute again
    // doesn't append to it.
    static constexpr Attribute<BossIsland> attributes[] = {
        { "troopArray", [](BossIsland& island, const char* text) { island.getTroopArray() = EnemyTroop::parse(text); } },
    };
};

struct EliteMonsterIslandParser : TableParser<EliteMonsterIslandParser, EliteMonsterIsland, PreviewIslandParser> {
    static constexpr const char* CLASS_NAME = "eliteMasterIsland";
    static constexpr const char* wrongObject = "EliteMonsterIslandParser island==null";
    static constexpr Attribute<EliteMonsterIsland> attributes[] = {
        { "costEnergy", into<&EliteMonsterIsland::setNeedEnergy> },
    };
};

// The parent is ObjParser, since a Location derives from Object directly and not from Sample.
struct LocationParser : TableParser<LocationParser, Location, ObjParser> {
    static constexpr const char* CLASS_NAME = "location";
    static constexpr const char* wrongObject = "TaskParser location==null";
    static constexpr Attribute<Location> attributes[] = {
        { "x", into<&Location::setX> },
        { "y", into<&Location::setY> },
        { "mapSid", into<&Location::setMapSid> },
    };
};

// Nothing else in this file refers to these objects; they matter for their constructors, which
// receive the class names. A further parser needs a line of its own here.
Delegating<IslandParser> _IslandParser(IslandParser::CLASS_NAME);
Delegating<PreviewIslandParser> _PreviewIslandParser(PreviewIslandParser::CLASS_NAME);
Delegating<AllianceIslandParser> _AllianceIslandParser(AllianceIslandParser::CLASS_NAME);
Delegating<BossIslandParser> _BossIslandParser(BossIslandParser::CLASS_NAME);
Delegating<EliteMonsterIslandParser> _EliteMonsterIslandParser(EliteMonsterIslandParser::CLASS_NAME);
Delegating<LocationParser> _LocationParser(LocationParser::CLASS_NAME);

} // namespace

// Neither the context nor the object is used: the factory itself is the target that the table's
// type asks for.
void IslandFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, factoryAttributes, *this);
}
