/*
 * Checks the game's real data files as a whole. The tests walk through the decrypted XML element
 * by element and compare it with what the game's factories, static tables, sheets and texts hold.
 * Preparation by useGameTexts or useGameData comes first, because even the list of files is looked
 * up among the texts. Most tests collect their findings in a set or list and check at the end that
 * it is empty, so one run shows many faults at once. Since an empty walk would find no faults
 * either, several tests also demand a minimum count.
 */
#include "engine/base/Format.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"
#include "game/activity/ActivityRules.h"
#include "game/activity/GrowUpActivity.h"
#include "game/alliance/AllianceRules.h"
#include "game/alliancewar/AllianceWarRules.h"
#include "game/battle/FightManager.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "game/social/SocialRules.h"
#include "game/spy/SpySystemRules.h"
#include "kit/XOREncrypt.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/activity/Adventures.h"
#include "sample/activity/LevelQuestInfo.h"
#include "sample/activity/MarivoPoint.h"
#include "sample/activity/ShippingPortInfo.h"
#include "sample/alliance/AllianceWarTechBuildingInfo.h"
#include "sample/alliance/allianceWarAward.h"
#include "sample/building/Building.h"
#include "sample/building/CommandCenter.h"
#include "sample/campaign/Chapter.h"
#include "sample/island/Island.h"
#include "sample/officer/BookShelfInfo.h"
#include "sample/officer/OfficerBox.h"
#include "sample/officer/OfficerEquipMaterial.h"
#include "sample/officer/OfficerFormation.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/officer/OfficerMine.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/role/TittleInfo.h"
#include "sample/spy/spyInfo.h"
#include "sample/spy/spyTalentSkill.h"
#include "scene/core/LoadResourceScene.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"

#include <gmock/gmock.h>

#include <functional>
#include <regex>
#include <set>

using namespace engine;

namespace {

// The names of the files are themselves a text, separated by commas, so this works only once the
// texts are loaded.
std::vector<std::string> dataFiles() { return str_kit::split(Global::translate("sampleConfig"), ","); }

void forEachElement(pugi::xml_node element, const std::function<void(pugi::xml_node)>& look)
{
    // An element is looked at before its children, so the order is that of the file. The root is
    // looked at too, which is why callers that need a parent test for it.
    look(element);
    for (pugi::xml_node child : elementsOf(element))
        forEachElement(child, look);
}

void forEachElement(const std::function<void(pugi::xml_node)>& look)
{
    // The path is a copy because the next line changes it. A failed ASSERT below leaves this
    // function but not the test that called it, and the remaining files are then not walked.
    for (std::string path : dataFiles()) {
        // The last three characters are exchanged, so "a.xml" is read as "a.dat". A name of fewer
        // than three characters would make replace throw.
        std::string text = Files::instance().read(path.replace(path.size() - 3, 3, "dat")).value_or("");
        // The text has to be decrypted in one piece, since its length decides at which byte of the
        // key the work starts.
        XOREncrypt::forDataFiles().decrypt(text);
        // The nodes handed to "look" point into this document, which is gone after each round. A
        // callback may keep copies of names and values but not the nodes.
        const Xml document(text);
        ASSERT_EQ(document.fault(), "") << path;
        forEachElement(document.root(), look);
    }
}

// The sizes of tables that the data fills in addition to the templates.
std::vector<std::size_t> sizesOfTables()
{
    // The order has to stay the same between two calls, as the results are compared place by
    // place. A table that a second reading appended to, instead of filling it anew, would show up
    // here as larger.
    return { Role::getExpArray().size(), Player::playerReputationArray.size(), Player::GEM_FOR_VIP.size(),
        Island::m_pIndexForBuildType.size(), Island::m_pIndexArrayByLevel.size(), Island::m_pIndexArrayForPosition.size(),
        Island::m_pScoutMoneyConsume.size(), Island::m_fRepairRateArray.size(), Island::m_iTroopLimitArray.size(),
        CommandCenter::capacityArray.size(), AllianceRules::DonateArray.size(), AllianceRules::exps.size(), Chapter::chapterList.size() };
}

} // namespace

// Only this test notices misspelt elements and attributes: the game ignores them.
TEST(ShippedDataTest, IsReadWholeAndEachTimeTheSame)
{
    useGameTexts();
    std::set<std::pair<std::string, std::string>> asked;
    // From here on, the readers note each pair of element and attribute they ask for. The pointer
    // leads to a local set, so it must be reset before this test ends.
    attribute::asked = &asked;
    LogCapture log;
    Global::parseContextOnce(false);
    // Recording ends before the second reading, so the set holds just what the first one asked
    // for.
    attribute::asked = nullptr;
    std::vector<std::size_t> first = sizesOfTables();
    Global::parseContextOnce(true);
    EXPECT_EQ(sizesOfTables(), first);
    // Without this, tables that stayed empty both times would pass as equal.
    EXPECT_THAT(first, testing::Each(testing::Gt(0u)));
    // Lines that begin with "path=" are expected while reading; whatever else was logged counts as
    // a fault.
    std::erase_if(log.lines, [](const std::string& line) { return line.starts_with("path="); });
    EXPECT_THAT(log.lines, testing::IsEmpty());

    std::set<std::string> unread;
    // The pair matters, not the name alone: an attribute that is read on one element still counts
    // as unread on another. Four names are exempt on all elements.
    forEachElement([&](pugi::xml_node element) {
        for (pugi::xml_attribute attribute : element.attributes())
            if (std::string name = attribute.name();
                name != "sid" && name != "id" && name != "load" && name != "content" && !asked.contains({ element.name(), name }))
                unread.insert(std::string(element.name()) + " " + name);
    });
    EXPECT_THAT(unread, testing::IsEmpty());
}

namespace {

std::vector<std::string> namesAndPrices()
{
    std::vector<std::string> list;
    // Takes a container of any numeric type, as to_string has an overload for each.
    auto add = [&list](const auto& values) {
        for (auto value : values)
            list.push_back(std::to_string(value));
    };
    forEachElement([&](pugi::xml_node element) {
        // An element without a sid gives 0, and then neither factory is asked.
        int sid = element.attribute("sid").as_int();
        // The element's name isn't considered: a sid is looked up among both the props and the
        // buildings, so one element can add entries from both. That does no harm, as the list is
        // only compared with another made in the same way.
        if (const auto* prop = sid ? PropFactory::instance()->getSample<Prop>(sid) : nullptr)
            list.push_back(
                Global::translate(prop->getName()) + std::to_string(prop->getPrice()) + "/" + std::to_string(prop->getGemCost()));
        if (auto* building = sid ? BuildingFactory::instance()->getSample<Building>(sid) : nullptr) {
            list.push_back(Global::translate(building->getName()));
            add(building->getMoneyConsumeArray());
        }
    });
    // These tables don't belong to a single element, so they are added once, after the walk.
    // Pointers avoid copying the vectors.
    for (const std::vector<int>* table : { &Player::GEM_FOR_VIP, &Player::ACTION_FLEETS, &Player::BUILD_QUEUE_PRICE,
             &Player::VIP4BUILD_QUEUE, &Island::m_pScoutMoneyConsume, &Island::m_iTroopLimitArray })
        add(*table);
    return list;
}

} // namespace

TEST(ShippedDataTest, IsAsBeforeAfterAnotherLanguage)
{
    useGameTexts();
    Global::setLanguage(Global::EN);
    std::vector<std::string> before = namesAndPrices();
    // Two short or empty lists could be equal without proving anything.
    EXPECT_GT(before.size(), 500u);
    Global::setLanguage(Global::DE);
    // The language must be English again before the second list is made, as the names in it are
    // translated at that moment.
    Global::setLanguage(Global::EN);
    EXPECT_EQ(namesAndPrices(), before);
}

// If two templates had the same sid, the factory would keep only the later one.
TEST(ShippedDataTest, GivesEachSidOfAFactoryOnce)
{
    useGameTexts();
    std::set<std::pair<std::string, int>> known;
    forEachElement([&](pugi::xml_node element) {
        const pugi::xml_node parent = element.parent();
        const int sid = element.attribute("sid").as_int();
        // Only direct children of a factory count as templates. The root and elements deeper down
        // have other parents and are passed over.
        if (parent && sid && XmlContext::getSampleFactory(parent.name())) {
            // The factory's name is part of the key, so two factories may use the same sid.
            // Elements of the same factory share one range even if they stand in different files.
            // The second of two equal sids makes emplace return false.
            EXPECT_TRUE(known.emplace(parent.name(), sid).second) << parent.name() << " " << element.name() << " " << sid;
        }
    });
    EXPECT_GT(known.size(), 500u);
}

// A copy of another class than its template couldn't read the server's data about it.
TEST(ShippedDataTest, TemplatesAreCopiedAsWhatTheyAre)
{
    useGameTexts();
    // The factories must be filled before the walk, which compares the raw elements with their
    // templates.
    Global::parseContextOnce(false);
    int count = 0;
    forEachElement([&](pugi::xml_node element) {
        const pugi::xml_node parent = element.parent();
        // The missing first letter lets both "Factory" and "factory" match, since the data spells
        // it both ways.
        SampleFactory* factory
            = parent && std::string_view(parent.name()).ends_with("actory") ? XmlContext::getSampleFactory(parent.name()) : nullptr;
        int sid = element.attribute("sid").as_int();
        if (!factory || sid == 0 || std::string_view(element.name()).starts_with("great"))
            return;
        Sample* sample = factory->getSample(sid);
        // A failed ASSERT in this lambda ends only the look at this element; the walk goes on with
        // the next one.
        ASSERT_TRUE(sample) << element.name() << " " << sid;
        Ref<Sample> copy = factory->createSample(sid);
        // The classes are compared as they are at run time. Both pointers are of the base type, so
        // the compiler wouldn't notice a copy of the wrong class.
        EXPECT_EQ(classNameOf(*copy), classNameOf(*sample)) << element.name() << " " << sid;
        ++count;
    });
    EXPECT_GT(count, 500);
}

// Layouts don't load the pictures that the data names, so they must be in the sheets that are loaded at the start.
TEST(ShippedDataTest, NamesOnlyPicturesAndTextsThatExist)
{
    useGameTexts();
    std::set<std::string> frames;
    std::vector<std::string_view> sheets { LoadResourceScene::sharedResources().begin(), LoadResourceScene::sharedResources().end() };
    sheets.push_back("alliance_technology.plist"); // this sheet is loaded only by the screen that shows an alliance's war buildings
    // Cutting at "<key>" and keeping what stands before the next "<" turns "<key>a.png</key>" into
    // "a.png". Other keys of the sheet get into the set as well, which doesn't matter, because it
    // is asked only for names that end in ".png".
    for (std::string_view sheet : sheets)
        if (sheet.ends_with(".plist"))
            for (const std::string& part : str_kit::split(Files::instance().read(std::string(sheet)).value_or(""), "<key>"))
                frames.insert(part.substr(0, part.find('<')));
    static const std::regex picture("[^,:|]+\\.png");
    // Letters, an underscore and then more, all in lower case: "ship_name2" is taken for the key
    // of a text, but "ship", "Ship_name" and "5001" aren't. The whole piece has to match.
    static const std::regex key("[a-z]+_[a-z0-9_]+");
    std::set<std::string> missing;
    forEachElement([&](pugi::xml_node element) {
        for (pugi::xml_attribute attribute : element.attributes()) {
            std::string_view what = attribute.name();
            if (what == "fightStyle" || what.ends_with("Effect"))
                continue; // not on these sheets: battles load such pictures themselves
            // Colons and bars become commas first, so that one split cuts at all three:
            // "a.png:3|b_c" gives "a.png", "3" and "b_c". The 3 fits neither pattern and is
            // ignored.
            for (std::string name : str_kit::split(str_kit::replace(str_kit::replace(attribute.value(), ":", ","), "|", ","), ","))
                if ((std::regex_match(name, picture) && !frames.contains(name))
                    || (std::regex_match(name, key) && !Global::checkTranslate(name)))
                    missing.insert(std::string(element.name()) + " " + name);
        }
    });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(ShippedDataTest, EveryShipCanBeSeenInBattle)
{
    useGameTexts();
    // The sheet is searched as plain text, so a ship counts as present if its name occurs anywhere
    // in it.
    std::string ships = Files::instance().read("warShip2.plist").value_or("");
    XmlContext& effects = *FightManager::instance()->getContext();
    std::set<std::string> missing;
    constexpr int monster = 256; // the type of ships that only enemies have, so these have no pictures for the player's side
    forEachElement([&](pugi::xml_node element) {
        // Both sides are tried, as a ship can have a picture for one and lack it for the other.
        for (int team : { 0, 1 }) {
            if (team == 0 && element.attribute("type").as_int() == monster)
                continue;
            // The null default tells a missing attribute, which is fine, from one that is there
            // but names no picture.
            const char* style = element.attribute("fightStyle").as_string(nullptr);
            // The style is a pattern into which the side is written: "a_%d" is looked for as "a_0"
            // and "a_1".
            if (style && ships.find(formatText(style, team)) == std::string::npos)
                missing.insert(style);
            // An effect may exist once for both sides or once for each. "boom" is found either as
            // "boom" or, for side 1, as "boom_1".
            for (const char* effect : { "spreadEffect", "hitEffect", "missEffect", "emptyEffect", "delayEffect" })
                if (const char* name = element.attribute(effect).as_string(nullptr);
                    name && !effects.get(name) && !effects.get(formatText("%s_%d", name, team)))
                    missing.insert(name);
        }
    });
    EXPECT_THAT(missing, testing::IsEmpty());
}

namespace {

// Appends to "missing" and never clears it, so many calls can share one list that is checked at
// the end. An empty list of sids passes without a word, so callers must check the size where that
// matters.
template <class T> void findMissing(std::vector<int>& missing, const SampleFactory* factory, const std::vector<int>& sids)
{
    std::ranges::copy_if(sids, std::back_inserter(missing), [factory](int sid) { return !factory->getSample<T>(sid); });
}

// The sids in a list such as "2009,100,2022,20", where a number follows each sid.
std::vector<int> everySecond(const std::vector<int>& list)
{
    // The step of two starts at the sid: the example above gives 2009 and 2022. A last sid without
    // its number is still included.
    std::vector<int> sids;
    for (std::size_t i = 0; i < list.size(); i += 2)
        sids.push_back(list[i]);
    return sids;
}

} // namespace

TEST(ShippedDataTest, NamesOnlySidsThatExist)
{
    useGameData();
    std::vector<int> missing;

    auto* officers = OfficerFactory::instance();
    using Officers = OfficerSystemRules;
    for (const std::vector<int>* sids : { &Officers::rarity1Array, &Officers::rarity2Array, &Officers::rarity3Array,
             &Officers::rarity4Array, &Officers::awakeGers3Array, &Officers::awakeGers4Array }) {
        // An empty list would have no missing officers and so hide that it was never filled.
        ASSERT_FALSE(sids->empty());
        findMissing<OfficerInfo>(missing, officers, *sids);
        // A sid of 0 means that the officer has no awakened form, so there is nothing to look up.
        for (int sid : *sids)
            if (int awakened = officers->getSample<OfficerInfo>(sid)->getOfficerAfterAwakeSid())
                findMissing<OfficerInfo>(missing, officers, { awakened });
    }
    findMissing<BookShelfInfo>(missing, officers, { 101, 102, 103 });
    for (int sid = 1; sid <= 6; ++sid)
        findMissing<OfficerInfo>(
            missing, officers, OfficerFormationFactory::instance()->getSample<OfficerFormation>(sid)->getFormationNeededOfficeArray());
    // The first number of a group is the quality, not a sid, so the copy starts behind it. This
    // needs groups that aren't empty.
    for (int sid = 1; sid <= 3; ++sid)
        for (const std::vector<int>& group : OfficerBoxFactory::instance()->getSample<OfficerBox>(sid)->getGeneralsSidsArray())
            findMissing<OfficerInfo>(missing, officers, { group.begin() + 1, group.end() });

    auto* chips = OfficerEquipFactory::instance();
    // A mine may yield ordinary props as well as materials, so a sid is missing only if neither
    // factory knows it.
    for (int mine : Officers::openOfficerMinesArray)
        for (int sid : chips->getSample<OfficerMine>(mine)->getDropedSidArray())
            if (!PropFactory::instance()->getSample<NormalProp>(sid))
                findMissing<OfficerEquipMaterial>(missing, chips, { sid });
    int levels = 0;
    // Follows the chip from level to level until a next sid has no template. The chain mustn't
    // lead back into itself, or this loop wouldn't end.
    for (auto* chip = chips->getSample<OfficerEquipInfo>(1000); chip;
         chip = chips->getSample<OfficerEquipInfo>(chip->getNextLvSid()), ++levels)
        for (int sid : everySecond(chip->getNeedProps()))
            if (!PropFactory::instance()->getSample<NormalProp>(sid))
                findMissing<OfficerEquipMaterial>(missing, chips, { sid });
    // The chip at level 0 is counted too, hence one more than the highest level. A chain that
    // breaks off early gives a smaller number.
    EXPECT_EQ(levels, Officers::officerEquipMentMaxLv + 1);

    auto* spies = spySystemFactory::instance();
    auto* skills = spySkillFactory::instance();
    for (int sid : SpySystemRules::spyTotalSidArray) {
        // This has to stop the test, because the next two lines use the spy without asking again.
        ASSERT_TRUE(spies->getSample<spyInfo>(sid)) << sid;
        // Talents are kept in the same factory as the spies, but trainings in that of the skills.
        findMissing<spyTalentSkill>(missing, spies, spies->getSample<spyInfo>(sid)->getTalentSidArray());
        findMissing<spyTrainInfo>(missing, skills, spies->getSample<spyInfo>(sid)->getTrainSidArray());
    }
    for (auto* sids : { &SpySystemRules::spyPurpleSkillArray, &SpySystemRules::spyOrangeSkillArray, &SpySystemRules::spyRedSkillArray })
        findMissing<spySkill>(missing, skills, *sids);

    auto* activities = ActivityFactory::instance();
    for (int sid : ShippingActivityRules::theShippingPortsSidArray)
        findMissing<ShippingPortInfo>(missing, activities, activities->getSample<ShippingPortInfo>(sid)->getNearbyShippingPortsIdArray());
    findMissing<LevelQuestInfo>(missing, activities, LevelQuestActivityRules::theLevelQuestsSidArray);
    findMissing<MarivoPoint>(missing, MarivoPointFactory::instance(), MarivoPromotionsRules::MarivoPointArray);
    findMissing<Adventures>(missing, TreasureIslandFactory::instance(), TreasurIslandRules::m_mapArray);
    // The list must also be complete, which findMissing can't tell: it looks only at the sids that
    // are there.
    EXPECT_EQ(TreasurIslandRules::m_mapArray.size(), 28u);
    for (const auto& step : GrowUpActivity::growUpLevelArray)
        findMissing<AwardObjBag>(missing, PropFactory::instance(), { step->awardSid });
    for (const auto& step : GrowUpActivity::growUpNumArray)
        findMissing<AwardObjBag>(missing, PropFactory::instance(), { step->awardSid });

    findMissing<AllianceWarTechBuildingInfo>(missing, AllianceWarFactory::instance(), AllianceWarRules::techBuildingSidArray);
    // The awards alternate between a sid and a number, so every second entry is looked up.
    for (int sid : NewAllianceWarInfo::awardSidArray)
        findMissing<Prop>(missing, PropFactory::instance(),
            everySecond(NewAllianceWarFactory::instance()->getSample<allianceWarAward>(sid)->getAwardSidArray()));
    findMissing<TittleInfo>(missing, TittleSystemFactory::instance(), TittleSystemRules::showTittleSidArray);
    EXPECT_THAT(missing, testing::IsEmpty());
}

// All trainings cost the same, and a spy can have only one of each kind. So none may be worse in everything than
// another of its kind.
TEST(ShippedDataTest, EveryTrainingOfASpyIsWorthChoosing)
{
    useGameData();
    constexpr SpyStat stats[] { SpyStat::Hp, SpyStat::Attack, SpyStat::Speed };
    auto* skills = spySkillFactory::instance();
    // The trainings are taken from the first spy in the list alone.
    const auto& sids = spySystemFactory::instance()->getSample<spyInfo>(SpySystemRules::spyTotalSidArray.front())->getTrainSidArray();
    for (int sid : sids)
        for (int rival : sids) {
            const auto& training = *skills->getSample<spyTrainInfo>(sid);
            const auto& other = *skills->getSample<spyTrainInfo>(rival);
            // Trainings of different types don't compete, and a training isn't its own rival.
            bool isRival = sid != rival && training.getTheType() == other.getTheType();
            auto isBetter = [&](SpyStat stat) { return training.getValue(stat) > other.getValue(stat); };
            // One stat that is strictly higher is enough. With 5, 0 and 0 against a rival's 5, 3
            // and 0 there is none, so the check fails. Two trainings with equal values fail as
            // well, each against the other.
            EXPECT_TRUE(!isRival || std::ranges::any_of(stats, isBetter)) << sid << " does nothing that " << rival << " doesn't";
        }
}

namespace {

// An attribute that contains sids. Its numbers come in groups of the size "group", with the sid at "place"; 0 stands
// for no sid.
struct Reference {
    std::string_view element; // name of the element; empty for any element
    std::string_view attribute;
    SampleFactory* factory;
    // With a group of 2 and a place of 1, the entries 1, 3, 5 and so on are sids. The place counts
    // from 0 and has to be less than the group.
    std::size_t group = 1;
    std::size_t place = 0;
};

// Whether a reward can have this sid: that of a prop, a piece of equipment, an officer, or a chip.
bool canBeGiven(int sid)
{
    // The sid alone doesn't say which kind of thing it means, so each factory is asked until one
    // knows it.
    const SampleFactory* factories[]
        = { PropFactory::instance(), EquipmentFactory::instance(), OfficerFactory::instance(), OfficerEquipFactory::instance() };
    return std::ranges::any_of(factories, [sid](const SampleFactory* factory) { return factory->getSample(sid) != nullptr; });
}

} // namespace

TEST(ShippedDataTest, WhoeverIsSaidToBeInABoxIsInOne)
{
    constexpr int boxes = 6; // the way to get an officer out of a box, as getGetTypeArray numbers it
    useGameData();
    std::set<int> found;
    // Collects the chips from the three boxes, without the quality at the start of each group.
    for (int sid = 1; sid <= 3; ++sid)
        for (const std::vector<int>& group : OfficerBoxFactory::instance()->getSample<OfficerBox>(sid)->getGeneralsSidsArray())
            found.insert(group.begin() + 1, group.end());
    for (int quality = 1; quality <= 4; ++quality)
        for (int sid : OfficerSystem::getTheOfficerRarityArray(quality)) {
            const std::vector<int>& ways = OfficerFactory::instance()->getSample<OfficerInfo>(sid)->getGetTypeArray();
            // Boxes hold chips, whose sids lie a fixed distance above those of their officers. The
            // bool counts as 1 or 0, so an officer in a box must name this way exactly once, and
            // any other must not name it.
            EXPECT_EQ(std::ranges::count(ways, boxes), found.contains(sid + OfficerInfo::chipSid)) << sid;
        }
}

TEST(ShippedDataTest, ListsNameOnlyWhatExists)
{
    useGameData();
    SampleFactory* props = PropFactory::instance();
    SampleFactory* skills = SkillFactory::instance();
    SampleFactory* points = CheckPointFactory::instance();
    SampleFactory* services = ServiceFactory::instance();
    // An empty element name makes a row apply wherever the attribute occurs. Troops come in groups
    // of five with the sid second, except for a ruinsPoint, which has groups of six.
    const Reference references[] = { { "", "foreBuildSids", PreConditionFactory::instance() },
        { "", "preconditionArray", PreConditionFactory::instance() }, { "shipBuilding", "buildPropSids", props, 2, 1 },
        { "propBuilding", "buildPropSids", props, 2, 1 }, { "technologyBuilding", "buildPropSids", TechnologyFactory::instance(), 2, 1 },
        { "", "serviceSid", services }, { "service", "propSid", props }, { "", "skillId", skills }, { "", "labSkillSid", skills },
        { "", "normalAbilitySid", skills }, { "skill", "preSkillSid", skills }, { "skill", "nextSkillSid", skills },
        { "", "upgradeShipConsume", props, 2 }, { "Equipment", "nextSid", EquipmentFactory::instance() },
        { "EquipmentMaterial", "nextSid", EquipmentFactory::instance() }, { "EquipmentMaterial", "lastSid", EquipmentFactory::instance() },
        { "EquipmentMaterial", "consume", EquipmentFactory::instance(), 2 }, { "", "checkPointList", points },
        { "", "ruinsPointList", points }, { "", "prevPoint", points }, { "", "nextPoint", points }, { "chapter", "chest", props, 2, 1 },
        { "ruinsChapter", "chest", props }, { "checkPoint", "troopArray", props, 5, 1 }, { "tearPoint", "troopArray", props, 5, 1 },
        { "bossIsland", "troopArray", props, 5, 1 }, { "EQChallengePoint", "troopArray", props, 5, 1 },
        { "OfficerChallengePoint", "troopArray", props, 5, 1 }, { "challenge", "troopArray", props, 5, 1 },
        { "ruinsPoint", "troopArray", props, 6, 1 }, { "", "troopArray1", props, 5, 1 }, { "greatPoint", "troopArray2", props, 5, 1 },
        { "greatPoint", "troopArray3", props, 5, 1 }, { "", "awardSid", props }, { "", "greatTaskArray", TaskFactory::instance() },
        { "", "conditionArray", TaskFactory::instance() }, { "", "firstChargeArray", props }, { "", "honorGift", props, 2 },
        { "", "king_of_server_award_array", props }, { "", "vipDailyFreePackageAwardObjBag", props }, { "", "allianceSkill", skills },
        { "", "checkPointArray", services }, { "", "boomFightBuffSidArray", services }, { "", "boomProductBuffSid", services },
        { "", "officerSid", OfficerFactory::instance() } };

    std::set<std::string> missing;
    // The views point to the names in the table above, which lives as long as this set.
    std::set<std::string_view> found;
    forEachElement([&](pugi::xml_node element) {
        constexpr int convertingYard = 16; // this building's list has groups of three numbers, not pairs
        for (const Reference& reference : references) {
            // The attribute's name is copied into a string because pugixml wants a terminated
            // text, which a string_view doesn't promise.
            const char* text = element.attribute(std::string(reference.attribute).c_str()).as_string(nullptr);
            if (!text || (!reference.element.empty() && reference.element != element.name())
                || (element.attribute("buildType").as_int() == convertingYard && reference.attribute == "buildPropSids"))
                continue;
            found.insert(reference.attribute);
            std::vector<int> values;
            // Text that is empty or not a number becomes 0, which the loop below skips as no sid.
            str_kit::setIntArrayContent(values, text, ",");
            // With a group of 2 and a place of 1, "3,2009,1,2022" leads to 2009 and 2022. A last
            // group that ends before its sid is ignored.
            for (std::size_t i = reference.place; i < values.size(); i += reference.group)
                if (values[i] != 0 && !reference.factory->getSample(values[i]))
                    missing.insert(std::string(element.name()) + " " + std::to_string(values[i]));
        }
        // Rewards are separated by colons and have three numbers with the sid in the middle.
        // Entries of another length aren't looked up, which also covers elements without the
        // attribute: their empty value gives one entry with a single 0.
        for (const char* name : { "awardArray", "randomAwardArray" })
            for (const std::string& entry : str_kit::split(element.attribute(name).value(), ":")) {
                std::vector<int> values;
                str_kit::setIntArrayContent(values, entry, ",");
                if (values.size() == 3 && !canBeGiven(values[1]))
                    missing.insert(entry);
            }
    });
    EXPECT_THAT(missing, testing::IsEmpty());
    // A misspelt name in the table would match nothing and so never report a fault. Only the
    // attribute is recorded, so rows that share one, such as the two for "chest", vouch for each
    // other.
    for (const Reference& reference : references)
        EXPECT_TRUE(found.contains(reference.attribute)) << reference.attribute;
}
