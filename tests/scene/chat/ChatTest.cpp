/*
 * Tests the chat scene and the message store behind it against a practice server. The game under
 * test is logged in as the admiral, and the captain mostly speaks through edits of the server's
 * state. A test acts by touches or handlers, lets the server's news arrive with hearNews(), and
 * then reads the outcome from the MessagePort lists, the player's unread counters or the texts on
 * screen. MessagePort and RoleStore are reached without the scene, so lines and read marks can be
 * checked while no chat is open.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/ItemSid.h"
#include "common/Pushes.h"
#include "engine/touch/TextInput.h"
#include "game/alliance/Alliance.h"
#include "game/chat/HornData.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Openable.h"
#include "game/core/RoleStore.h"
#include "game/mail/EmailHandler.h"
#include "game/officer/OfficerSystem.h"
#include "game/shop/ChangeNameHandle.h"
#include "game/social/ShareHandler.h"
#include "game/social/SocialHandler.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/task/Achievement.h"
#include "scene/chat/MessageLinks.h"
#include "scene/chat/MessageNodeCreater.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"
#include "server/sea/BattleReport.h"
#include "server/tasks/TasksState.h"
#include "stage/AskAndLeave.h"
#include "stage/Block.h"
#include "stage/Buttons.h"
#include "stage/LeaveAlliance.h"
#include "stage/PlayerStage.h"
#include "stage/SecondGame.h"

#include <functional>
#include <sstream>

using namespace engine;
using testing::Contains;

namespace {

// write() touches the box and the button by position, so a change of the scene's layout has to be
// followed here.
constexpr Point textBox { 330, 42 }, sendButton { 598, 42 }, targetBox { 330, 113 };

// The player and the captain are in one alliance.
class ChatTest : public PlayerStage {
protected:
    // Both accounts must exist before the login, since the tests edit the captain's state and look
    // up his alliance without adding him. The last call takes in what the server sends after the
    // login, so that it isn't mistaken for news of the test itself.
    ChatTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        game.server.addAccount("captain", "captain", { "Captain Young" }, practice::PlayerState::captain);
        logIn("admiral");
        hearNews();
    }
    // The name goes to the scene as its argument: a commander's name opens the chat for whispering
    // to him, and the empty default opens it without a partner.
    void open(const char* name = "")
    {
        auto target = make<String>(name);
        openScreen("MessageScene", target.get());
        settle();
    }
    // Sends a line the way a player does. Typing comes after the tap has settled because the text
    // goes to whatever input has the focus by then. The line is in the lists when this returns, as
    // hearNews() has fetched the server's answer.
    void write(const std::string& text)
    {
        tap(textBox);
        settle();
        TextInput::instance().type(text);
        tap(sendButton);
        hearNews();
        settle();
        pass(5);
    }
    // Speaks from within the server, so the captain needs no game of his own. The line's type
    // picks the list in which it arrives: 1 for the world, 2 for an alliance, which must be given,
    // and 4 for a whisper, which needs a target. The game knows of it only after the next
    // hearNews().
    void othersSay(const practice::LineState& line)
    {
        game.server.edit("captain", [&](practice::PlayerState& captain) { practice::say(*captain.realm, captain, line); });
    }
    // Forgets all lines and asks for the latest ones, as the game does when it begins.
    void startAgain()
    {
        // The lists and both counters are emptied together, so whatever is counted afterwards
        // comes from the server's answer and the read marks. Those marks lie in RoleStore and are
        // left alone on purpose: they are what outlasts a start.
        MessagePort::clear();
        player().setChatSelfNum(0);
        player().setAllianceChatNum(0);
        make<MessageHandler>()->getLatestMessages();
        hearNews();
    }
    // The id is copied out of the edit because the server's state is only at hand inside it. The
    // captain has to be in an alliance, as the result of the lookup is dereferenced unchecked.
    int ownAlliance()
    {
        int id = 0;
        game.server.edit(
            "captain", [&](practice::PlayerState& captain) { id = captain.realm->part<practice::AlliancesState>().of(captain.id)->id; });
        return id;
    }
    // The chat lines of players, without the system's, as one text
    static std::string said()
    {
        // The order is by channel first and by arrival second. A world line "Ahoy" of Admiral
        // Practice and a later whisper "Psst" of Captain Young give "A: Ahoy; C: Psst; ", and a
        // whisper older than the world line would still stand last.
        std::ostringstream text;
        for (const auto& list :
            { MessagePort::getWorldMessageArray(), MessagePort::getAllianceMessageArray(), MessagePort::getWhisperMessageArray() })
            for (const auto& line : list)
                if (!line->source.empty())
                    text << line->source.substr(0, 1) << ": " << line->content << "; ";
        return text.str();
    }
};

} // namespace

TEST_F(ChatTest, EachGreetingFitsTheLineOfTheMainScreen)
{
    constexpr int width = 500, fontSize = 22;
    // The suffixes make the keys "welcome_to_norvanta", "welcome_to_norvanta_0" and so on up to
    // "_3".
    for (const char* key : { "", "_0", "_1", "_2", "_3" }) {
        std::string text = Global::translate("welcome_to_norvanta" + std::string(key));
        auto line = MessageNodeCreater::createSingleMessageNode(*Message::createSystemLine(text), width, fontSize);
        scene->addChild(line);
        EXPECT_TRUE(isShown(text)) << text;
        // Each greeting is taken away again so that the next check can't find a text left by the
        // one before.
        line->removeFromParent();
    }
}

TEST_F(ChatTest, ReturnSendsNoLineWhoseEndIsMissing)
{
    // Fifty letters fill the box, so the "!" typed next has no room. Return must then send
    // nothing, as the player may not have noticed the missing end, whereas the button sends the
    // fifty letters as they stand.
    const std::string line(50, 'a');
    open();
    tap(textBox);
    settle();
    TextInput::instance().type(line);
    TextInput::instance().type("!");
    TextInput::instance().enter();
    hearNews();
    EXPECT_EQ(said(), "");
    tap(sendButton);
    hearNews();
    EXPECT_EQ(said(), "A: " + line + "; ");
}

TEST_F(ChatTest, AllChannelsGoOnAfterACut)
{
    open();
    write("Ahoy");
    choose("Alliance");
    write("All well?");
    EXPECT_EQ(said(), "A: Ahoy; A: All well?; ");
    // Counted before the cut, so that the wait below ends with the answer to the new login and not
    // with an event of the first one.
    int heard = countEvents(MessagePort::eventLatest);
    // These lines are spoken while the game has no connection. It can't get them as news and has
    // to ask for them after the login.
    logInAnew([this] {
        game.server.dropConnections();
        othersSay({ .type = 1, .text = "Fog!" });
        othersSay({ .type = 2, .text = "Aye", .alliance = ownAlliance() });
    });
    ASSERT_TRUE(runUntil([&] { return countEvents(MessagePort::eventLatest) > heard; }));
    othersSay({ .type = 4, .text = "Psst", .target = player().getName() });
    hearNews();
    // The lines from before the cut appear once each, although the latest lines were fetched
    // again, and they keep their place before the captain's.
    EXPECT_EQ(said(), "A: Ahoy; C: Fog!; A: All well?; C: Aye; C: Psst; ");
    EXPECT_EQ(player().getAllianceChatNum(), 0); // nothing stays unread while the alliance's page is open
    // The whisper counts as unread because the page that is open is the alliance's.
    EXPECT_EQ(player().getChatSelfNum(), 1);
    EXPECT_THAT(texts(), Contains("1"));
}

TEST_F(ChatTest, LinesStayWhileTheyComeAgainButNoneOfAFormerAlliance)
{
    open();
    choose("Alliance");
    write("All well?");
    const std::string emptyText = Global::translate("chat_no_alliance");
    logInAnew();
    // Checked before hearNews(), when the lines may not have come again yet: the page must not
    // look empty in the meantime.
    EXPECT_FALSE(isShown(emptyText));
    hearNews();
    tap(textBox);
    settle();
    TextInput::instance().type("We strike at nine");
    // The change of alliance happens while the connection is down, so the game learns of it from
    // the login and not from a push.
    logInAnew([this] {
        game.server.dropConnections();
        game.server.edit("admiral", [](practice::PlayerState& state) { leaveForOwnAlliance(state, "Terns"); });
    });
    tap(sendButton); // what was written for the former alliance is gone
    hearNews();
    EXPECT_TRUE(isShown(emptyText));
}

TEST_F(ChatTest, WhatIsWrittenForTheAllianceGoesToNobodyElseOnceThePlayerIsRemoved)
{
    // The two ways to lose an alliance: a push that arrives while the player is online, and a
    // removal that he finds out about when he logs in again.
    const std::function<void()> removals[] {
        [this] { game.server.push("admiral", ClientPort::alliance, Block().b(AlliancePush::Expelled).t(player().getName()).buffer); },
        [this] {
            logInAnew([this] {
                game.server.dropConnections();
                game.server.edit("admiral", leaveAlliance);
            });
        },
    };
    open();
    for (const auto& remove : removals) {
        choose("Alliance");
        tap(textBox);
        settle();
        TextInput::instance().type("We strike at nine");
        remove();
        hearNews();
        settle();
        // Without this the rest would prove nothing, because a player who still had his alliance
        // could rightly send the line.
        ASSERT_EQ(Alliance::own(), nullptr);
        // Types on and sends at once. Had the old text survived, "We strike at nine!" would now go
        // out on another channel and show up in said().
        TextInput::instance().type("!");
        tap(sendButton);
        hearNews();
        settle(6);
        EXPECT_EQ(said(), "");
        logInAnew(); // after the first removal, of which only the game was told, the player is in his alliance again
    }
}

TEST_F(ChatTest, WhoReadsBackKeepsHisPlaceWhereOthersTalk)
{
    // The counter belongs to the lambda and goes on from call to call: the first call speaks of
    // days 1 to 60, the second of days 61 to 63. No two lines are alike.
    auto talk = [this, said = 0](int lines) mutable {
        for (int line = 0; line < lines; ++line)
            othersSay({ .type = 1, .text = "Fog, day " + std::to_string(++said) });
        hearNews();
        settle();
    };
    open();
    talk(60); // more lines than the game keeps
    // Moves the list away from its newest lines, since a reader at the end would be expected to
    // follow the talk.
    drag({ 320, 700 }, { 320, 300 });
    settle();
    const auto buttons = buttonsOnScreen();
    // Picks the name button whose centre lies between 450 and 550, near the middle of the list, so
    // that it stays visible if the list shifts a little.
    const auto name = std::ranges::find_if(buttons, [](const Weak<MenuItem>& item) {
        return textOf(item->getUserObject()) == "getPlayerInfo" && std::abs(centreOf(*item.get()).y - 500) < 50;
    });
    ASSERT_NE(name, buttons.end());
    const Point place = centreOf(*name->get());
    talk(3);
    for (Point tab : { Point { 530, 865 }, { 110, 865 } }) { // the whispers, and back to the world
        tap(tab);
        settle();
    }
    // The position is asked of the same button object as before, so the node itself has to outlive
    // both the new lines and the change of pages.
    EXPECT_EQ(centreOf(*name->get()), place);
}

TEST_F(ChatTest, ANameThatIsPressedStaysUnderTheFingerAndTheListFollowsLater)
{
    open();
    // Twenty lines fill the page, so that one more has to push the others up.
    for (int hour = 1; hour <= 20; ++hour)
        othersSay({ .type = 1, .text = "Fog for " + std::to_string(hour) + " hours" });
    hearNews();
    auto isName = [](const Weak<MenuItem>& item) { return textOf(item->getUserObject()) == "getPlayerInfo"; };
    auto buttons = buttonsOnScreen();
    // Searches from the back to get the last name button in the order of buttonsOnScreen().
    auto name = std::find_if(buttons.rbegin(), buttons.rend(), isName);
    ASSERT_NE(name, buttons.rend());
    const Point place = centreOf(*name->get());
    // The touch begins here and ends only after the new line has come, which keeps the finger down
    // while the list would like to move.
    touches.began(0, place);
    othersSay({ .type = 1, .text = "Still fog!" });
    hearNews();
    EXPECT_EQ(centreOf(*name->get()), place);
    // Ends where it began, so it counts as a tap on the name and opens the menu with "Whisper".
    // The list may move from now on, and the name is then found higher up.
    touches.ended(0, place);
    settle();
    EXPECT_THAT(texts(), Contains("Whisper"));
    EXPECT_GT(centreOf(*name->get()).y, place.y);
}

TEST_F(ChatTest, WhatWasSaidComesBackWithWhoeverIsUnblocked)
{
    open();
    othersSay({ .type = 1, .text = "Fog!" });
    hearNews();
    EXPECT_EQ(said(), "C: Fog!; ");
    make<SocialHandler>()->addToBlackList("Captain Young");
    settle();
    EXPECT_EQ(said(), "");
    make<SocialHandler>()->removeFromBlackList("Captain Young");
    settle();
    // Waits instead of checking once, because the lines have to come from the server again after
    // the name has left the black list.
    EXPECT_TRUE(runUntil([this] { return said() == "C: Fog!; "; }));
}

TEST_F(ChatTest, WhispersStayThoughTheServerBeginsAnew)
{
    othersSay({ .type = 4, .text = "Psst", .target = player().getName() });
    hearNews();
    ASSERT_EQ(said(), "C: Psst; ");
    logInAnew([this] {
        game.server.stop(); // the server forgets every login
        game.server.start();
    });
    hearNews();
    EXPECT_EQ(said(), "C: Psst; ");
    // Still 1: the new login neither loses the unread whisper nor counts it a second time.
    EXPECT_EQ(player().getChatSelfNum(), 1);
}

TEST_F(ChatTest, WhispersComeBackWhenTheGameIsStartedAgain)
{
    // Stores one entry with default values, unlike the empty list by which the test of the
    // alliance's lines makes the player new on this device.
    RoleStore("read_whispers").write({ {} });
    othersSay({ .type = 4, .text = "Psst", .target = player().getName() });
    hearNews();
    startAgain();
    EXPECT_EQ(said(), "C: Psst; ");
    EXPECT_EQ(player().getChatSelfNum(), 1);
    open("Captain Young"); // the player reads the whisper
    startAgain();
    EXPECT_EQ(said(), "C: Psst; ");
    EXPECT_EQ(player().getChatSelfNum(), 0);
}

TEST_F(ChatTest, WhispersReachACommanderHoweverHisNameIsWrittenAndFollowHisNewOne)
{
    // The captain is online in a game of his own, so the whisper reaches him and no mail is
    // offered instead.
    SecondGame captain(game.server, "captain");
    make<MessageHandler>()->sendMessage(MessageKind::Whisper, "Psst", "captain young");
    hearNews();
    ASSERT_EQ(said(), "A: Psst; ");
    // The line carries the name as the server spells it, not as it was typed, so both spellings
    // belong to one conversation.
    EXPECT_EQ(MessagePort::getWhisperMessageArray().back()->target, "Captain Young");
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.props[ItemSid::commandersPapers] = 1; });
    // An arbitrary count of 7, easily told from a default value, shows below that the entry was
    // carried over and not made anew.
    RoleStore("read_whispers").write({ { 0, 7 } });
    make<ChangeNameHandle>()->rename("Bella");
    ASSERT_TRUE(runUntil([this] { return player().getName() == "Bella"; }));
    EXPECT_EQ(RoleStore("read_whispers").read().front().count, 7); // what the renamed player has read is kept under his new name
    logInAnew();
    hearNews();
    // The whisper was sent under the old name, but after the login it bears the new one: "B" for
    // Bella instead of "A".
    EXPECT_EQ(said(), "B: Psst; ");
}

TEST_F(ChatTest, UnreadLinesOfTheAllianceKeepTheirMarkWhenTheGameIsStartedAgain)
{
    auto unreadAfterStart = [this] {
        startAgain();
        return player().getAllianceChatNum();
    };
    RoleStore("read_alliance_lines").write({});
    EXPECT_EQ(unreadAfterStart(), 0); // nothing counts as unread for a player who is new on this device
    othersSay({ .type = 2, .text = "All hands!", .alliance = ownAlliance() });
    hearNews();
    EXPECT_EQ(unreadAfterStart(), 1);
    MessagePort::noteRead(MessageKind::Alliance);
    EXPECT_EQ(unreadAfterStart(), 0);
    MessagePort::clearAlliance(); // the player leaves the alliance, and comes back after somebody has spoken
    // The clock moves on so that the next line isn't spoken at the same moment as the one already
    // read.
    client::advanceClock(1000);
    othersSay({ .type = 2, .text = "Is he gone?", .alliance = ownAlliance() });
    hearNews();
    EXPECT_EQ(unreadAfterStart(), 0);
}

TEST_F(ChatTest, WhoeverIsAwayGetsAMail)
{
    open("Captain Young");
    write("Are you there?");
    // The captain has an account but no running game, so the whisper leads to a question. "OK"
    // accepts the offer of a mail, and "Send" sends it with the text already filled in.
    choose("OK");
    choose("Send");
    game.server.edit("captain", [](practice::PlayerState& captain) {
        EXPECT_EQ(mailsOf(captain).back().sender, "Admiral Practice");
        EXPECT_EQ(mailsOf(captain).back().text, "Are you there?");
    });
}

TEST_F(ChatTest, ThereIsOneChat)
{
    open();
    // The count is taken with one chat open. Opening it again for a whisper must turn the existing
    // chat to that page and add no second screen on top.
    auto screens = director.getRunningScene()->getChildrenCount();
    open("Captain Young");
    EXPECT_EQ(director.getRunningScene()->getChildrenCount(), screens);
    EXPECT_THAT(texts(), Contains("Only one will hear it"));
}

TEST_F(ChatTest, ASharedReportOpensWithAllThatItsOwnerSees)
{
    int id = 0;
    // The mail has to be made inside the edit, and its id is carried out because sharing refers to
    // the report by that id.
    game.server.edit("admiral", [&](practice::PlayerState& admiral) {
        practice::BattleReport report {
            .fightType = 2, .isWon = true, .attacker = admiral.name, .defender = "Barnaby", .target = "Barnaby"
        };
        auto ships = practice::BattleSide::ships({ { 10004, 20, 1 } });
        client::IoBuffer details;
        report.write(details, practice::Battle({ admiral.name, 30, { ships } }, { "Barnaby", 30, { ships } }, 3));
        practice::MailState& mail = addMail(admiral, { .type = MailType::Report, .fightType = 2, .target = "Barnaby" });
        mail.setDetails(details);
        id = mail.id;
    });
    make<EmailHandler>()->shareFightReport(id, "Barnaby 2", false);
    hearNews();
    settle();
    // The reader is now somebody other than the attacker, so a report told from the reader's point
    // of view would name the wrong commander.
    logIn("captain");
    ASSERT_TRUE(runUntil([] { return !MessagePort::getWorldMessageArray().empty(); }));
    auto openReport = [] { MessageLinks::open(MessagePort::getWorldMessageArray().back()); };
    open();
    // The answer arrives when the chat is already closed, and it must not open a window over
    // whatever the player does by then.
    askAndLeave(game.server, openReport);
    settle();
    EXPECT_FALSE(isShown("Battle report")) << "he has left the chat";
    openReport();
    EXPECT_TRUE(waitFor("Battle report"));
    settle();
    // The texts are joined because the sentence may be spread over several labels.
    std::string shown;
    for (const std::string& text : texts())
        shown += text;
    EXPECT_THAT(shown, testing::HasSubstr("Admiral Practice attacked Barnaby.")) << "and not whoever reads it";
}

TEST_F(ChatTest, WhatIsSharedOpensWithWhatItsOwnerHas)
{
    SecondGame captain(game.server, "captain");
    constexpr int deed = 7;
    // Only the server is told of the reached stage, so what the shared line opens must come from
    // its owner's data there.
    game.server.edit("admiral", [=](practice::PlayerState& admiral) { admiral.part<practice::TasksState>().achievementStages[deed] = 1; });
    Ref<Equipment> piece = player().getAllEquipArray().front();
    Ref<OfficerInfo> officer = OfficerSystem::instance().getTheOfficersArray().front();
    constexpr int battleship = 10001;
    // Each thing is paired with a text that its window must show. A piece of equipment at level 3
    // of 10, for example, is recognised by "Lv.3/10".
    const struct {
        ShareHandler::Kind kind;
        Ref<Object> thing;
        std::string name;
    } things[] = { { ShareHandler::Achievement, AchievementFactory::instance()->create<Achievement>(deed),
                       Global::translate("chat_reached_by", player().getName()) },
        { ShareHandler::Equipment, piece, formatText("Lv.%d/%d", piece->getLevel(), piece->getMaxLevel()) },
        { ShareHandler::Ship, make<Integer>(battleship),
            Global::translate(PropFactory::instance()->getSample<Ship>(battleship)->getName()) },
        { ShareHandler::Officer, officer, Global::translate(officer->getName()) } };
    for (const auto& [kind, thing, name] : things) {
        make<ShareHandler>()->shareWorld(*thing, kind);
        make<ShareHandler>()->shareAlliance(*thing, kind);
        make<ShareHandler>()->shareFriend(*thing, kind, "Captain Young");
        hearNews();
    }
    for (const auto& lines :
        { MessagePort::getWorldMessageArray(), MessagePort::getAllianceMessageArray(), MessagePort::getWhisperMessageArray() }) {
        ASSERT_GE(lines.size(), std::size(things));
        // Older lines may stand before the shared ones, so the last four are taken. In a list of
        // six, the check starts at index 2 and follows the order of things.
        auto line = lines.end() - std::size(things);
        for (const auto& [kind, thing, name] : things) {
            const Ref<Message>& message = *line++;
            EXPECT_EQ(message->source, player().getName());
            MessageLinks::open(message);
            settle();
            EXPECT_THAT(texts(), Contains(name));
            // Closes the window just opened, which is the topmost child of the scene. Otherwise
            // its texts could satisfy the check for the next thing.
            director.getRunningScene()->getChildren().back()->removeFromParent();
        }
    }
}
