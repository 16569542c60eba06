/*
 * Tests the donations of material to the alliance, the shop that takes the points earned with
 * them, and the buildings that the alliance raises. The tests set up the player's share or the war
 * chest on the practice server, act through a screen or AllianceWarHandler, and compare the texts
 * and the client's AllianceWar with the sums they expect. Several log in anew in between, which
 * shows that the server has kept the result and that open screens load it again.
 */
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/core/Openable.h"
#include "sample/task/Achievement.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancewar/WarChest.h"
#include "server/net/Faults.h"
#include "stage/Block.h"
#include "stage/LeaveAlliance.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::HasSubstr;

namespace {

constexpr int medal = 2022;
constexpr int gunSchool = 1;

class MaterialsTest : public PlayerStage {
protected:
    MaterialsTest() { logIn("admiral", practice::PlayerState::veteran); }
    static AllianceWarResource& resource() { return AllianceWar::instance().getResource(); }
    // Reads the client's copy, so a level set on the server shows here only after the client has
    // been told of it or has asked.
    static int levelOf(int building) { return AllianceWar::instance().getOneTechBuildingInfoWithSid(building)->getLevel(); }
};

} // namespace

TEST_F(MaterialsTest, FiveDonationsCostWhatTheButtonShows)
{
    open("AllianceMaterialCollectionScene");
    const std::int64_t material = resource().getAllianceCollect();
    auto donations = [] { // the player's donations, which an achievement counts
        constexpr int comrade = 42;
        return player().getAchievementBySid(comrade)->getAchievementValue();
    };
    const std::int64_t before = donations();
    // The prices in the order in which the button must show them, one for each donation of the
    // day.
    for (const char* price : { "Free", "10", "20", "50", "100" }) {
        EXPECT_THAT(texts(), Contains(price));
        const std::int64_t gems = player().getGemNum();
        // Only "20" begins with a 2, so just the third donation goes this way. The gems must still
        // fall by 20, neither twice nor not at all.
        if (*price == '2') { // the answer to this donation gets lost
            logInAnew([this] {
                game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::allianceWar);
                tapOn("Donate");
            });
            pass(12); // until the game no longer waits for the answer
            ASSERT_TRUE(waitFor("Confirm"));
            settle();
            choose("Confirm");
        } else {
            const double start = director.getTime();
            tapOn("Donate");
            tapOn("Donate"); // a second tap by mistake
            hearNews();
            // Waits in frames of 1/60 second until 0.4 seconds after the first tap, so the third
            // tap still falls into the half second in which a repeat is ignored. hearNews() may
            // have used up some of that time already, hence the check before the tap.
            while (director.getTime() < start + 0.4)
                pass(1.f / 60);
            if (director.getTime() < start + 0.5) // half a second after the first tap, another one donates again
                tapOn("Donate");
        }
        hearNews();
        settle(3);
        // atoi() gives 0 for "Free", so the first donation must cost nothing.
        EXPECT_EQ(gems - player().getGemNum(), std::atoi(price));
    }
    EXPECT_THAT(texts(), Contains("Done for today"));
    // The five donations bring the alliance 500 material together, while the player's own points
    // rise with the price, up to 285 in all.
    EXPECT_EQ(resource().getAllianceCollect(), material + 500);
    EXPECT_EQ(resource().getPersonalIntegral(), 20 + 30 + 45 + 70 + 120);
    // From here on the numbers come from the server. They include the donation whose answer was
    // lost, counted once.
    logInAnew();
    EXPECT_EQ(donations(), before + 5);
    EXPECT_EQ(resource().getDonateCount(), 5);
    EXPECT_EQ(resource().getRankArrayByType(AllianceWarResource::Day)->front()->getIntegral(), 500);
}

TEST_F(MaterialsTest, TheNextDayBeginsWithAFreeDonationAndAFullShop)
{
    open("AllianceMaterialCollectionScene");
    // Puts the player at the end of his day: all five donations made, three medals bought, and 500
    // on each of his four sums as a donor. What belongs to the day has to go at midnight, while
    // the total and the building's level have to stay.
    game.server.edit("admiral", [](practice::PlayerState& state) {
        state.part<practice::WarShareState>().donations = 5;
        state.part<practice::WarShareState>().bought[medal] = 3;
        practice::WarChestState& chest = chestOf(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id));
        chest.donors = { { state.id, { { 500, 500, 500, 500 } } } };
        chest.buildings[gunSchool].level = 3;
    });
    logInAnew();
    ASSERT_TRUE(waitFor("Done for today"));
    // Asks for the buildings before midnight, so the client knows level 3 and the last check can
    // show that the new day hasn't reset it.
    make<AllianceWarHandler>()->getAllianceTechBuildingBriefInfoFromServer();
    hearNews();
    // Moves the server's clock exactly to midnight. There is no new login, so the open screen has
    // to follow the news.
    game.server.edit(
        "admiral", [](practice::PlayerState& state) { state.advance(state.clock + practice::secondsToMidnight(state.clock)); });
    hearNews();
    EXPECT_TRUE(waitFor("Free"));
    EXPECT_EQ(resource().getAlliancePropBySid(medal)->getExchangeCount(), 0);
    EXPECT_THAT(texts(), Contains("No donations on this list yet. Be the first!"));
    EXPECT_EQ(resource().getRankArrayByType(AllianceWarResource::Total)->size(), 1u);
    EXPECT_EQ(levelOf(gunSchool), 3);
}

TEST_F(MaterialsTest, WhoHasLeftIsNoDonorAnyMore)
{
    constexpr const char* captain = "Captain Young";
    game.server.addAccount("captain", "captain", { captain }, practice::PlayerState::captain);
    // The captain is the only donor. When he is removed, the open list has to empty and show the
    // text for no donations.
    game.server.edit("captain", [](practice::PlayerState& state) {
        chestOf(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id)).donors
            = { { state.id, { { 100, 100, 100, 100 } } } };
    });
    logInAnew();
    openScreen("AllianceMaterialCollectionScene");
    ASSERT_TRUE(waitFor(captain));
    make<AllianceHandler>()->removeMember(captain);
    EXPECT_TRUE(waitFor("No donations on this list yet. Be the first!"));
}

TEST_F(MaterialsTest, PointsBuyGoodsUpToTheDaysLimit)
{
    game.server.edit("admiral", [](practice::PlayerState& state) { state.part<practice::WarShareState>().points = 1000; });
    logInAnew();
    const int medals = player().getPropNum(medal);
    make<AllianceWarHandler>()->exChangeProp(medal);
    EXPECT_TRUE(waitFor("You got: Leader's Medal. It's in your bag."));
    // With the purchase above these make four tries. The fourth is over the day's limit of three,
    // so it must bring no medal and cost no points, which leaves 1000 - 240 = 760.
    for (int i = 0; i < 3; ++i) {
        make<AllianceWarHandler>()->exChangeProp(medal);
        hearNews();
    }
    EXPECT_EQ(player().getPropNum(medal), medals + 3);
    EXPECT_EQ(resource().getPersonalIntegral(), 1000 - 3 * 80);
    EXPECT_EQ(resource().getAlliancePropBySid(medal)->getExchangeCount(), 3);
}

TEST_F(MaterialsTest, ABuildingRisesAndWhatItDoesNotNeedCountsForTheNextLevel)
{
    game.server.edit("admiral", [](practice::PlayerState& state) {
        chestOf(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id)).points = 700;
    });
    // The first level takes 500 of the 510 points, and the other 10 stay on the building for the
    // next one. The alliance keeps 700 - 510 = 190.
    make<AllianceWarHandler>()->sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(gunSchool, 510);
    hearNews();
    EXPECT_EQ(levelOf(gunSchool), 1);
    EXPECT_EQ(AllianceWar::instance().getOneTechBuildingInfoWithSid(gunSchool)->getTechPointsOnBuilding(), 10);
    EXPECT_EQ(resource().getAllianceTechnologePoint(), 190);

    openScreen("AllianceWarTechnologyScene");
    ASSERT_TRUE(waitFor("Building points: 190"));
    logInAnew();
    EXPECT_TRUE(runUntil([] { return levelOf(gunSchool) == 1; })) << "an open screen asks again";
    game.server.edit("admiral", [](practice::PlayerState& state) {
        chestOf(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id)).buildings[gunSchool].level = 2;
    });
    // The block holds no level, so the client can't read the 2 out of it and has to ask the server
    // again.
    ASSERT_TRUE(game.server.push("admiral", ClientPort::allianceWar, Block().b(5).l(0, 0).buffer));
    EXPECT_TRUE(runUntil([] { return levelOf(gunSchool) == 2; })) << "another officer has used the points";
}

TEST_F(MaterialsTest, WhoLosesHisAllianceLosesItsScreens)
{
    for (const char* screen : { "AllianceWarTechnologyScene", "AllianceMaterialCollectionScene" }) {
        openScreen(screen);
        hearNews();
        settle();
    }
    // Opens the list of donors and the choice of its period on top of the two screens, so that
    // these have to close as well.
    choose("Donors");
    choose("In all ▾");
    EXPECT_THAT(texts(), Contains("This week"));
    // The membership ends on the server first, and the login afterwards tells the client.
    game.server.edit("admiral", leaveAlliance);
    logInAnew();
    settle(3);
    // Searches for a part of the text, because the number of points follows the label.
    EXPECT_THAT(texts(), testing::Not(Contains(HasSubstr("Building points"))));
    for (const char* gone : { "Donors", "This week" })
        EXPECT_THAT(texts(), testing::Not(Contains(gone)));
}
