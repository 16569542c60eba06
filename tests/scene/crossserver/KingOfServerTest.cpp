/*
 * Tests the contest for the crown, from the challenge page and its fight to the chests, the change
 * of kings and the end of the contest. The crown belongs to the realm and is set through any
 * player's state on the server, while king() is what Anna's game knows of it. A change on the
 * server therefore reaches king() only by a push or a new login. The tests wait for one of these
 * before they compare the two.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "game/campaign/FightMode.h"
#include "game/crossserver/KingOfServerHandler.h"
#include "game/fleet/FleetHandler.h"
#include "sample/island/Island.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "scene/fleet/KingOfServerChallengeFightSetting.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/KingNews.h"
#include "server/mail/MailboxState.h"
#include "server/titles/TitlesState.h"
#include "stage/PlayerStage.h"

using engine::make;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int shipSid = 10003;

KingOfServerDataStruct& king() { return *Global::player->getKingOfServerData(); }

// Bob wears the crown, and Anna wants it.
class KingOfServerTest : public PlayerStage {
protected:
    KingOfServerTest()
    {
        game.server.addAccount("bob", "bob", { "Bob" });
        // Bob's fleet of 5 ships is no match for Anna's 1000, so a challenge is won unless a test
        // changes these numbers.
        game.server.edit("bob", [](practice::PlayerState& state) {
            state.realm->part<practice::CrownState>().king = state.id;
            state.realm->part<practice::CrownState>().fleets = { { shipSid, 5, 0 } };
        });
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.level = 20;
            state.ships = { { shipSid, 1000 } };
        });
        // The game got Anna's state when she logged in before these edits, so she has to log in
        // again to see her ships and the king.
        logInAnew();
    }
    void challenge()
    {
        choose("Challenge");
        choose("Strongest");
        tapOn("Challenge");
    }
};

} // namespace

TEST_F(KingOfServerTest, WhoeverBeatsTheKingIsKingAndOpensAChest)
{
    open("KingOfServerChallengeScene");
    EXPECT_THAT(texts(), Contains("Bob"));
    challenge();
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    hearNews();
    EXPECT_EQ(king().getKingName(), "Anna");
    EXPECT_EQ(king().getAwardProcess(), 100);
    game.server.edit("bob", [](const practice::PlayerState& bob) {
        ASSERT_FALSE(mailsOf(bob).empty());
        EXPECT_EQ(mailsOf(bob).back().title, "You have lost the crown");
    });
    // Takes away the waiting time, so that being the king is the one reason left for having
    // nothing to do.
    king().setNextChallengeTime(0);
    EXPECT_FALSE(FightMode::king.hasWork()); // the king can't fight against himself
    logInAnew();
    EXPECT_FALSE(king().canBeChallenged());
    expectSameAfterNewLogin();

    make<KingOfServerHandler>()->getChestAward(1);
    ASSERT_TRUE(runUntil([] { return king().getAwardState() == 2; }));
    // Unlike the first chest, this one asks for confirmation, and the state of the awards stays as
    // it was while the question is open.
    make<KingOfServerHandler>()->getChestAward(3);
    ASSERT_TRUE(waitFor("Confirm"));
    EXPECT_EQ(king().getAwardState(), 2);
    make<KingOfServerHandler>()->sureAccelerated();
    // The time for the next challenge has to lie in the past by the server's clock, which is why
    // the rectified time is used.
    ASSERT_TRUE(runUntil([] { return king().getNextChallengeTime() <= client::currentRectifiedTimeSeconds(); }));
    expectSameAfterNewLogin();
}

TEST_F(KingOfServerTest, ALostFightTellsWhatItHasEarned)
{
    game.server.edit("bob", [](practice::PlayerState& state) {
        // The odds are turned round: 5000 ships against Anna's single one make the defeat certain.
        state.realm->part<practice::CrownState>().fleets = { { shipSid, 5000, 0 } };
    });
    game.server.edit("anna", [](practice::PlayerState& state) { state.ships = { { shipSid, 1 } }; });
    logInAnew();
    open("KingOfServerChallengeScene");
    challenge();
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    // Lets the fight play for at most 60 rounds and stops as soon as the defeat is shown, so a
    // fight that never ends fails the test instead of hanging it.
    for (int seconds = 0; seconds < 60 && !std::ranges::count(texts(), "Defeated! Grow stronger"); ++seconds)
        pass(1);
    EXPECT_THAT(texts(), Contains(HasSubstr("It earns you 5 points.")));
}

TEST_F(KingOfServerTest, WhoPreparesForOneKingDoesntMeetTheNextOne)
{
    open("KingOfServerChallengeScene");
    choose("Challenge");
    choose("Strongest");
    // Carl takes the crown after Anna has chosen her fleet against Bob. Her game hears of it at
    // once, but the challenge she has prepared was meant for the old king.
    game.server.addAccount("carl", "carl", { "Carl" });
    game.server.edit("carl", [](const practice::PlayerState& carl) {
        carl.realm->part<practice::CrownState>().king = carl.id;
        practice::tellKing(*carl.realm, client::currentTimeSeconds());
    });
    hearNews();
    ASSERT_EQ(king().getKingName(), "Carl");
    tapOn("Challenge");
    EXPECT_TRUE(waitFor("Somebody else wears the crown now. Look at the new fleet first."));
}

TEST_F(KingOfServerTest, NobodyPaysForAnotherFightOnceTheContestIsOver)
{
    auto edit = [this](auto change) { game.server.edit("anna", change); };
    edit([](practice::PlayerState& anna) {
        // A wait of 300 seconds gives her something to skip, and the 100 gems show at the end
        // whether she has paid for it.
        anna.part<practice::CrownFighterState>().waitsUntil = client::currentTimeSeconds() + 300;
        anna.resources[practice::PlayerState::Gems] = 100;
    });
    logInAnew();
    open("KingOfServerChallengeScene");
    choose("Skip");
    // The contest ends between the question and the answer, so the server has to check again when
    // the confirmation arrives.
    edit([](practice::PlayerState& anna) { anna.realm->part<practice::CrownState>().endsAt = client::currentTimeSeconds(); });
    tapOn("Confirm");
    EXPECT_TRUE(waitFor("This contest for the crown is over. The next one begins soon."));
    edit([](practice::PlayerState& anna) { EXPECT_EQ(anna.resources[practice::PlayerState::Gems], 100); });
}

TEST_F(KingOfServerTest, AircraftStandWhereOtherFleetsHaveTabsAndTheirMarks)
{
    constexpr int damageMark = 11;
    // Makes the root node, which the base class keeps to itself, reachable for the test.
    struct Page : KingOfServerChallengeFightSetting {
        using FleetSetting::root;
    };
    game.server.edit("anna", [](practice::PlayerState& state) { state.damagedShips = { { shipSid, 3 } }; });
    logInAnew();
    // Makes sure that there are damaged ships, as the mark would be hidden without them on any
    // page.
    ASSERT_FALSE(player().getIsland()->getDamageShipList().empty());
    auto page = make<Page>();
    ASSERT_TRUE(page->init([](client::ActionEvent&) {}));
    page->change(nullptr, FleetHandler::eventDamagedShips); // this page, unlike other fleets' pages, must not show the damage mark
    EXPECT_FALSE(page->root()->getChildByTag(damageMark)->isVisible());
}

TEST_F(KingOfServerTest, TwoQuickTapsCallTheAircraftAndDontSendThemAwayAgain)
{
    open("KingOfServerChallengeScene");
    choose("Challenge");
    tapOn("Use");
    // The second tap comes so soon that it may be part of a double tap. The button has already
    // changed to "Better not", and taking the tap at its word would undo the first one.
    pass(0.1f);
    tapOn("Better not");
    EXPECT_THAT(texts(), Contains("Better not"));
    choose("Strongest");
    tapOn("Challenge");
    EXPECT_TRUE(waitFor("Air raid -15%"));
}

TEST_F(KingOfServerTest, ANewTitleOfTheKingIsToldToTheOthers)
{
    constexpr int crownOfTheOcean = 20;
    game.server.edit("bob", [](practice::PlayerState& bob) {
        // The assignment inside the index does two things: it makes the title the one Bob wears
        // and enters it among those he has won.
        bob.part<practice::TitlesState>().won[bob.part<practice::TitlesState>().worn = crownOfTheOcean] = 0;
    });
    hearNews();
    EXPECT_EQ(king().getTitleName(), crownOfTheOcean);
}

TEST_F(KingOfServerTest, WithoutAKingThereIsNobodyToFight)
{
    open("KingOfServerChallengeScene");
    client::IoBuffer push;
    // The fields are read in the order in which they are written, so this sequence must match the
    // game's reader. The final false stands where news of a king would announce him.
    push.writeByte(88);
    push.writeInt(3600);
    push.writeBoolean(false);
    game.server.push("anna", ClientPort::news, push);
    ASSERT_TRUE(waitFor("Nobody wears the crown"));
    EXPECT_THAT(texts(), Not(Contains("Bob")));
    EXPECT_FALSE(king().canBeChallenged());
    // The button must lead nowhere now, so the choice of a fleet doesn't appear.
    choose("Challenge");
    EXPECT_THAT(texts(), Not(Contains("Strongest")));
}
