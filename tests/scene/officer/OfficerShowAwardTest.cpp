/*
 * Checks the show that presents what an officer action has brought: new officers, promotions,
 * awakenings, chips from searches and boxes. Some tests hand an award straight to the screen
 * through open(), which leaves the server out. Others send a request with OfficerHandler, so the
 * show opens from the real answer. Since a show can offer to repeat the action, several tests
 * follow a chain of shows and use shows() to check that the old one has gone once the new one is
 * there.
 */
#include "common/ItemSid.h"
#include "scene/officer/OfficerShowAwardScene.h"

#include "engine/scene/Scene.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::Not;

namespace {

class OfficerShowAwardTest : public PlayerStage {
protected:
    // Counts the shows among the scene's direct children, including one that is still closing.
    // Tests therefore let some time pass before they count.
    int shows() const
    {
        return static_cast<int>(
            std::ranges::count_if(scene->getChildren(), [](const Ref<Node>& child) { return as<OfficerShowAwardScene>(child); }));
    }
    // The award is a temporary that this call keeps alive until openScreen() returns.
    static void open(OfficerAward::Type type, std::vector<Ref<OfficerInfo>> results, int sid = 0)
    {
        openScreen("OfficerShowAwardScene", make<OfficerAward>(type, std::move(results), sid).get());
    }
    static Ref<OfficerInfo> ada(int rank = 1) { return OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60001, rank, 1); }
    void tapAnywhere()
    {
        tap({ 320, 700 });
        pass(0.4f);
    }
    // The texts that say how many of an officer's chips the player has, such as "3 of 30", from the first result on
    std::vector<std::string> progress() const
    {
        // Keeps whatever contains " of ", which would include "Free box 2 of 3". So this suits
        // shows of chips, not those of free boxes.
        std::vector<std::string> found = texts();
        std::erase_if(found, [](const std::string& text) { return text.find(" of ") == std::string::npos; });
        return found;
    }
    void setProps(int sid, int count)
    {
        game.server.edit("anna", [=](practice::PlayerState& anna) {
            // Sets the number outright instead of adding to it, so 0 works as well. Without the
            // flag for the bag, hearNews() would not bring the change to an open show.
            anna.props[sid] = count;
            anna.news.bag = true;
        });
        hearNews();
        pass(0.1f);
    }

    static constexpr const char* tapHint = "Tap anywhere to continue";
};

} // namespace

TEST_F(OfficerShowAwardTest, NothingToShowOpensNothing)
{
    // An empty result must not open a show for any of these types, not even with a sid that is
    // given. The award made from a list of AwardObj below has to behave alike.
    for (OfficerAward::Type type : { OfficerAward::Summoned, OfficerAward::TenSearches, OfficerAward::Box, OfficerAward::Reading })
        open(type, {}, 99);
    openScreen("OfficerShowAwardScene", make<OfficerAward>(std::vector<AwardObj>()).get());
    EXPECT_EQ(shows(), 0);
}

TEST_F(OfficerShowAwardTest, ATapShowsAllTheNextOneCloses)
{
    open(OfficerAward::Awakened, { OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101, 6, 90) });
    pass(0.6f);
    // After 0.6 seconds the show is still running, so the hint isn't there yet. The first tap
    // skips to the end and must not report the awakening as seen.
    EXPECT_THAT(texts(), Not(Contains(tapHint)));
    tapAnywhere();
    EXPECT_THAT(texts(), Contains(tapHint));
    EXPECT_EQ(countEvents(OfficerShowAwardScene::eventAwakeningSeen), 0);
    tapAnywhere();
    // One tap more than needed: it must not report the awakening a second time.
    tapAnywhere();
    EXPECT_EQ(shows(), 0);
    EXPECT_EQ(countEvents(OfficerShowAwardScene::eventAwakeningSeen), 1);
}

TEST_F(OfficerShowAwardTest, APromotionComparesTheRanks)
{
    // The award holds the officer at his new rank 3 alone. The show has to work out the rank
    // before it by itself to name both.
    open(OfficerAward::Promoted, { ada(3) });
    pass(2);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Promoted", "Ensign", "Sub-Lieutenant", tapHint }));
}

// The show counts the super chips in the new attributes, as the screen for promotions does.
TEST_F(OfficerShowAwardTest, APromotionCountsTheSuperChips)
{
    auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60001, 3, 90);
    officer->replaceEquip(0, OfficerEquipInfo::create(1010));
    open(OfficerAward::Promoted, { officer });
    pass(2);
    const auto attributes = officer->getTheAllAttributeAdditionArray();
    // Finds the first attribute that a super chip raises. The assertion after it is needed because
    // raised->value can't be read if there is none.
    const auto raised = std::ranges::find(attributes, true, &OfficerInfo::Attribute::isEquipAddAttraibute);
    ASSERT_NE(raised, attributes.end());
    EXPECT_THAT(texts(), Contains(formatText("%.2f%%", static_cast<double>(raised->value))));
}

// Each result tells how many chips the player had right after it.
TEST_F(OfficerShowAwardTest, ChipsAddUpFromResultToResult)
{
    OfficerSystem::Officers chips { OfficerInfo::createChips(60001, 2), OfficerInfo::createChips(60029, 4),
        OfficerInfo::createChips(60001, 27) };
    OfficerSystem::instance().updateTheOfficerChipsInfoWithNewChipsArray({ OfficerInfo::createChips(60001, 1) }, false);
    // The whole batch is booked before the show opens, so OfficerSystem already holds 30 chips of
    // 60001. The show must still tell 1 + 2 = 3 at the first result and 3 + 27 = 30 at the third.
    OfficerSystem::instance().updateTheOfficerChipsInfoWithNewChipsArray(chips, true);
    open(OfficerAward::TenSearches, chips);
    pass(3);
    EXPECT_THAT(progress(), testing::ElementsAre("3 of 30", "4 of 10", "30 of 30"));
    EXPECT_THAT(texts(), Contains(tapHint)); // the player can't pay for ten more searches
}

TEST_F(OfficerShowAwardTest, SearchesGoOnUntilTheLettersAreGone)
{
    // Two warrants: the request below uses the first, the button in the show the second. After
    // that nothing is left to pay with.
    setProps(ItemSid::recruitingWarrant, 2);
    make<OfficerHandler>()->sendGetOfficerChipRequestToServer(false, 1);
    ASSERT_TRUE(waitFor("One search"));
    pass(0.5f);
    tapAnywhere(); // a tap beside the buttons doesn't close the award show
    EXPECT_EQ(shows(), 1);
    tapOn("One search");
    ASSERT_TRUE(waitFor(tapHint)); // in place of an offer to search again, which the player can't pay
    pass(1);
    EXPECT_EQ(shows(), 1);
    // The open show has to follow the bag: one warrant brings the button back, none takes it away,
    // and then a tap anywhere closes the show again.
    setProps(ItemSid::recruitingWarrant, 1);
    EXPECT_THAT(texts(), Contains("One search"));
    setProps(ItemSid::recruitingWarrant, 0);
    tapAnywhere();
    EXPECT_EQ(shows(), 0);
}

TEST_F(OfficerShowAwardTest, TenSearchesThatAreFreeCostNothingFromTheBag)
{
    // While the first advanced search is free, the show must say so and leave out the number of
    // props owned.
    OfficerSystem::instance().setIsFirstGetAdvanceSearch(true);
    open(OfficerAward::TenSearches, { OfficerInfo::createChips(60001, 2) });
    EXPECT_TRUE(waitFor(Global::translate("first_free")));
    EXPECT_THAT(texts(), Not(Contains(Global::translate("ownedPropNumNew"))));
}

TEST_F(OfficerShowAwardTest, ABoxIsOpenedAgainAsOftenAsTheDayAllows)
{
    make<OfficerHandler>()->sendGetOfficerBox(1);
    // The request opened box 1 of 3. The show then offers the second and the third in turn, and
    // after the third the hint takes the place of the offer.
    for (const char* next : { "Free box 2 of 3", "Free box 3 of 3" }) {
        ASSERT_TRUE(waitFor(next));
        pass(0.5f);
        tapOn("Open");
    }
    ASSERT_TRUE(waitFor(tapHint));
    pass(1);
    EXPECT_EQ(shows(), 1);
    EXPECT_EQ(OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(1), 3);
}

TEST_F(OfficerShowAwardTest, AnOfficersLettersFromOneBoxLieOnOneCard)
{
    constexpr int admiralsCrate = 3, boxesADay = 5;
    // Plenty of gems, so that the price stops none of the five boxes.
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.resources[practice::PlayerState::Gems] = 10000; });
    for (int opened = 1; opened <= boxesADay; ++opened) {
        make<OfficerHandler>()->sendGetOfficerBox(admiralsCrate);
        // Waits for the server's count, so each box is booked before the next one is requested.
        ASSERT_TRUE(runUntil([=] { return OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(admiralsCrate) == opened; }));
        pass(3); // until the award show of the box opened before has closed
        // Goes through all officers whose letters the player holds. Those who weren't in this box
        // appear 0 times, so the check is for at most one.
        for (const Ref<OfficerInfo>& letters : OfficerSystem::instance().getTheOfficerChipsArray())
            EXPECT_LE(std::ranges::count(texts(), Global::translate(letters->getName())), 1);
    }
}

TEST_F(OfficerShowAwardTest, APaidBoxAsksFirst)
{
    const auto gems = player().getGemNum();
    // This show is made up on the client and the server has opened nothing, which is why the count
    // for box 2 is still 0 until the question is confirmed.
    open(OfficerAward::Box, { OfficerInfo::createChips(60001, 2) }, 2);
    ASSERT_TRUE(waitFor("Open"));
    pass(0.5f);
    tapOn("Open");
    ASSERT_TRUE(waitFor("Confirm"));
    pass(0.5f);
    EXPECT_EQ(OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(2), 0);
    tapOn("Confirm");
    // The price of 100 gems may be taken after "Confirm", not at the tap on "Open".
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() == gems - 100; }));
    pass(1); // until the award show of the first box has closed
    EXPECT_EQ(shows(), 1);
}
