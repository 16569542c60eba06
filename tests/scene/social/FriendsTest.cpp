/*
 * Follows friendships between players through invitations, greetings, help, gifts, blocking and
 * reports. Each test drives the client by taps or by SocialHandler calls, and changes the other
 * player's side directly with game.server.edit. Such an edit reaches the client through hearNews
 * or a new login, so one of these stands between an edit and the checks that depend on it. Where
 * both sides matter, the test logs in as the other player or looks into his state on the server.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "engine/touch/TextInput.h"
#include "game/chat/MessageHandler.h"
#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"
#include "scene/chat/BlackListPane.h"
#include "scene/main/FriendEventNode.h"
#include "scene/social/InformScene.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/friends/FriendCommands.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

class FriendsTest : public PlayerStage {
protected:
    FriendsTest() { game.server.addAccount("bob", "bob", { "Bob" }); }

    void openNews() { open("FriendEventScene"); }
};

} // namespace

TEST_F(FriendsTest, TwoMeetGreetHelpGiveAndPart)
{
    PlayerMessageInfoScene::ask("Bob");
    settle();
    choose("Add friend");
    choose("Confirm");
    EXPECT_TRUE(player().getFriendList().empty()); // Bob hasn't accepted the invitation yet

    logIn("bob");
    openNews();
    EXPECT_THAT(texts(), Contains("Anna"));
    choose("Gladly");
    hearNews();
    ASSERT_TRUE(player().checkFriendList("Anna"));
    EXPECT_EQ(player().getUntreatedFriendEventNum(), 0);
    // Bob's greeting is what Anna collects further down with getAllIntimacy, so it has to be sent
    // while he is logged in and already her friend.
    make<SocialHandler>()->sendAllIntimacy();
    settle();
    EXPECT_EQ(player().getInterActionCount(), 1);
    expectSameAfterNewLogin();

    constexpr int site = 1;
    // The building is finished in an hour. One friend's help takes a minute off, so the server
    // must hold end - 60 after Anna has helped.
    int end = client::currentTimeSeconds() + 3600;
    game.server.edit("bob", [&](practice::PlayerState& bob) {
        bob.buildings[site].endsAt = end;
        bob.askForHelp(site, false);
    });
    logIn("anna");
    ASSERT_TRUE(player().checkFriendList("Bob"));
    make<SocialHandler>()->getAllIntimacy();
    settle();
    // The award uses up the points collected just before, which is why the count is back at 0.
    make<SocialHandler>()->drawAward();
    settle();
    EXPECT_EQ(player().getIntimacy(), 0);
    openNews();
    choose("Help");
    choose("Help all");
    EXPECT_TRUE(player().getFriendEventList(FriendEvent::HelpRequest).empty());
    expectSameAfterNewLogin();
    game.server.edit("bob", [&](practice::PlayerState& bob) { EXPECT_EQ(bob.buildings[site].endsAt, end - 60); });

    constexpr int rum = 5001;
    std::int64_t coins = player().getHonourCoinNum();
    // The price is given as 0 and still one coin is paid, so a client can't choose what a gift
    // costs.
    make<SocialHandler>()->giveGiftToPlayer(rum, 0, "Bob"); // the server takes the price from its data
    settle();
    hearNews(); // the server tells what was paid
    EXPECT_EQ(player().getHonourCoinNum(), coins - 1);
    game.server.edit("bob", [&](practice::PlayerState& bob) { EXPECT_EQ(mailsOf(bob).back().rewards.front().sid, rum); });

    PlayerMessageInfoScene::ask("Bob");
    settle();
    // Blocking also ends the friendship. Anna's lists show it here, and Bob's list shows it after
    // his login below.
    choose("Block");
    choose("Confirm");
    EXPECT_FALSE(player().checkFriendList("Bob"));
    EXPECT_TRUE(player().checkBlackList("Bob"));
    expectSameAfterNewLogin();

    logIn("bob");
    EXPECT_FALSE(player().checkFriendList("Anna"));
    // An invitation and a whisper to someone who has blocked the sender get the same refusal. The
    // first dialog is closed in between, or its text would satisfy the second wait as well.
    make<SocialHandler>()->addToFriendList("Anna");
    EXPECT_TRUE(waitFor(Global::translate("social_not_wanted")));
    choose("Confirm");
    make<MessageHandler>()->sendMessage(MessageKind::Whisper, "Why?", "Anna");
    EXPECT_TRUE(waitFor(Global::translate("social_not_wanted")));
}

TEST_F(FriendsTest, WhoWasAwayFindsWhatFriendsHaveDoneForHim)
{
    constexpr int site = 1;
    const int end = client::currentTimeSeconds() + 3600;
    game.server.addNeighbour("skipper", { "Skipper Wren" }, practice::PlayerState::settled);
    game.server.edit("skipper", [&](practice::PlayerState& skipper) {
        // The edit is given one player's state. The other side of the friendship is fetched
        // through the realm, where changeable turns what find returns into a state that can be
        // altered.
        befriend(skipper, skipper.realm->changeable(*skipper.realm->find("Anna")));
        skipper.buildings[site].endsAt = end;
        skipper.askForHelp(site, false);
    });
    // The friendship and the request for help were made on the server alone. Anna's client has to
    // learn of them before the two calls that serve all friends at once.
    hearNews();
    make<SocialHandler>()->sendAllIntimacy();
    make<SocialHandler>()->replyAllRequest();
    settle();
    game.server.edit("skipper", [&](practice::PlayerState& skipper) {
        // The greeting waits under Anna's id until the skipper collects it, and the help has
        // already moved his building from end to end - 60.
        EXPECT_EQ(skipper.part<practice::FriendsState>().waiting.count(skipper.realm->find("Anna")->id), 1u);
        EXPECT_EQ(skipper.buildings[site].endsAt, end - 60);
    });
}

TEST_F(FriendsTest, TwoWhoAskEachOtherHearThatTheyAreFriends)
{
    // The name is given in lower case, yet the answer must show it as "Bob".
    make<SocialHandler>()->addToFriendList("bob");
    EXPECT_TRUE(waitFor(Global::translate("social_invite_friend_success", "Bob")));

    logIn("bob");
    // Anna's invitation is still open, so Bob's own request completes the friendship at once. He
    // hears of success, not that an invitation was sent, and needs no further consent from her.
    make<SocialHandler>()->addToFriendList("Anna");
    EXPECT_TRUE(waitFor(Global::translate("social_add_friend_success", "Anna")));
    EXPECT_TRUE(runUntil([] { return player().checkFriendList("Anna"); }));
}

TEST_F(FriendsTest, WhatFriendsTellIsNewsUntilThePlayerLooks)
{
    const Ref<FriendEventNode> button = engine::createNode<FriendEventNode>();
    // The login and the settling come before show, so that the button decides by the news of the
    // new session and not by what it knew before.
    auto isShownAfterNewLogin = [&] {
        logInAnew();
        settle();
        button->show();
        return button->isVisible();
    };
    auto look = [this] {
        openNews();
        pressBack();
    };
    look(); // the device may still know which news another test's Anna has seen
    // This puts the event into Anna's state directly. The button is first asked after the login
    // that fetches it.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        addEvent(anna, practice::FriendEventState::Accepted, *anna.realm->find("Bob"), client::currentTimeSeconds());
    });
    // Asked twice, because a new login must not count as having looked. It takes the visit to the
    // news screen below to hide the button.
    EXPECT_TRUE(isShownAfterNewLogin());
    EXPECT_TRUE(isShownAfterNewLogin());
    look();
    EXPECT_FALSE(isShownAfterNewLogin());
}

TEST_F(FriendsTest, ACardOffersWhatFitsThePlayerAndWhereHeWasTapped)
{
    // Opens a card and returns the labels found on it, in the order of the array here and not of
    // the screen, each followed by a blank. The card is then removed as the scene's last child, so
    // that its buttons don't count for the next call.
    auto buttonsOf = [this](const std::string& name, int without, const std::string& line) {
        PlayerMessageInfoScene::ask(name, without, line);
        settle();
        std::vector<std::string> shown = texts();
        std::string found;
        for (const char* button : { "Write", "Whisper", "Add friend", "Block", "Complain", "Invite", "Mute" })
            if (std::ranges::count(shown, button))
                found += std::string(button) + " ";
        director.getRunningScene()->getChildren().back()->removeFromParent();
        return found;
    };
    // A line of chat brings "Complain". Without one, in the next case, it is absent, and the
    // Whisper flag takes away its button too. The player's own card offers nothing.
    EXPECT_EQ(buttonsOf("Bob", 0, "Ahoy"), "Write Whisper Add friend Block Complain ");
    EXPECT_EQ(buttonsOf("Bob", PlayerMessageInfoScene::Whisper, {}), "Write Add friend Block ");
    EXPECT_EQ(buttonsOf("Bob", PlayerMessageInfoScene::everything, "Ahoy"), "");
    EXPECT_EQ(buttonsOf("Anna", 0, "Ahoy"), "");
    logIn("admiral", practice::PlayerState::veteran); // the admiral leads an alliance
    // Even with everything left out, the leader of an alliance can still invite. HasSubstr leaves
    // open which other buttons he sees.
    EXPECT_THAT(buttonsOf("Bob", PlayerMessageInfoScene::everything, {}), HasSubstr("Invite"));
}

TEST_F(FriendsTest, AnOpenCardFollowsWhatBecomesOfAFriendship)
{
    game.server.edit("bob", [](practice::PlayerState& bob) { bob.formerNames.push_back("Little Bob"); });
    PlayerMessageInfoScene::ask("Little Bob"); // Bob's former name, as an old report still has it
    settle();
    EXPECT_THAT(texts(), Contains("Bob"));
    // Friendship and request come into being while the card is open, so it has to exchange "Add
    // friend" for "Unfriend" without being opened anew.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        practice::PlayerState& bob = anna.realm->changeable(*anna.realm->find("Bob"));
        befriend(anna, bob);
        bob.buildings[1].endsAt = client::currentTimeSeconds() + 3600;
        bob.askForHelp(1, false);
    });
    hearNews();
    settle();
    EXPECT_THAT(texts(), Contains("Unfriend"));
    EXPECT_EQ(player().getFriendEventList(FriendEvent::HelpRequest).size(), 1u);
    // Blocking must also take Bob's request for help out of the news, though he has not withdrawn
    // it.
    make<SocialHandler>()->addToBlackList("bob");
    hearNews();
    settle();
    EXPECT_TRUE(player().getFriendEventList(FriendEvent::HelpRequest).empty());
    // Unblocking doesn't bring the friendship back: the card offers "Add friend" again.
    choose("Unblock");
    choose("Confirm");
    EXPECT_THAT(texts(), Contains("Block"));
    EXPECT_THAT(texts(), Contains("Add friend"));
}

TEST_F(FriendsTest, WhoeverIsUnblockedLeavesTheOpenListAlsoIfTheAnswerIsLost)
{
    make<SocialHandler>()->addToBlackList("Bob");
    settle();
    BlackListPane::create()->show();
    settle();
    choose("Unblock");
    // The server carries out the unblocking but its answer is lost. Bob was the only one blocked,
    // so the pane has to arrive at the text for an empty list all the same.
    loseTheAnswer([this] { tapOn("Confirm"); }, ServerPort::player);
    EXPECT_TRUE(waitFor(Global::translate("social_black_list_null")));
}

TEST_F(FriendsTest, TheNextReportHasToWait)
{
    // The order matters: the first report is accepted, and the second, sent right after it, meets
    // the limit.
    for (const char* outcome : { "inform_success", "inform_limit" }) {
        InformScene::create("Bob", "Your admiral is a herring!")->show();
        settle();
        tapOn("Send");
        pass(0.5f);
        // A question may come before the sending. The tap depends on it, since tapOn needs a
        // button that is there.
        if (std::ranges::count(texts(), "Confirm"))
            tapOn("Confirm");
        std::string words = Global::translate(outcome);
        EXPECT_TRUE(runUntil([&] {
            std::vector<std::string> shown = texts();
            // The shown text has its placeholders filled in, so the comparison ends before the
            // first '%'. Without a '%', find gives npos and substr takes the whole text.
            return std::ranges::any_of(shown, [&](const std::string& text) { return text.starts_with(words.substr(0, words.find('%'))); });
        })) << outcome;
        settle();
    }
}

TEST_F(FriendsTest, ANameCanBeTypedWhileFriendsSendNews)
{
    auto page = make<engine::Integer>(PlayerInfoScene::Social);
    // The scene gets a plain pointer. The local reference keeps the number alive while it is used.
    open("PlayerInfoScene", page.get());
    tap({ 260, 45 });
    settle();
    engine::TextInput::instance().type("Bo");
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::FriendsState>().hasNewFriends = true; });
    // Counted before the request goes out, so that the wait below ends with a new event and not
    // with an earlier one.
    int heard = countEvents(SocialHandler::eventFriends);
    make<SocialHandler>()->getFriendCommend();
    ASSERT_TRUE(runUntil([&] { return countEvents(SocialHandler::eventFriends) > heard; }));
    const std::string typed = "Bo\u00ADb"; // a name that was copied from a page can have a soft hyphen
    // The word is typed in two parts around the arrival of news. If the news rebuilt the box, "Bo"
    // would be gone. Of "Bo", the soft hyphen and "b " the box must keep everything but the last
    // blank.
    engine::TextInput::instance().type("\u00ADb "); // many keyboards add a blank behind a word
    engine::TextInput::instance().enter();
    settle();
    ASSERT_TRUE(isShown(typed));
    tap({ 581, 46 });
    settle();
    EXPECT_FALSE(isShown(typed)) << "the box is for the next name";
    // One event on Bob's side proves that the server found him although the name was sent with a
    // soft hyphen in it.
    game.server.edit("bob", [](practice::PlayerState& bob) { EXPECT_EQ(bob.part<practice::FriendsState>().events.size(), 1u); });
}

TEST_F(FriendsTest, NewFacesStayThroughACut)
{
    auto page = make<engine::Integer>(PlayerInfoScene::Commended);
    open("PlayerInfoScene", page.get());
    ASSERT_THAT(texts(), Contains("Bob"));
    // The page stays open during the login and must show its faces afterwards without another tap.
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("Bob"));
}

TEST_F(FriendsTest, TwoTapsOnOtherFacesAskForThemOnce)
{
    auto page = make<engine::Integer>(PlayerInfoScene::Commended);
    open("PlayerInfoScene", page.get());
    // The second tap comes 0.2 seconds after the first. If it sent a request of its own, the count
    // would rise by 2.
    const int heard = countEvents(SocialHandler::eventCommended);
    for (int taps = 0; taps < 2; ++taps) {
        tapOn("Show others");
        pass(0.2f);
    }
    settle();
    EXPECT_EQ(countEvents(SocialHandler::eventCommended), heard + 1);
}

TEST_F(FriendsTest, AnOpenCardFollowsANewLogin)
{
    PlayerMessageInfoScene::ask("Bob");
    settle();
    // No news flag is set here, so it is the new login that has to bring the block to the open
    // card.
    game.server.edit(
        "anna", [](practice::PlayerState& anna) { anna.part<practice::FriendsState>().blocked.insert(anna.realm->find("Bob")->id); });
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("Unblock"));
}
