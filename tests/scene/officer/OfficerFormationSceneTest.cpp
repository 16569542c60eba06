#include "scene/officer/OfficerFormationScene.h"

#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using testing::Contains;

namespace {

class OfficerFormationSceneTest : public PlayerStage {
protected:
    void open()
    {
        OfficerFormationScene::create()->slideIn();
        pass(0.5f);
    }
    void openUpgrade()
    {
        open();
        tapOn("Activate");
        ASSERT_TRUE(waitFor("Teach"));
        pass(0.5f);
        tapOn("Teach");
        pass(0.5f);
    }
    void tapButton(const std::string& text)
    {
        tapOn(text);
        pass(0.5f);
    }
    static std::size_t hired() { return OfficerSystem::instance().getTheOfficersArray().size(); }
};

} // namespace

TEST_F(OfficerFormationSceneTest, AFormationIsActivatedOnceAllAreThere)
{
    open(); // opens on the page of the formation that can be activated
    EXPECT_THAT(texts(), Contains("The Cook's Table"));
    EXPECT_THAT(texts(), Contains("Not active yet"));
    tapOn("Activate");
    EXPECT_TRUE(waitFor("Lv.1"));
    EXPECT_THAT(texts(), Contains("The formation is active!"));
    tap({ 295, 326 });
    pass(1);
    EXPECT_THAT(texts(), Contains("The Wall"));
    int refused = countEvents(OfficerSystem::eventFormationActivated);
    tapOn("Activate"); // the button is switched off, since officers are missing
    hearNews();
    EXPECT_EQ(countEvents(OfficerSystem::eventFormationActivated), refused);
}

TEST_F(OfficerFormationSceneTest, OfficersLeaveOnlyAfterTheQuestion)
{
    openUpgrade();
    const std::size_t before = hired();
    tapButton("Teach"); // asks for an officer, since none is chosen
    EXPECT_THAT(texts(), Contains("Choose an officer"));
    tapButton("Choose for me");
    EXPECT_THAT(texts(), Contains("40/64"));
    tapButton("Teach");
    tapButton("Cancel");
    hearNews();
    EXPECT_EQ(hired(), before);
    tapButton("Teach");
    tapOn("OK");
    EXPECT_TRUE(waitFor("The formation has learned."));
    EXPECT_EQ(hired(), before - 4);
    EXPECT_TRUE(waitFor("40/64")); // the formation has got the points that the officers were worth
}

TEST_F(OfficerFormationSceneTest, NoMorePointsArePromisedThanAreMissing)
{
    openUpgrade();
    const OfficerFormation& shown = *OfficerSystem::instance().getOfficerFormationActivateArray().front();
    const int last = shown.getLvMax() - 1;
    game.server.edit("anna", [last, exp = shown.getNeededUpgExpByLv(last) - 1](practice::PlayerState& state) {
        state.part<practice::OfficersState>().formations.begin()->second = { last, exp };
        state.part<practice::OfficersState>().news.formations = true;
    });
    hearNews();
    tapButton("Choose for me");
    tapButton("Teach");
    EXPECT_THAT(texts(), Contains("They leave you for good. The formation learns 1 point."));
}

// The list begins with ticks at the officers who are in the slots. If the player closes the list, the slots stay as they are.
TEST_F(OfficerFormationSceneTest, TicksBelongToTheList)
{
    openUpgrade();
    auto slot = [](int place) { return engine::Point(115.f + 205 * static_cast<float>(place), 410); };
    constexpr engine::Point firstRow { 320, 725 }, secondRow { 320, 605 }, close { 575, 833 };
    tap(slot(0));
    pass(0.5f);
    tap(firstRow);
    tapButton("OK");
    EXPECT_THAT(texts(), Contains("10/64"));
    tap(slot(1));
    pass(0.5f);
    tap(secondRow);
    tap(close);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("10/64"));
    tap(slot(1));
    pass(0.5f);
    tap(secondRow);
    tapButton("OK");
    EXPECT_THAT(texts(), Contains("20/64"));
    tap(slot(1));
    EXPECT_THAT(texts(), Contains("10/64"));
}
