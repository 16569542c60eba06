/*
 * Follows two alliances from marking an enemy through declaring war to replaying a battle, as seen
 * by Ada, who leads one of them. Anna's side has no client here: what she does is done by changing
 * the server's realm through edit, which then waits until Ada's client has heard of it. Ada acts
 * through the screens or directly through AllianceHandler. The checks compare the screens with
 * Alliance::own() and, for a declared war, with what a new login shows.
 */
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "scene/alliancebattle/AllianceEnemyScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliancebattle/Wars.h"
#include "server/mail/MailboxState.h"
#include "stage/PlayerStage.h"

#include <functional>

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

namespace {

// The player leads an alliance, Anna another one.
class AllianceEnemyInfoSceneTest : public PlayerStage {
protected:
    AllianceEnemyInfoSceneTest()
    {
        game.server.addAccount("admiral", "admiral", { "Ada" }, practice::PlayerState::veteran);
        // Anna's alliance is founded before Ada logs in and opens the screen, so it is there from
        // the start.
        game.server.edit("anna", [](practice::PlayerState& anna) {
            practice::found(*anna.realm, { "Sharks", { 52101, 52201, 52001 }, anna.id }, anna.clock);
        });
        logIn("admiral");
        open("AllianceEnemyInfoScene");
    }
    // Hands the change both players from the same realm, Ada read-only. It returns only after the
    // client has had time to hear the news, so callers can check at once.
    void edit(const std::function<void(practice::RealmState& realm, practice::PlayerState& anna, const practice::PlayerState& ada)>& change)
    {
        game.server.edit("anna", [&](practice::PlayerState& anna) { change(*anna.realm, anna, *anna.realm->find("Ada")); });
        hearNews();
        settle();
    }
};

} // namespace

TEST_F(AllianceEnemyInfoSceneTest, ALeaderMarksARivalAndDeclaresWar)
{
    // Read before anything is paid; the declaration must cost exactly 500, and marking an enemy
    // nothing.
    std::int64_t gems = player().getGemNum();
    choose("Mark enemy");
    choose("Mark enemy"); // the button on the alliance's card
    EXPECT_TRUE(waitFor("Declare war"));
    settle();
    choose("Declare war");
    choose("Declare war");
    choose("Confirm");
    EXPECT_TRUE(waitFor("Waits for an answer")) << "as under Wars";
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems - 500);
    choose("Wars");
    EXPECT_THAT(texts(), IsSupersetOf({ "Sharks", "Waits for an answer" }));
    edit([](practice::RealmState& realm, auto& anna, const auto& ada) {
        // The declaring alliance comes first and the answering one second, as with declareWar.
        practice::answerWar(realm, *realm.part<practice::AlliancesState>().of(ada.id), *realm.part<practice::AlliancesState>().of(anna.id),
            true, anna.clock);
    });
    EXPECT_TRUE(waitFor("About to begin"));
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("About to begin"));
    choose("Sharks");
    EXPECT_TRUE(waitFor("Led by Anna")) << "whom a spy can look for";
    EXPECT_THAT(texts(), Not(Contains("Declare war"))) << "a second time";
}

TEST_F(AllianceEnemyInfoSceneTest, OnlyTheLeaderIsOfferedWhatOnlyHeMayDo)
{
    EXPECT_TRUE(waitFor("Mark enemy"));
    // Changes the rank in the client alone. The open screen must follow at once, as nothing waits
    // before the check.
    Alliance::own()->setMemberMilitaryRank("Ada", MemberInfo::Deputy);
    EXPECT_THAT(texts(), AllOf(Contains("Details"), Not(Contains("Mark enemy"))));
    AllianceEnemyScene::create()->show();
    settle();
    EXPECT_THAT(texts(), Contains("Your leader decides who is an enemy."));
    // Both open screens have to react: one offers its button again, the other asks its question
    // instead of pointing to the leader.
    Alliance::own()->setMemberMilitaryRank("Ada", MemberInfo::Leader);
    EXPECT_THAT(texts(), AllOf(Contains("Mark enemy"), Contains("Which alliance counts as an enemy from now on?")));
}

TEST_F(AllianceEnemyInfoSceneTest, WhoIsAnEnemyIsMarkedOnceHoweverHisNameIsWritten)
{
    auto mark = [](const char* name) { engine::make<AllianceHandler>()->setEnemyAlliance(name); };
    mark("sharks");
    // Waits for the first mark to arrive, so that the second meets an enemy already on the list.
    // The two spellings differ only in case.
    EXPECT_TRUE(runUntil([] { return Alliance::own()->getEnemyArray().size() == 1; }));
    mark("Sharks");
    EXPECT_TRUE(waitFor("This alliance counts as an enemy already."));
    mark("Home Fleet");
    EXPECT_TRUE(waitFor("That is your own alliance."));
}

TEST_F(AllianceEnemyInfoSceneTest, ALeaderAnswersADeclarationOnce)
{
    int mail = 0;
    edit([&mail](practice::RealmState& realm, auto& anna, const auto& ada) {
        practice::declareWar(
            realm, *realm.part<practice::AlliancesState>().of(anna.id), *realm.part<practice::AlliancesState>().of(ada.id), anna.clock);
        // The answer needs the id of the mail that the declaration has just put last in Ada's
        // mailbox. The edit has finished before mail is used, so capturing it by reference is
        // fine.
        mail = mailsOf(ada).back().id;
    });
    engine::make<AllianceHandler>()->replyDeclareWar(mail, true);
    EXPECT_TRUE(waitFor("There will be war with Sharks."));
    EXPECT_TRUE(runUntil([] { return Alliance::own()->isAtWar(); }));
    // A contrary answer to the same mail must be turned down and leave the war as it is.
    engine::make<AllianceHandler>()->replyDeclareWar(mail, false);
    EXPECT_TRUE(waitFor("It is too late to answer that."));
    EXPECT_TRUE(Alliance::own()->isAtWar());
}

TEST_F(AllianceEnemyInfoSceneTest, ABattleOfTheWarCanBeReplayed)
{
    edit([](practice::RealmState& realm, auto& anna, const auto& ada) {
        practice::declareWar(
            realm, *realm.part<practice::AlliancesState>().of(ada.id), *realm.part<practice::AlliancesState>().of(anna.id), anna.clock);
        // Goes straight to the fighting without an answer from Anna. The next change of phase is
        // set 600 seconds ahead, so that it doesn't come in the middle of the test.
        realm.part<practice::AllianceBattlesState>().wars.front().phase = AllianceWarPhase::Fighting;
        realm.part<practice::AllianceBattlesState>().wars.front().nextAt = anna.clock + 600;
        // So unequal that the report is certain: 50 ships against 9 give "9 ships sunk, 0 lost".
        practice::Battle battle(practice::BattleSide::of(ada, { { 10009, 50 } }), practice::BattleSide::of(anna, { { 10001, 9 } }), 1);
        practice::countInWar(realm, ada, anna, battle, anna.clock);
    });
    choose("Reports");
    hearNews();
    EXPECT_THAT(texts(), Contains(HasSubstr("Ada has beaten Anna (Sharks): 9 ships sunk, 0 lost")));
    choose("Results");
    EXPECT_THAT(texts(), Contains("No reports yet."));
    choose("Battles");
    constexpr engine::Point replay { 558, 706 };
    tap(replay);
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    // Stops as soon as the battle ends, and after 200 steps of half a second, or 100 seconds, at
    // the latest, so a replay that never ends can't hang the test.
    for (int i = 0; i < 200 && Global::isFighting; ++i)
        pass(0.5f);
    EXPECT_THAT(texts(), Contains("Battles")) << "it leads back here, without advice";
}
