/*
 * Checks how a newly won title is announced, worn, lost and listed. Titles are granted on the
 * practice server, either directly or through noted deeds, and hearNews brings them to the client,
 * where TittleSystemManager holds them. Much depends on the moment of arrival: the notice may meet
 * a reward pane, a tutorial, a battle replay or the open list, and has to fit in with each. One
 * test feeds the manager a hand-made record instead, to check the order of the list.
 */
#include "client/ClientHelpers.h"
#include "dialogs/Asker.h"
#include "dialogs/AwardPane.h"
#include "game/chat/MessagePort.h"
#include "game/core/Tell.h"
#include "game/guide/GuideDisplay.h"
#include "game/social/TittleSystemManager.h"
#include "scene/battle/FightScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "server/PlayerState.h"
#include "server/tasks/Deeds.h"
#include "server/titles/TitlesState.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

constexpr int deckhand = 1, lordOfTheIslands = 16;

class TitlesTest : public PlayerStage {
protected:
    TitlesTest()
    {
        game.server.addAccount("bob", "bob", { "Bob" });
        // The flag is static and outlives the test, so the destructor takes it back for whichever
        // test comes next.
        Global::hasCreatedMainScene = true;
    }
    ~TitlesTest() override { Global::hasCreatedMainScene = false; }
    static TittleSystemManager& titles() { return TittleSystemManager::instance(); }
    // Gives the sids in list order, each followed by a blank, so that one comparison covers both
    // the order and the skipped titles.
    static std::string inOrder()
    {
        std::string text;
        for (const auto& title : titles().getTittleInfoArray())
            text += std::to_string(title->getSid()) + " ";
        return text;
    }
};

} // namespace

TEST_F(TitlesTest, ATapOnTheNoticeClosesNoRewardsBelowIt)
{
    AwardPane::show("Ten ships");
    game.server.edit("anna", [](practice::PlayerState& anna) { practice::winTitle(anna, lordOfTheIslands); });
    hearNews();
    settle();
    // This tap must reach the notice alone. The reward pane below stays until it gets a tap of its
    // own.
    choose("OK");
    EXPECT_THAT(texts(), AllOf(Contains("Ten ships"), Not(Contains("You have won a title!"))));
    tap({ 320, 100 });
    settle();
    EXPECT_THAT(texts(), Not(Contains("Ten ships")));
}

TEST_F(TitlesTest, OneThatComesDuringATutorialLeadsNobodyAwayFromIt)
{
    auto tutorial = GuideDisplay::create({});
    tutorial->attach();
    game.server.edit("anna", [](practice::PlayerState& anna) { practice::winTitle(anna, lordOfTheIslands); });
    hearNews();
    settle();
    // During a tutorial the notice comes without its button to the list, since that would open
    // another screen in the middle of a lesson.
    EXPECT_THAT(texts(), AllOf(Contains("You have won a title!"), Not(Contains("My titles"))));
    choose("OK");
    EXPECT_THAT(texts(), Not(Contains("You have won a title!")));
}

TEST_F(TitlesTest, OneThatAReplayBringsIsAnnouncedAfterItAndSeenByOthers)
{
    // Ten victories earn the title Deckhand. As they may come from a battle whose replay still
    // runs, the notice is held back.
    game.server.edit("anna", [](practice::PlayerState& anna) { note(anna, practice::Deed::Victory, 10); });
    hearNews();
    settle();
    EXPECT_THAT(texts(), Not(Contains("You have won a title!")));
    // No replay is played here, so the event that ends one is fired by hand to release the notice.
    fire(FightScene::eventClosed);
    settle();
    EXPECT_THAT(texts(), Contains("You have won a title!"));
    choose("My titles");
    choose("Wear it");
    EXPECT_EQ(titles().getUsingSid(), deckhand);
    EXPECT_THAT(texts(), Contains("You wear it"));
    // The line in the world chat comes from the server on its own, possibly after the title
    // already shows as worn.
    EXPECT_TRUE(runUntil([] {
        return std::ranges::any_of(MessagePort::getWorldMessageArray(),
            [](const auto& line) { return line->content == "[@#$]Anna[@#$] wears a new title: Deckhand"; });
    }));

    expectSameAfterNewLogin();

    logIn("bob");
    PlayerMessageInfoScene::ask("Anna");
    settle();
    EXPECT_THAT(texts(), Contains("Deckhand"));
}

TEST_F(TitlesTest, OneThatASweepBringsWaitsForNoBattle)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { note(anna, practice::Deed::Victory, 10); });
    hearNews();
    const Asker asker; // the player asks for something before the notice shows
    auto tutorial = GuideDisplay::create({}); // keeps touches away, but not from the notice
    tutorial->attach();
    // Unlike in the test before, no battle is closed. Time alone must bring the notice, even with
    // a question and a tutorial in front.
    pass(5);
    EXPECT_THAT(texts(), Contains("You have won a title!"));
    tapOn("OK");
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("You have won a title!")));
    // Closing the notice must not close or answer the question that was there first.
    EXPECT_TRUE(asker.isThere());
}

TEST_F(TitlesTest, OneThatComesWhileTheListIsOpenLeadsToOneList)
{
    open("TittleSystemScene");
    game.server.edit(
        "anna", [](practice::PlayerState& anna) { practice::winTitle(anna, lordOfTheIslands, client::currentTimeSeconds() + 2000); });
    hearNews();
    settle();
    // The notice offers the list although it is open already. The heading may then appear once,
    // not twice.
    tapOn("My titles");
    pass(2);
    const std::vector<std::string> shown = texts();
    EXPECT_EQ(std::ranges::count(shown, Global::translate("tittle_scene_tittle")), 1);
}

TEST_F(TitlesTest, OneRunsOutWhileTheListIsOpen)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        practice::winTitle(anna, lordOfTheIslands, client::currentTimeSeconds() + 20);
        anna.part<practice::TitlesState>().worn = lordOfTheIslands;
    });
    logInAnew();
    Global::hasCreatedMainScene = true;
    open("TittleSystemScene");
    EXPECT_TRUE(titles().getOneTittleBySid(lordOfTheIslands)->getIsUsing());
    EXPECT_THAT(texts(), Contains("You wear it"));
    // Two seconds more than the 20 that the title lasts, so that it ends while the list is open.
    pass(22);
    EXPECT_TRUE(waitFor("Your title has run out."));
    const std::string lost = Global::translate(titles().getOneTittleBySid(lordOfTheIslands)->getTittleName());
    EXPECT_EQ(std::ranges::count(texts(), lost), 2); // the name stands in the list and in the notice
    EXPECT_EQ(titles().getUsingSid(), 0);
    EXPECT_FALSE(titles().getOneTittleBySid(lordOfTheIslands)->getIsCanUse());
    EXPECT_THAT(texts(), Not(Contains("You wear it")));
}

TEST_F(TitlesTest, TheOneInUseComesFirstAndUnknownOnesAreSkipped)
{
    constexpr int unknown = 999;
    client::IoBuffer record;
    // The first number is the title in use, the second the count of records that follow, including
    // one with an unknown sid.
    record.writeShort(3);
    record.writeByte(5);
    for (auto [sid, canUse] : { std::pair(1, false), { 2, true }, { unknown, true }, { 3, true }, { 4, true } }) {
        record.writeShort(sid);
        record.writeInt(0);
        record.writeInt(7);
        record.writeBoolean(canUse);
    }
    titles().bytesRead(record);
    // Title 3 is in use and leads, 2 and 4 can be worn, and 1 can't and comes last. The unknown
    // 999 is left out without upsetting the records behind it.
    EXPECT_EQ(inOrder(), "3 2 4 1 ");
    titles().setUsingSid(1); // the player can't wear this title, so it doesn't come first
    EXPECT_EQ(inOrder(), "2 3 4 1 ");
}

TEST_F(TitlesTest, ANewDayLeavesTheOneThatThePlayerLooksAt)
{
    open("TittleSystemScene");
    tapOn("Shipwright");
    EXPECT_THAT(texts(), Contains("Build 100 ships."));
    // The news of a new day makes the client fetch data again, and that must not move the choice
    // from Shipwright to another title.
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.news.day = anna.news.packages = true; });
    hearNews();
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Build 100 ships."));
}
