/*
 * Plays through the campaign, the rift and the ruins, partly by taps on their screens and partly
 * by requests through CampaignHandler. A test usually edits the player on the practice server,
 * logs in so that the client learns of it, acts, and then uses runUntil() or waitFor() until the
 * client's records or texts have followed. Answers arrive later than the calls that ask for them.
 * Where a test must be sure that earlier answers are in, it sends askTearState() as a last request
 * and waits for the progress event of its answer.
 */
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/ServerPort.h"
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
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/Player.h"
#include "scene/campaign/CheckPointScene.h"
#include "scene/fleet/MultFleetSetting.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/tasks/Deeds.h"
#include "stage/Buttons.h"
#include "stage/PlayerStage.h"
#include "stage/StrongestFleet.h"
#include "ui/GuideLayer.h"

using engine::make;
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
    // Energy has to be missing, or there would be no next one to wait for. The texts are read
    // right after the scene is added, with no time in between, so the line has to be there from
    // the beginning.
    player().decrEnergy(5);
    scene->addChild(CheckPointScene::create(1));
    EXPECT_THAT(texts(), Contains(testing::HasSubstr(", next in ")));
}

TEST_F(MissionsTest, AChapterWhosePictureIsMissingCanStillBeChosen)
{
    auto* chapter = CheckPointFactory::instance()->getSample<Chapter>(1);
    // The factory hands out a shared sample, so the real name is copied and put back as soon as
    // the screen is built. Otherwise the lost picture would stay in the sample for whoever uses it
    // next.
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
        // By now the tap has been taken, but the chapter isn't open yet, so the back key falls
        // into the gap between the two.
        pass(0.4f);
        if (isInTutorial)
            director.getRunningScene()->addChild(GuideLayer::create());
        director.getKeyDispatcher().back();
        settle(2);
        // In the first round the player is gone, and the chapter must not open over the screen he
        // went to. In the second round the guide holds him on the chart, so the chapter has to
        // open as usual.
        EXPECT_EQ(GuideTarget::find("#point_1101").has_value(), isInTutorial);
    }
}

TEST_F(MissionsTest, ABuffFliesOnIntoTheRowWhileTheServerTellsItsNewLevel)
{
    static constexpr int buff = 401;
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::CampaignState>().chapterBuffs[buff] = 0; });
    logInAnew();
    open("StoryScene");
    // A button counts as flying while it carries the tag of the buff and still has an action
    // running.
    auto flies = [] {
        return std::ranges::any_of(
            buttonsOnScreen(), [](const auto& button) { return button->getTag() == buff && button->getRunningActionCount() > 0; });
    };
    tap({ 245, 600 }); // the buff that lies beside the chapter
    ASSERT_TRUE(runUntil(flies));
    // Fired by hand in the middle of the flight. No time passes before the check, so it shows
    // whether handling the event itself breaks off the movement.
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
    // Finding the button isn't enough: if it took its size from the picture that is missing, it
    // would have no area to tap.
    EXPECT_GT(button->size.width, 0);
}

TEST_F(MissionsTest, ALevelThatIsReachedOpensTheNextModeInTheOpenList)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.level = 19; });
    logInAnew();
    open("ActivityScene");
    EXPECT_THAT(texts(), Contains("Opens at level 20"));
    // The list stays open and there is no new login, so it has to follow the news. The loop adds
    // experience until the level is reached, and so needs no knowledge of how much a level takes.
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
    openScreen("TearPointScene", make<engine::Integer>(rift).get());
    ASSERT_TRUE(runUntil(isKnown));
    // The next reply gets lost, so the client still has a question without an answer when it logs
    // in again. It must not take that one for a question under way, but has to ask anew.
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
    open("TearPointScene", make<engine::Integer>(21).get());
    tapOn("Reset");
    EXPECT_TRUE(waitFor("You've reset the rift today. Tomorrow, all its battles are open again."));
}

TEST_F(MissionsTest, NoMoreBattlesAreSweptThanTheQuestionHasNamed)
{
    static constexpr int rift = 21, wonThree = 0b111111;
    game.server.addAccount("admiral", "admiral", { "Admiral" }, &practice::PlayerState::veteran);
    auto setEnergy = [this](int energy) {
        // The mark for news brings the change to a client that is logged in already. The first
        // call comes before the login, which brings the value anyway.
        game.server.edit("admiral", [energy](practice::PlayerState& admiral) {
            admiral.part<practice::CampaignState>().stars[rift] = wonThree;
            admiral.energy = energy;
            admiral.energyAt = client::currentTimeSeconds() + 1000; // no more comes meanwhile
            admiral.news.energy = true;
        });
    };
    setEnergy(2);
    logIn("admiral");
    openScreen("TearPointScene", make<engine::Integer>(rift).get());
    settle(1);
    tapOn("Sweep all");
    settle(1);
    // The question is open and was asked with energy for two battles. Now there is enough for
    // three, more than the player has agreed to.
    setEnergy(3);
    hearNews();
    tapOn("Sweep");
    settle(1);
    // The first tap on "Sweep" therefore starts nothing, and the question comes again with the new
    // number. Only the second tap is an agreement to three battles.
    EXPECT_EQ(player().getTearPointInfo()->getProcess(rift), 0);
    tapOn("Sweep");
    // The process has one bit for each battle won, so 0b111 stands for all three.
    EXPECT_TRUE(runUntil([] { return player().getTearPointInfo()->getProcess(rift) == 0b111; }));
}

TEST_F(MissionsTest, TheLadderOpensOnceItsStateIsKnown)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.level = 60; });
    logInAnew();
    open("ActivityScene");
    // The test doesn't open the ladder itself: after this request, its text has to appear on its
    // own.
    make<CrossServerChallengeHandler>()->getChallengeData();
    EXPECT_TRUE(waitFor("Your fleet"));
}

TEST_F(MissionsTest, AWonPointCountsBeforeAnythingShowsIt)
{
    constexpr int firstPoint = 1101;
    int energy = player().getEnergy();
    make<CampaignHandler>()->attack(firstPoint, strongestFleet());
    ASSERT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventProgress) > 0; }));
    const int stars = player().getChapterMark(1);
    EXPECT_GT(stars, 0);
    EXPECT_EQ(player().getEnergy(), energy - 1);
    EXPECT_EQ(player().getCheckPointInfo()->getCurrentPoint(), firstPoint + 1);
    make<CampaignHandler>()->askTearState(21); // the answer to this request comes after the news of the fight
    // The second event belongs to the rift. Once it is there, the news of the fight has been
    // handled too, and must not have counted the victory twice.
    ASSERT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventProgress) > 1; }));
    expectSameAfterNewLogin();
    EXPECT_EQ(player().getChapterMark(1), stars);
}

TEST_F(MissionsTest, APointOfTheRuinsFallsToThreeFleetsOnce)
{
    constexpr int firstRuin = 5101, ruins = 101, smallestShip = 10001;
    logIn("admiral", practice::PlayerState::veteran);
    const MultFleetChoicer fleets = strongestFleets(MultFleetChoicer::Ruins);
    // An edit that changes nothing, used to read the server's state: the lambda writes the number
    // into a local variable, which is returned right after the edit.
    auto campaignBattles = [this] {
        int won = 0;
        game.server.edit("admiral", [&won](practice::PlayerState& state) { won = timesOf(state, practice::Deed::Victory); });
        return won;
    };
    const int before = campaignBattles();
    make<CampaignHandler>()->attackRuins(firstRuin, fleets, false);
    ASSERT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventRuinsProgress) > 0; }));
    const RuinsPointInfo* record = player().getRuinsPointInfo();
    EXPECT_EQ(record->getPointProcess(ruins), 1);
    EXPECT_EQ(record->getCurrentPoint(), firstRuin + 1);
    EXPECT_EQ(campaignBattles(), before) << "the ruins lie behind the campaign";
    int stars = player().getRuinsChapterMark(ruins);

    // The next point offers the fleets that the server has accepted, not those of a request that it refuses.
    auto firstKept = [&] { return player().getMultFleetIso().at(1).begin()->second->num; };
    // Must hold before firstKept() is called, since that looks into the first group without
    // checking whether it is there.
    ASSERT_EQ(player().getMultFleetIso().size(), 3u);
    int ships = firstKept();
    // A single ship makes the difference visible: if the refused request had replaced the kept
    // fleets, firstKept() would return 1.
    MultFleetChoicer few(MultFleetChoicer::Ruins);
    few.flashTroopCache();
    few.setChoiceFleet(FleetChoicer::firstTag, smallestShip, 1);
    make<CampaignHandler>()->attackRuins(firstRuin, few, false);
    EXPECT_TRUE(waitFor("You have won this battle. Come back later to fight it again."));
    EXPECT_EQ(firstKept(), ships);
    logInAnew();
    EXPECT_EQ(firstKept(), ships);
    // Fetched again, because the login may have put another object in the place of the one that
    // the old pointer meant.
    record = player().getRuinsPointInfo();
    EXPECT_EQ(record->getPointProcess(ruins), 1);
    EXPECT_EQ(record->getCurrentPoint(), firstRuin + 1);
    EXPECT_EQ(player().getRuinsChapterMark(ruins), stars);

    // Once a new period has begun, the player can fight for the ruins again.
    game.server.edit("admiral", [](practice::PlayerState& state) { state.part<practice::CampaignState>().ruinsEndAt = 1; });
    // The server's period has ended, but the client goes by the time it was told. With 0 it takes
    // the period for over too, so that checkRuinsPeriod() has a reason to ask.
    player().getRuinsPointInfo()->setFlushTime(0);
    CampaignHandler::checkRuinsPeriod();
    ASSERT_TRUE(runUntil([&] { return player().getRuinsPointInfo()->getPointProcess(ruins) == 0; }));
    make<CampaignHandler>()->attackRuins(firstRuin, fleets, true);
    EXPECT_TRUE(runUntil([&] { return player().getRuinsPointInfo()->getPointProcess(ruins) == 1; }));

    game.server.edit("admiral", [ruins](practice::PlayerState& state) { state.part<practice::CampaignState>().ruinsChests[ruins] = 1; });
    make<CampaignHandler>()->openRuinsChest(ruins);
    EXPECT_TRUE(runUntil([&] { return player().getRuinsPointInfo()->getChestMark(ruins) == RuinsPointInfo::Opened; }));
}

TEST_F(MissionsTest, FleetsOfTheRuinsFightOnWithoutShipsThatAreAway)
{
    constexpr int firstRuin = 5101, ruins = 101, titan = 10009, abyss = 10019;
    game.server.addAccount("admiral", "admiral", { "Nelson" }, practice::PlayerState::veteran);
    game.server.edit("admiral", [=](practice::PlayerState& admiral) {
        // The three groups want 1200 of the titans together, but the port has only 500, so the
        // remembered fleets can't sail as they are. The attack has to go through with what is
        // left.
        for (int group : { 1, 2, 3 })
            admiral.part<practice::CampaignState>().ruinsFleets[group] = { { titan, 400, 0 }, { abyss, 400, 1 } };
        admiral.ships[titan] = 500; // the other ships are at sea
    });
    logIn("admiral");
    MultFleetSetting::create(firstRuin, MultFleetChoicer::Ruins)->show();
    pass(1);
    tapOn("Attack");
    EXPECT_TRUE(runUntil([&] { return player().getRuinsPointInfo()->getPointProcess(ruins) == 1; }));
}

TEST_F(MissionsTest, ARefusalOfTheRuinsNextPeriodIsToldOncePerScreen)
{
    logIn("admiral", practice::PlayerState::veteran);
    auto ends = [&] { return player().getRuinsPointInfo()->getRuinsCityFlushTime(); };
    // Opens the ruins and stays for three seconds. After each second it waits for the answer to a
    // request of its own, so that whatever the screen asked for before is answered as well.
    auto open = [&] {
        EXPECT_TRUE(openScreen("RuinsCityScene"));
        for (int second = 0; second < 3; ++second) {
            pass(1);
            make<CampaignHandler>()->askTearState(21); // the server answers this request after all earlier ones
            int told = countEvents(CampaignHandler::eventProgress);
            EXPECT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventProgress) > told; }));
        }
    };
    player().getRuinsPointInfo()->setFlushTime(0);
    // Only one request is refused. If the screen asked again each second, the next request would
    // succeed and the time would be known, so the 0 after the first open() proves that it asked
    // just once. The second open() asks anew and gets its answer.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::fleet);
    open();
    EXPECT_EQ(ends(), 0);
    open();
    EXPECT_GT(ends(), 0);

    player().getRuinsPointInfo()->setFlushTime(0);
    // The level changes only in the client. The server has just answered for the same player, so a
    // time that stays 0 means that the screen didn't ask.
    player().setLevel(49);
    open();
    EXPECT_EQ(ends(), 0);
}

TEST_F(MissionsTest, StarsOpenTheRuinsWhereTheNextPointIsUnknown)
{
    constexpr int newerPoint = 9999;
    // Written by hand as the server would send it. The fields carry no names, so their order and
    // widths have to be the ones that bytesRead() expects.
    client::IoBuffer record;
    record.writeInt(1000);
    record.writeShort(newerPoint);
    record.writeByte(2);
    // In -1 all 32 bits are set, so it doesn't matter which of them belong to the stars of the
    // chapter.
    record.writeInt(-1); // the player has all stars of the first chapter
    record.writeInt(1);
    record.writeShort(0);
    player().getRuinsPointInfo()->bytesRead(&record);
    EXPECT_TRUE(openScreen("RuinsCityScene"));
    pass(1);
    EXPECT_FALSE(GuideTarget::find("#point_5201"));
    // The record names a next point that says nothing about the second chapter, so the stars alone
    // have to open it.
    tap(GuideTarget::find("#chapter_102")->centre());
    pass(2);
    EXPECT_TRUE(GuideTarget::find("#point_5201"));
}

TEST_F(MissionsTest, APointThatIsWonCanBeSwept)
{
    logIn("admiral", practice::PlayerState::veteran);
    const FleetChoicer fleet = strongestFleet();
    constexpr int firstPoint = 1101, convoy = 8001;
    for (int point : { firstPoint, convoy }) {
        int won = countEvents(CampaignHandler::eventProgress);
        make<CampaignHandler>()->attack(point, fleet);
        ASSERT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventProgress) > won; })) << point;
        // One number for two kinds of cost: a sweep either uses up energy or raises the count of
        // challenges, and both make the difference grow. If energy falls from 50 to 49 and the
        // count stays 0, it goes from -50 to -49.
        auto spent = [&] { return player().getEQChapterPoint(convoy)->getChallengeCount() - player().getEnergy(); };
        int before = spent();
        make<CampaignHandler>()->sweep(point, 1);
        ASSERT_TRUE(runUntil([&] { return spent() > before; })) << point;
    }
    // One fight and one sweep at the convoy. Those at the campaign's point don't count here.
    EXPECT_EQ(player().getEQChapterPoint(convoy)->getChallengeCount(), 2);
    EXPECT_EQ(countEvents(CampaignHandler::eventPointSwept), 0); // the event is only for points of the rift and the ruins
}

TEST_F(MissionsTest, TheRiftIsFoughtOnceADayAndOnceMoreForGems)
{
    constexpr int rift = 21;
    constexpr int riftPoint = 3101;
    logIn("admiral", practice::PlayerState::veteran);
    const FleetChoicer fleet = strongestFleet();
    auto process = [&] { return player().getTearPointInfo()->getProcess(rift); };
    make<CampaignHandler>()->attack(riftPoint, fleet);
    ASSERT_TRUE(runUntil([&] { return process() == 1; }));
    make<CampaignHandler>()->attack(riftPoint, fleet);
    EXPECT_TRUE(waitFor("You have won this battle. Come back later to fight it again."));
    std::int64_t gems = player().getGemNum();
    make<CampaignHandler>()->resetTear(rift);
    ASSERT_TRUE(runUntil([&] { return process() == 0 && player().getGemNum() == gems - 5; }));
    logInAnew();
    make<CampaignHandler>()->askTearState(rift);
    // The paid reset shows that the answer is in. Without this, the 0 checked next could also mean
    // that the client knows nothing about the rift yet.
    EXPECT_TRUE(runUntil([&] { return player().getTearPointInfo()->getPayNum(rift) == 1; }));
    EXPECT_EQ(process(), 0);
    make<CampaignHandler>()->sweep(riftPoint, 1);
    EXPECT_TRUE(runUntil([&] { return countEvents(CampaignHandler::eventPointSwept) == 1; }));
    EXPECT_EQ(process(), 1);
}

TEST_F(MissionsTest, ARiftOfWhichNothingIsKnownCloses)
{
    logIn("admiral", practice::PlayerState::veteran);
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::fleet);
    EXPECT_TRUE(openScreen("TearPointScene", make<engine::Integer>(21).get()));
    // Makes sure that the screen was really there. Otherwise the wait below would also succeed if
    // it had never opened.
    EXPECT_THAT(texts(), Contains("Reset"));
    EXPECT_TRUE(runUntil([&] {
        // Time has to move on between two looks, so that the screen can take in the refusal and
        // close.
        pass(0.1f);
        return std::ranges::count(texts(), "Reset") == 0;
    }));
}
