// Reads chapters and points of the campaign, the ruins and the great channel, and the stages that alliances fight.

#include "classLoad/ClassLoader.h"
#include "game/campaign/StorySceneRules.h"
#include "game/channel/GreatChannelRules.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/campaign/Challenge.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/GreatPoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/Tear.h"
#include "sample/campaign/TearPoint.h"

#include <cstdlib>

namespace {

// A parser that also remembers the sids in the order of the data file.
template <class Derived, class T> class ListedParser : public TableParser<Derived, T> {
public:
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override
    {
        // The base class handles the element first, so the sid below is taken from a sample whose
        // attributes have been read.
        TableParser<Derived, T>::parserAttribute(element, context, object);
        // An object that isn't a T adds nothing to the list. Sids are appended just as they come,
        // without sorting or a check for duplicates, and nextIn() in CampaignProgress.cpp relies
        // on this order to find the chapter that follows another.
        if (auto* sample = engine::as<T>(object))
            Derived::order().push_back(sample->getSid());
    }
};

// Derived is bound to ChapterParser here and stays so for TearParser, which inherits from it.
// Chapters of the rift therefore go through the same table and end up in the same
// Chapter::chapterList.
struct ChapterParser : ListedParser<ChapterParser, Chapter> {
    static constexpr const char* CLASS_NAME = "chapter";
    static constexpr const char* wrongObject = "ChapterParser Chapter==null";
    // Each row pairs an attribute's name with the function that takes its text. Rows with a
    // getter, such as checkPointList and chest, fill the chapter's own vector through the
    // reference that the getter returns. Rotate goes through atoi, which drops fractions: "12.7"
    // becomes 12.0, and text that doesn't start with a number becomes 0.
    static constexpr Attribute<Chapter> attributes[] = {
        { "description", into<&Chapter::setDescription> },
        { "chapterName", into<&Chapter::setChapterName> },
        { "checkPointList", into<&Chapter::getCheckPoint> },
        { "style", into<&Chapter::setStyle> },
        { "mapIcon", into<&Chapter::setMapIcon> },
        { "x", into<&Chapter::setX> },
        { "y", into<&Chapter::setY> },
        { "lineX", into<&Chapter::setLineX> },
        { "lineY", into<&Chapter::setLineY> },
        { "Rotate", [](Chapter& chapter, const char* text) { chapter.setRotation(static_cast<float>(std::atoi(text))); } },
        { "chest", into<&Chapter::getChestArray> },
        { "scale", into<&Chapter::setScale> },
    };
    // Returns a reference, because parserAttribute() appends to the shared list itself; a copy
    // would lose the sid.
    static std::vector<int>& order() { return Chapter::chapterList; }
};

// Needs a CLASS_NAME of its own to hide the inherited "chapter", since the registration at the end
// passes TearParser::CLASS_NAME.
struct TearParser : ChapterParser {
    static constexpr const char* CLASS_NAME = "tear";
    // The type made here is the only thing that tells a rift chapter from a campaign chapter in
    // the shared list. moveOn() tests for Tear to keep the campaign from running on into the rift.
    engine::Ref<engine::Object> loadObj() override { return engine::make<Tear>(); }
};

// Built on TableParser and not on ListedParser, as points need no list of their own: their order
// stands in the checkPointList of their chapter.
struct CheckPointParser : TableParser<CheckPointParser, CheckPoint> {
    static constexpr const char* CLASS_NAME = "checkPoint";
    static constexpr const char* wrongObject = "CheckPointParser CheckPoint==null";
    // The troopArray row assigns the parsed troops, so it replaces what the point held before
    // instead of adding to it.
    static constexpr Attribute<CheckPoint> attributes[] = {
        { "prevPoint", into<&CheckPoint::setPrevPoint> },
        { "nextPoint", into<&CheckPoint::setNextPoint> },
        { "levelLimit", into<&CheckPoint::setLevelLimit> },
        { "style", into<&CheckPoint::setStyle> },
        { "index", into<&CheckPoint::setIndex> },
        { "chapter", into<&CheckPoint::setChapter> },
        { "description", into<&CheckPoint::setDescription> },
        { "troopArray", [](CheckPoint& point, const char* text) { point.getTroopArray() = EnemyTroop::parse(text); } },
    };
};

// Takes over the table of CheckPointParser. Only the type made differs, and TearPointInfo asks the
// factory for exactly this type when it looks up a sid.
struct TearPointParser : CheckPointParser {
    static constexpr const char* CLASS_NAME = "tearPoint";
    engine::Ref<engine::Object> loadObj() override { return engine::make<TearPoint>(); }
};

// The sids of these points go to EquipmentChapterSceneRules::chapterArray, which thus holds points
// in file order, whatever its name says.
struct EQChallengePointParser : ListedParser<EQChallengePointParser, EQChallengePoint> {
    static constexpr const char* CLASS_NAME = "EQChallengePoint";
    static constexpr const char* wrongObject = "EQChallengePointParser point==null";
    // The names are those of the data, with their uneven capitals: resetlimitCount fills the limit
    // that getResetLimitCount() returns. gemCost fills a list in place, with one price for each
    // reset.
    static constexpr Attribute<EQChallengePoint> attributes[] = {
        { "name", into<&EQChallengePoint::setName> },
        { "style", into<&EQChallengePoint::setStyle> },
        { "limitCount", into<&EQChallengePoint::setLimitCount> },
        { "resetlimitCount", into<&EQChallengePoint::setResetLimitCount> },
        { "description", into<&EQChallengePoint::setDescription> },
        { "prevPoint", into<&EQChallengePoint::setPrevPoint> },
        { "gemCost", into<&EQChallengePoint::getGemCost> },
        { "troopArray", [](EQChallengePoint& point, const char* text) { point.getTroopArray() = EnemyTroop::parse(text); } },
    };
    static std::vector<int>& order() { return EquipmentChapterSceneRules::chapterArray; }
};

struct OfficerChallengePointParser : ListedParser<OfficerChallengePointParser, OfficerChallengePoint> {
    static constexpr const char* CLASS_NAME = "OfficerChallengePoint";
    static constexpr const char* wrongObject = "OfficerChallengePoint point==null";
    static constexpr Attribute<OfficerChallengePoint> attributes[] = {
        { "name", into<&OfficerChallengePoint::setName> },
        { "style", into<&OfficerChallengePoint::setStyle> },
        { "description", into<&OfficerChallengePoint::setDescription> },
        { "fightPower", into<&OfficerChallengePoint::setFightPower> },
        { "troopArray", [](OfficerChallengePoint& point, const char* text) { point.getTroopArray() = EnemyTroop::parse(text); } },
    };
    // As with the equipment points, an array named after chapters receives the sids of points.
    static std::vector<int>& order() { return OfficerChallengeRules::chapterArray; }
};

struct GreatPointParser : TableParser<GreatPointParser, GreatPoint> {
    static constexpr const char* CLASS_NAME = "greatPoint";
    static constexpr const char* wrongObject = "GreatPointParser point==null";
    // The names count fleets from 1, the point counts them from 0: troopArray3 fills
    // getTroopArray(2). The pointer is dereferenced without a check, which holds for 0 to 2 only,
    // as getTroopArray() returns null for any other number. A row for a fourth fleet would need a
    // larger m_troops and a wider range there first.
    static constexpr Attribute<GreatPoint> attributes[] = {
        { "levelLimit", into<&GreatPoint::setLevelLimit> },
        { "style", into<&GreatPoint::setStyle> },
        { "chapter", into<&GreatPoint::setChapter> },
        { "description", into<&GreatPoint::setDescription> },
        { "troopArray1", [](GreatPoint& point, const char* text) { attribute::convert(text, *point.getTroopArray(0)); } },
        { "troopArray2", [](GreatPoint& point, const char* text) { attribute::convert(text, *point.getTroopArray(1)); } },
        { "troopArray3", [](GreatPoint& point, const char* text) { attribute::convert(text, *point.getTroopArray(2)); } },
        { "militaryArray", into<&GreatPoint::getMilitaryArray> },
        { "greatTaskArray", into<&GreatPoint::getGreatTaskArray> },
        { "awardSid", into<&GreatPoint::setAwardSid> },
        { "name", intoText<&GreatPoint::setName> },
        { "group", into<&GreatPoint::setGroup> },
    };
};

// Ruins have a list apart from Chapter::chapterList, so RuinsPointFlush() can walk from one ruins
// chapter to the next without meeting chapters of the campaign.
struct RuinsChapterParser : ListedParser<RuinsChapterParser, RuinsChapter> {
    static constexpr const char* CLASS_NAME = "ruinsChapter";
    static constexpr const char* wrongObject = "RuinsChapterParser chapter==null";
    // Rotate is handed to setLineRotation through the common conversion here, not through atoi as
    // in ChapterParser.
    static constexpr Attribute<RuinsChapter> attributes[] = {
        { "description", into<&RuinsChapter::setDescription> },
        { "ruinsPointList", into<&RuinsChapter::getRuinsPoint> },
        { "mapIcon", into<&RuinsChapter::setMapIcon> },
        { "x", into<&RuinsChapter::setX> },
        { "y", into<&RuinsChapter::setY> },
        { "lineX", into<&RuinsChapter::setLineX> },
        { "lineY", into<&RuinsChapter::setLineY> },
        { "Rotate", into<&RuinsChapter::setLineRotation> },
        { "chest", into<&RuinsChapter::setChest> },
    };
    static std::vector<int>& order() { return RuinsChapter::ruinsChapterList; }
};

struct RuinsPointParser : TableParser<RuinsPointParser, RuinsPoint> {
    static constexpr const char* CLASS_NAME = "ruinsPoint";
    static constexpr const char* wrongObject = "ruinsPoint==null";
    // Unlike the points of the campaign, these have their troopArray filled through the getter and
    // not by EnemyTroop::parse.
    static constexpr Attribute<RuinsPoint> attributes[] = {
        { "prevPoint", into<&RuinsPoint::setPrevPoint> },
        { "nextPoint", into<&RuinsPoint::setNextPoint> },
        { "levelLimit", into<&RuinsPoint::setLevelLimit> },
        { "style", into<&RuinsPoint::setStyle> },
        { "index", into<&RuinsPoint::setIndex> },
        { "chapter", into<&RuinsPoint::setChapter> },
        { "description", into<&RuinsPoint::setDescription> },
        { "troopArray", into<&RuinsPoint::getTroopArray> },
        { "group", into<&RuinsPoint::setGroup> },
    };
};

// Reads the enemy's ships. Each group has five numbers: place in the formation, sid, number of ships, attack, life.
void readStageTroops(Challenge& stage, const char* text)
{
    // The array's size is the number of values in a group. It has to match the five names in the
    // loop below, or the structured binding doesn't compile.
    std::vector<std::array<int, 5>> groups;
    attribute::convert(text, groups);
    // The numbers 2, 310, 50, 12, 400 give a troop in slot 2 with 50 ships of sid 310, attack 12
    // and life 400.
    for (auto [index, sid, count, attack, life] : groups) {
        auto troop = engine::make<ChallengeTroop>();
        troop->setIndex(index);
        troop->setShipSid(sid);
        troop->setNum(count);
        // Both counts start from the same number, so a stage that has just been read is at full
        // strength.
        troop->setTotalNum(count);
        troop->setAttack(attack);
        troop->setLife(life);
        // Troops are added behind those already there, in the order of the groups; nothing is
        // cleared first.
        stage.getTroopArray().push_back(troop);
    }
}

struct ChallengeParser : TableParser<ChallengeParser, Challenge> {
    static constexpr const char* CLASS_NAME = "challenge";
    static constexpr const char* wrongObject = "ChallengeParser challenge==null";
    // troopArray uses a plain function where the other rows use a template, because one group sets
    // several fields of a new object. The progress read here is a starting value, which
    // Challenge::bytesRead() overwrites later.
    static constexpr Attribute<Challenge> attributes[] = {
        { "icon", into<&Challenge::setIcon> },
        { "name", intoText<&Challenge::setName> },
        { "description", into<&Challenge::setDescription> },
        { "star", into<&Challenge::setStar> },
        { "progress", into<&Challenge::setProgress> },
        { "alliancePoint", into<&Challenge::setAlliancePoint> },
        { "medalNum", into<&Challenge::setMedalNum> },
        { "troopArray", readStageTroops },
        { "position", into<&Challenge::setPosition> },
        { "limitLevel", into<&Challenge::setLimiteLevel> },
    };
};

// These globals are there for their constructors, which run during static initialisation and tie
// each parser type to its CLASS_NAME. A new parser needs a line here as well.
Delegating<ChapterParser> _ChapterParser(ChapterParser::CLASS_NAME);
Delegating<TearParser> _TearParser(TearParser::CLASS_NAME);
Delegating<CheckPointParser> _CheckPointParser(CheckPointParser::CLASS_NAME);
Delegating<TearPointParser> _TearPointParser(TearPointParser::CLASS_NAME);
Delegating<EQChallengePointParser> _EQChallengePointParser(EQChallengePointParser::CLASS_NAME);
Delegating<OfficerChallengePointParser> _OfficerChallengePointParser(OfficerChallengePointParser::CLASS_NAME);
Delegating<GreatPointParser> _GreatPointParser(GreatPointParser::CLASS_NAME);
Delegating<RuinsChapterParser> _RuinsChapterParser(RuinsChapterParser::CLASS_NAME);
Delegating<RuinsPointParser> _RuinsPointParser(RuinsPointParser::CLASS_NAME);
Delegating<ChallengeParser> _ChallengeParser(ChallengeParser::CLASS_NAME);

// This table is for attributes of the factory's own element, not of a sample. Its one row ignores
// the factory it is given and writes to the static GreatChannelRules::greatChapterDic.
constexpr Attribute<CheckPointFactory> factoryAttributes[] = {
    { "greatChapter",
        [](CheckPointFactory&, const char* text) {
            // Clearing first lets a repeated read replace the names instead of mixing old and new.
            // Entries are split at colons, and each at commas into number and name:
            // "1,North:2,South:3" gives 1 = North and 2 = South, while "3" has no name and is
            // skipped. Parts after the second are ignored, and where a number comes twice the
            // later name stays.
            GreatChannelRules::greatChapterDic.clear();
            for (const std::string& entry : str_kit::split(text, ":"))
                if (std::vector<std::string> parts = str_kit::split(entry, ","); parts.size() > 1)
                    GreatChannelRules::greatChapterDic[std::atoi(parts[0].c_str())] = parts[1];
        } },
};

} // namespace

void CheckPointFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    // The factory passes itself as the target, so the context and the object aren't needed.
    readAttributes(element, factoryAttributes, *this);
}
