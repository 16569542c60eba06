#include "client/ClientHelpers.h"
#include "engine/base/Values.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/guide/GuideTarget.h"
#include "game/main/PlayerPushes.h"
#include "sample/Factories.h"
#include "sample/campaign/Chapter.h"
#include "sample/campaign/ChapterPoint.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/Player.h"
#include "scene/campaign/CheckPointScene.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "stage/Buttons.h"
#include "stage/PlayerStage.h"
#include "ui/GuideLayer.h"

using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

class MissionsTest : public PlayerStage { };

} // namespace

TEST_F(MissionsTest, WhoHasNoStarsYetIsToldWhatASweepNeeds)
{
    constexpr engine::Point firstSweep { 546, 776 };
    open("EquipmentChapterScene");
    tap(firstSweep);
    EXPECT_TRUE(waitFor("Win three stars here first. After that, your captains can do it alone."));
}

TEST_F(MissionsTest, AChapterTellsFromTheStartWhenTheNextEnergyComes)
{
    player().decrEnergy(5);
    scene->addChild(CheckPointScene::create(1));
    EXPECT_THAT(texts(), Contains(testing::HasSubstr(", next in ")));
}

TEST_F(MissionsTest, AChapterWhosePictureIsMissingCanStillBeChosen)
{
    auto* chapter = CheckPointFactory::instance()->getSample<Chapter>(1);
    const std::string icon = chapter->getMapIcon();
    chapter->setMapIcon("lost.png");
    open("StoryScene");
    chapter->setMapIcon(icon);
    EXPECT_TRUE(GuideTarget::find("#chapter_1"));
}

TEST_F(MissionsTest, AChapterDoesntOpenForAPlayerWhoHasLeftTheChart)
{
    for (bool isInTutorial : { false, true }) { // there, the back key leaves no screen
        open("StoryScene");
        tap(GuideTarget::find("#chapter_1")->centre());
        pass(0.4f);
        if (isInTutorial)
            director.getRunningScene()->addChild(GuideLayer::create());
        director.getKeyDispatcher().back();
        settle(2);
        EXPECT_EQ(GuideTarget::find("#point_1101").has_value(), isInTutorial);
    }
}

TEST_F(MissionsTest, ABuffFliesOnIntoTheRowWhileTheServerTellsItsNewLevel)
{
    static constexpr int buff = 401;
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::CampaignState>().chapterBuffs[buff] = 0; });
    logInAnew();
    open("StoryScene");
    auto flies = [] {
        return std::ranges::any_of(
            buttonsOnScreen(), [](const auto& button) { return button->getTag() == buff && button->getRunningActionCount() > 0; });
    };
    tap({ 245, 600 }); // the buff that lies beside the chapter
    ASSERT_TRUE(runUntil(flies));
    fire(PlayerPushes::eventChapterBuff);
    EXPECT_TRUE(flies());
}

TEST_F(MissionsTest, APointWhosePictureIsMissingCanStillBeTapped)
{
    constexpr int first = 1101;
    auto* point = CheckPointFactory::instance()->getSample<ChapterPoint>(first);
    const std::string picture = point->getStyle();
    point->setStyle("lost.png");
    scene->addChild(CheckPointScene::create(1));
    settle();
    point->setStyle(picture);
    const std::optional<engine::Rect> button = GuideTarget::find("#point_" + std::to_string(first));
    ASSERT_TRUE(button);
    EXPECT_GT(button->size.width, 0);
}

TEST_F(MissionsTest, ALevelThatIsReachedOpensTheNextModeInTheOpenList)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.level = 19; });
    logInAnew();
    open("ActivityScene");
    EXPECT_THAT(texts(), Contains("Opens at level 20"));
    game.server.edit("anna", [](practice::PlayerState& anna) {
        while (anna.level < 20)
            anna.addExp(1000);
    });
    hearNews();
    settle(2);
    EXPECT_THAT(texts(), Not(Contains("Opens at level 20")));
    EXPECT_THAT(texts(), Contains("Opens at level 30"));
}

TEST_F(MissionsTest, TheOpenRiftKnowsAfterANewLoginWhereThePlayerHasWon)
{
    static constexpr int rift = 21, firstPoint = 1;
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::CampaignState>().beatenPoints[rift] = firstPoint; });
    auto isKnown = [] { return player().getTearPointInfo()->getProcess(rift) == firstPoint; };
    openScreen("TearPointScene", engine::make<engine::Integer>(rift).get());
    ASSERT_TRUE(runUntil(isKnown));
    game.server.misbehave(practice::Fault::LoseReply, 1);
    engine::make<CampaignHandler>()->askTearState(rift);
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
    logInAnew();
    EXPECT_TRUE(runUntil(isKnown));
    pass(11); // the lost question runs out of time, but the screen has asked again
    EXPECT_THAT(texts(), AllOf(Contains("Reset"), Not(Contains(Global::translate("time out")))));
}

TEST_F(MissionsTest, WhoHasResetTheRiftIsToldWhenItOpensAgain)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::CampaignState>().riftResets = 1; });
    open("TearPointScene", engine::make<engine::Integer>(21).get());
    tapOn("Reset");
    EXPECT_TRUE(waitFor("You've reset the rift today. Tomorrow, all its battles are open again."));
}

TEST_F(MissionsTest, NoMoreBattlesAreSweptThanTheQuestionHasNamed)
{
    static constexpr int rift = 21, wonThree = 0b111111;
    game.server.addAccount("admiral", "admiral", { "Admiral" }, &practice::PlayerState::veteran);
    auto setEnergy = [this](int energy) {
        game.server.edit("admiral", [energy](practice::PlayerState& admiral) {
            admiral.part<practice::CampaignState>().stars[rift] = wonThree;
            admiral.energy = energy;
            admiral.energyAt = client::currentTimeSeconds() + 1000; // no more comes meanwhile
            admiral.news.energy = true;
        });
    };
    setEnergy(2);
    logIn("admiral");
    openScreen("TearPointScene", engine::make<engine::Integer>(rift).get());
    settle(1);
    tapOn("Sweep all");
    settle(1);
    setEnergy(3);
    hearNews();
    tapOn("Sweep");
    settle(1);
    EXPECT_EQ(player().getTearPointInfo()->getProcess(rift), 0);
    tapOn("Sweep");
    EXPECT_TRUE(runUntil([] { return player().getTearPointInfo()->getProcess(rift) == 0b111; }));
}

TEST_F(MissionsTest, TheLadderOpensOnceItsStateIsKnown)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.level = 60; });
    logInAnew();
    open("ActivityScene");
    engine::make<CrossServerChallengeHandler>()->getChallengeData();
    EXPECT_TRUE(waitFor("Your fleet"));
}
