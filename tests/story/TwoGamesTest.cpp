/*
 * Runs two games against one server and checks what each learns of the other: mail, friendship,
 * horns, the passing of time, and the rule that an account plays in one place only. The fixture's
 * own game is driven through handlers or the login, the other through a SecondGame that is tapped
 * and given time to live. Each side takes in news only when it runs, so the tests let the one act
 * and then give the other time before they look.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "game/chat/HornData.h"
#include "game/chat/HornHandler.h"
#include "game/mail/EmailHandler.h"
#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/MainScreenStage.h"
#include "stage/PlayerStage.h"
#include "stage/SecondGame.h"

using engine::make;
using testing::StartsWith;

namespace {

class TwoGamesTest : public PlayerStage {
protected:
    TwoGamesTest() { game.server.addAccount("bob", "bob", { "Bob" }); }
};

class TwoDevicesTest : public MainScreenStage { };

} // namespace

TEST_F(TwoGamesTest, WhatOneWritesTheOtherReads)
{
    SecondGame bob(game.server, "bob");
    auto mail = make<Email>();
    mail->setSender("Anna");
    mail->setReceiver("Bob");
    mail->setTitle("Ahoy");
    mail->setContent("Are you there?");
    make<EmailHandler>()->sendEmail(mail);
    hearNews();

    constexpr engine::Point mailbox { 592, 70 };
    bob.tap(mailbox);
    ASSERT_TRUE(bob.waitFor("Ahoy"));
    bob.live(1);
    bob.tapOn("Ahoy");
    EXPECT_TRUE(bob.waitFor("Reply"));
}

TEST_F(TwoGamesTest, FriendsHearOfEachOtherAtOnce)
{
    // Takes in the news before each look at the condition, so that a change pushed by the server
    // is seen as soon as it arrives.
    auto hears = [this](auto condition) {
        return runUntil([&] {
            hearNews();
            return condition();
        });
    };
    // What the game has pieced together from single news must equal what a login loads as a whole.
    // An empty text means that nothing differs.
    auto expectSameAfterNewLogin = [this] {
        Belongings before = belongingsOf(player());
        logIn("anna"); // logInAnew would cut Bob's connection, too
        EXPECT_EQ(differences(before, belongingsOf(player())), "");
    };
    SecondGame bob(game.server, "bob");
    make<SocialHandler>()->addToFriendList("Bob");
    hearNews();
    ASSERT_TRUE(bob.waitFor("News")); // the mark over Bob's port
    bob.tapOn("News");
    ASSERT_TRUE(bob.waitFor("Gladly"));
    bob.live(1);
    bob.tapOn("Gladly");
    bob.live(1);
    ASSERT_TRUE(hears([] { return player().checkFriendList("Bob"); }));
    expectSameAfterNewLogin();

    make<SocialHandler>()->sendAllIntimacy();
    ASSERT_TRUE(hears([] { return player().getInterActionCount() == 1; }));
    bob.live(2);
    EXPECT_EQ(bob.belongings()["friend Anna"], 7); // 7: Bob can take the greeting that Anna has sent, and send her one
    make<SocialHandler>()->addToBlackList("Bob");
    ASSERT_TRUE(hears([] { return player().checkBlackList("Bob"); }));
    expectSameAfterNewLogin();
    bob.live(2);
    // Bob's state is read before his account logs in a second time, because a new login throws out
    // the older game.
    Belongings known = bob.belongings();
    EXPECT_FALSE(known.contains("friend Anna"));
    SecondGame later(game.server, "bob");
    EXPECT_EQ(differences(known, later.belongings()), "");
}

TEST_F(TwoGamesTest, EverybodyReadsWhatAHornSaysThoughTheSendersLineIsCut)
{
    constexpr int bigHorn = 1;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.props[HornHandler::sidOf(bigHorn)] = 1;
        anna.resources[practice::PlayerState::GemsBought] = 1'000'000; // bought gems bring the VIP level that a horn needs
    });
    SecondGame bob(game.server, "bob");
    // Only the answer to the horn is cut. The message itself must still reach both, Anna included.
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::horn);
    make<HornHandler>()->sound(bigHorn, "Hear, hear!");
    ASSERT_TRUE(runUntil([] { return hornMsgData.has_value(); }));
    EXPECT_TRUE(bob.waitFor("Hear, hear!"));
}

TEST_F(TwoGamesTest, TimePassesForBoth)
{
    // Being static, it can be used in the lambda without a capture.
    static constexpr int store = 3;
    game.server.edit("bob", [](practice::PlayerState& state) {
        state.buildings[store].seconds = 600;
        state.buildings[store].endsAt = client::currentTimeSeconds() + 600;
    });
    SecondGame bob(game.server, "bob");
    const std::string level = "site " + std::to_string(store) + " level";
    const Belongings before = bob.belongings();
    bob.live(50);
    EXPECT_EQ(bob.belongings().at(level), before.at(level));
    // Bob has lived 50 of the 600 seconds, so the level is still the old one. The leap of 555
    // seconds makes 605, which completes the building.
    client::advanceClock(555'000);
    bob.live(1);
    EXPECT_EQ(bob.belongings().at(level), before.at(level) + 1);
}

TEST_F(TwoDevicesTest, AnAccountPlaysOnOneOfThem)
{
    logIn();
    SecondGame other(game.server, "anna");
    // The later login wins, and the game that was there first has to leave its screen.
    EXPECT_EQ(nextScreen(), "R");
    EXPECT_THAT(texts(), Contains(StartsWith("Someone else has logged in with your account.")));
    EXPECT_TRUE(other.waitFor("Anna"));
}

TEST_F(TwoDevicesTest, AGameThatNobodyTouchesComesBackWithoutThrowingOutTheOther)
{
    logIn();
    game.server.dropConnections();
    SecondGame other(game.server, "anna", SecondGame::Sleeps);
    // The untouched game reconnects by itself, finds the account in use and gives way. The other
    // one must still be playing afterwards.
    EXPECT_EQ(nextScreen(), "R(login_in_use)");
    other.live(1);
    EXPECT_TRUE(other.waitFor("Anna"));
}
