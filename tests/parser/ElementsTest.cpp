/*
 * Loads short pieces of XML and checks what the game's objects and tables hold afterwards. The
 * results are found in three places: static tables of the rules classes, factories that are asked
 * by sid, and objects that are fetched by id. Many inputs are incomplete or oddly written, which
 * pins down the defaults and the treatment of leftover numbers and unknown child elements. Each
 * test has to load its text before it looks anything up.
 */
#include "decor/MultipTextbox.h"
#include "game/activity/ActivityRules.h"
#include "game/activity/GrowUpActivity.h"
#include "game/alliancewar/AllianceWarRules.h"
#include "game/battle/FightEvent.h"
#include "game/battle/ShipWaveEffect.h"
#include "game/guide/GuideEvent.h"
#include "sample/Factories.h"
#include "sample/activity/Adventures.h"
#include "sample/activity/ProgreesivePoint.h"
#include "sample/island/Location.h"
#include "sample/officer/OfficerBox.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/task/Task.h"
#include "stage/ElementStage.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Elements of the static data whose attributes depend on each other, or aren't read in the usual way.
class ElementsTest : public ElementStage { };

} // namespace

TEST_F(ElementsTest, ListsThatAreCutShortLoseOnlyTheirLastGroup)
{
    // The levels come in pairs, so the 30 at the end is dropped. The second list has groups of
    // three with the level last: 50, 6001 and 15 form one, and 100 is left over. The second
    // ActivityFactory element changes the cost but leaves the lists alone, as it doesn't have
    // their attributes.
    load(R"(<ActivityFactory growUpActivityLevelArray="10,5001,
	20,5002,30" growUpActivityNumArray="50,6001,15,100" growUpActivityCostGem="5"
            diceActivityPointArray="10:20,30"/>
        <ActivityFactory growUpActivityCostGem="500"/>
        <GeneralsFactory><generals sid="7" skill="a,b,c" yoke="x,y" yokeSkillId="31"/><generals sid="8" yoke="x"/></GeneralsFactory>)");
    ASSERT_EQ(GrowUpActivity::growUpLevelArray.size(), 2u);
    EXPECT_EQ(GrowUpActivity::growUpLevelArray[1]->level, 20) << "on a line of its own";
    EXPECT_EQ(GrowUpActivity::growUpLevelArray[1]->awardSid, 5002);
    ASSERT_EQ(GrowUpActivity::growUpNumArray.size(), 1u);
    EXPECT_EQ(GrowUpActivity::growUpNumArray[0]->level, 15);
    EXPECT_EQ(GrowUpActivity::costGemToJoin, 500);
    // A comma separates the points and a colon their coordinates, so a lone 30 becomes x with y at
    // 0.
    EXPECT_THAT(DiceActivityRules::diceActivityPointArray, ElementsAre(Point { 10, 20 }, Point { 30, 0 }));

    auto* officer = OfficerFactory::instance()->getSample<OfficerInfo>(7);
    ASSERT_EQ(officer->getTheSkillInfoArray().size(), 3u);
    // The skills are numbered by their place in the list, from 0, so "c" has the sid 2.
    EXPECT_EQ(officer->getTheSkillInfoArray()[2].sid, 2);
    // A combo skill needs both a text and a sid. Here "y" has no sid and is left out, and officer
    // 8 has no sids at all.
    ASSERT_EQ(officer->getTheComboSkillInfoArray().size(), 1u);
    EXPECT_EQ(officer->getTheComboSkillInfoArray()[0].sid, 31);
    EXPECT_EQ(officer->getTheComboSkillInfoArray()[0].description, "x");
    EXPECT_THAT(OfficerFactory::instance()->getSample<OfficerInfo>(8)->getTheComboSkillInfoArray(), IsEmpty());
}

TEST_F(ElementsTest, ATaskThatListensToNothingIsRead)
{
    load(R"(<taskFactory><task sid="64009" listeners=","/></taskFactory>)");
    EXPECT_THAT(TaskFactory::instance()->create<Task>(64009)->getListener(), IsEmpty());
}

TEST_F(ElementsTest, BoxesListTheirChipsByQuality)
{
    load(R"(<generalsBoxFactory><generalsBox sid="1" generalsSids="1,61001,61002:3,61005"/></generalsBoxFactory>)");
    // A colon separates the groups. The first number of each is the quality, and the chips' sids
    // follow it.
    EXPECT_THAT(OfficerBoxFactory::instance()->getSample<OfficerBox>(1)->getGeneralsSidsArray(),
        ElementsAre(ElementsAre(1, 61001, 61002), ElementsAre(3, 61005)));
}

TEST_F(ElementsTest, OnlyTheBeginningOfFalseTurnsALightOff)
{
    // Case doesn't matter, and even empty text counts as a beginning of "false". "falsely" is
    // longer than the word, so it leaves the light on, as does "0".
    const std::pair<std::string, bool> lights[]
        = { { "FALSE", false }, { "fal", false }, { "", false }, { "0", true }, { "true", true }, { "falsely", true } };
    for (auto& [text, shines] : lights) {
        // The sid is the same in each round, so the new template has to take the place of the last
        // one.
        load("<treasureIslandFactory><treasureIsland sid=\"99\" light=\"" + text + "\"/></treasureIslandFactory>");
        EXPECT_EQ(TreasureIslandFactory::instance()->create<Adventures>(99)->getHaveBg(), shines) << text;
    }
}

TEST_F(ElementsTest, WrittenBattlesBringTheirFighters)
{
    load(
        R"(<fightEvent id="fight_0" type="2"><fighter uid="1" shipSid="10001" num="5"/><Text>note</Text><fighter uid="2" team="1"/></fightEvent>
        <shipWaveEffect id="wave" upEffect="a,b" upOffset="1,2,3" downRotate="90.5"/>)");
    auto event = get<FightEvent>("fight_0");
    ASSERT_EQ(event->getFighterArray().size(), 2u);
    EXPECT_EQ(event->getFighterArray()[0]->getShipSid(), 10001);
    EXPECT_EQ(event->getFighterArray()[1]->getTeam(), 1);
    EXPECT_EQ(event->getAttackEmptyLocation(), -1);

    // The offsets are used in pairs: "a" gets 1 and 2, while "b" has just the 3 left and stays at
    // the default point. The angle of 90.5 loses its fraction. None of this may be logged, as the
    // last check shows.
    auto wave = get<ShipWaveEffect>("wave");
    ASSERT_EQ(wave->getUpEffects().size(), 2u);
    EXPECT_EQ(wave->getUpEffects()[0].place, (Point { 1, 2 }));
    EXPECT_EQ(wave->getUpEffects()[1].place, Point());
    EXPECT_EQ(wave->getDownRotate(), 90);
    EXPECT_THAT(log.lines, IsEmpty());
}

TEST_F(ElementsTest, TutorialStepsLeadOnByATapUnlessTheySayOtherwise)
{
    load(
        R"(<guideEvent id="guide_1" nextId="guide_2"/><guideEvent id="guide_2" IsClickNext="false" clickRect="200,80" clickPoint="320" guideIndex="3"/>)");
    // This step gives nothing but its ids, so its flags show the defaults.
    auto first = get<GuideEvent>("guide_1");
    EXPECT_TRUE(first->getIsClickNext() && first->getShowClick() && first->getIsSkipNext() && !first->getNeedPrompt());
    auto second = get<GuideEvent>(first->getNextId());
    EXPECT_FALSE(second->getIsClickNext());
    EXPECT_EQ(second->getClickRect(), (Size { 200, 80 }));
    EXPECT_EQ(second->getClickPoint(), (Point { 320, 0 }));
    EXPECT_EQ(second->getGuideIndex(), 3);
}

TEST_F(ElementsTest, StretchesOfATextHaveTheBoxesColourOrTheirOwn)
{
    load(
        R"(<multipTextbox id="box" fontColor="255,0,0"><text text="a"/><text text="b"/><span/><TEXT text="c" fontColor="0,255,300"/></multipTextbox>)");
    auto box = get<MultipTextbox>("box");
    ASSERT_TRUE(box);
    EXPECT_EQ(box->getText(), "abc");
    std::vector<Color3> colors;
    // Children that aren't sprites or have no width are passed over, so one colour remains for
    // each of the three letters.
    for (const Ref<Node>& child : box->getChildren())
        if (auto* letter = as<Sprite>(child); letter && letter->getContentSize().width > 0)
            colors.push_back(letter->getColor());
    // The first stretch has the default colour, and the box's colour shows from the second on. 300
    // doesn't fit into a byte and wraps to 44, which is 300 - 256.
    EXPECT_THAT(colors, ElementsAre(Color3 {}, Color3 { 255, 0, 0 }, Color3 { 0, 255, 44 }));
}

TEST_F(ElementsTest, ChainsOfTasksAndPlacesOnMapsAreKept)
{
    // The second, empty factory element mustn't clear the list that the first one filled. The list
    // also keeps the 9, for which there is no template here.
    load(
        R"(<progreesivePointFactory progreesivePointArray="7,9"><progreesivePoint sid="7" awardbag="5001" type="2" linkType="4"/></progreesivePointFactory>
        <progreesivePointFactory/><location id="home" x="3" y="-4"/>)");
    EXPECT_THAT(ProgreesivePromotionsRules::progreesivePointArray, ElementsAre(7, 9));
    auto point = ProgreesivePointFactory::instance()->create<ProgreesivePoint>(7);
    ASSERT_TRUE(point);
    EXPECT_EQ(point->getAwardBigSid(), 5001);
    EXPECT_EQ(point->getType(), ProgreesivePoint::Recharge);
    EXPECT_EQ(get<Location>("home")->toString(), "[location.x=3],[location.y=-4],[location.mapSid=0]");
}
