/*
 * Passes chat records to the MessagePort, partly made up by the test and partly from a practice
 * server, and checks the lists of lines, the counts of unread ones and the events. The lists
 * belong to the class and not to one port object, so the tests start with clear. The player is
 * called Anna: a line from her is her own, one from Bob is news. Much of this is about lines that
 * arrive twice, since a new login brings the latest ones again.
 */
#include "game/chat/MessagePort.h"

#include "common/ServerPort.h"
#include "game/chat/HornData.h"
#include "game/chat/HornHandler.h"
#include "game/chat/MessageHandler.h"
#include "sample/role/FriendInfo.h"
#include "server/PlayerState.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"
#include "stage/ScriptedServer.h"

using engine::make;
using engine::Ref;
using testing::ElementsAre;

namespace {

enum Type { World = 1, Alliance = 2, Whisper = 4, WhisperedReport = 5, SystemParts = 17, BigHorn = 27, WorldReport = 64 };

// The record of a chat line. Some types have more values at their end, which the test adds.
Block line(int type, int time, const std::string& text, const std::string& source)
{
    Block block;
    block.b(type).i(time).t(text).s(0, 0, 0).t(source);
    return block;
}

std::vector<std::string> contents(const MessagePort::Messages& list)
{
    std::vector<std::string> texts;
    for (const Ref<Message>& message : list)
        texts.push_back(message->content);
    return texts;
}

class MessagePortTest : public PlayerStage {
protected:
    void receive(Block block) { port->transmit(*connection, block.buffer); }
    // A world line has one more value at its end than line writes.
    void hear(int time, const std::string& text, const std::string& source = "Bob") { receive(line(World, time, text, source).b(1)); }
    bool waitForLine(const MessagePort::Messages& list, const std::string& text)
    {
        return runUntil([&] { return !list.empty() && list.back()->content == text; });
    }

    Ref<MessagePort> port = make<MessagePort>();
    Ref<ScriptedServer> connection = make<ScriptedServer>();
};

} // namespace

// Lines are sorted by time, whatever order they arrive in, and the second "at 10" is neither
// listed nor counted.
TEST_F(MessagePortTest, LinesStandInOrderAndOnce)
{
    MessagePort::clear();
    for (int time : { 30, 10, 20, 10 })
        hear(time, "at " + std::to_string(time));
    EXPECT_THAT(contents(MessagePort::getWorldMessageArray()), ElementsAre("at 10", "at 20", "at 30"));
    EXPECT_EQ(player().getWorldChatNum(), 3);
    // These lines differ only in time, so none is taken for a repetition. With the 3 from before
    // there are 63, of which the newest 50 stay: the times 110 to 159.
    for (int time = 100; time < 160; ++time)
        hear(time, "again");
    EXPECT_EQ(MessagePort::getWorldMessageArray().size(), 50u);
    EXPECT_EQ(MessagePort::getWorldMessageArray().front()->time, 110);
}

// Two speakers send three kinds of line each. All 6 lines raise the general event, but the counts
// and the special events come from Bob's alone.
TEST_F(MessagePortTest, MarksAreForWhatOthersSay)
{
    MessagePort::clear();
    for (const char* source : { "Anna", "Bob" }) {
        hear(10, "Hello", source);
        receive(line(Alliance, 10, "Hello", source));
        receive(line(Whisper, 10, "Hello", source).t("Somebody"));
    }
    EXPECT_EQ(player().getWorldChatNum(), 1);
    EXPECT_EQ(player().getAllianceChatNum(), 1);
    EXPECT_EQ(player().getChatSelfNum(), 1);
    EXPECT_EQ(countEvents(MessagePort::eventAlliance), 1);
    EXPECT_EQ(countEvents(MessagePort::eventWhisper), 1);
    EXPECT_EQ(countEvents(MessagePort::eventMessage), 6);
}

TEST_F(MessagePortTest, WhoeverIsBlockedCanOnlyWhisper)
{
    MessagePort::clear();
    hear(9, "Ahoy");
    // A copy, taken while Bob's line is the only one, to play the part of the lines that the
    // server sends again.
    const MessagePort::Messages said = MessagePort::getWorldMessageArray();
    hear(10, "Ahoy", "Cecil");
    player().getBlackList().push_back(make<FriendInfo>(0, "Bob", 0, 0, false, false));
    // Takes away Bob's line together with its unread mark, so of the two counted lines only
    // Cecil's is left.
    MessagePort::dropBlocked();
    EXPECT_EQ(player().getWorldChatNum(), 1);
    MessagePort::addLatest(said); // the same lines come again, as after each cut connection
    hear(10, "Hello");
    EXPECT_EQ(player().getWorldChatNum(), 1);
    // Blocking keeps Bob out of the world's list, but his whisper still gets through.
    receive(line(Whisper, 10, "Psst", "Bob").t("Anna"));
    EXPECT_EQ(MessagePort::getWorldMessageArray().size(), 1u);
    EXPECT_THAT(contents(MessagePort::getWhisperMessageArray()), ElementsAre("Psst"));
}

TEST_F(MessagePortTest, AReportsTitleTellsWhomItIsAbout)
{
    MessagePort::clear();
    // A number at the end of the title picks the wording: 12 makes a challenge and 3 another kind
    // of fight. What stands before it is the name, which may contain a space. Titles that do not
    // have this form get the plain heading.
    for (const char* title : { "Commodore Reed 12", "Reed 3", "alliance fight report", "Reed" })
        receive(line(WorldReport, 10, title, "Bob").i(7).b(1));
    receive(line(WhisperedReport, 10, "Reed 11", "Bob").i(8).t("Anna"));
    auto title = [](const char* prefix, const char* text) { return Global::translate(prefix) + Global::translate(text, "Commodore Reed"); };
    std::string plain = Global::translate("fight_content_fight_title");
    EXPECT_THAT(contents(MessagePort::getWorldMessageArray()),
        ElementsAre(title("fight_content_challenge_title", "fight_content_challenged_by_player"),
            plain + Global::translate("email_figth_title2", "Reed"), plain));
    EXPECT_EQ(MessagePort::getWhisperMessageArray().back()->emailId, 8);
    EXPECT_EQ(MessagePort::getWhisperMessageArray().back()->target, "Anna");
}

// Whose line it is must not be worked out from the player's present name, or old whispers would
// change sides with the new one.
TEST_F(MessagePortTest, WhatThePlayerHasWhisperedStaysHisUnderANewName)
{
    MessagePort::clear();
    receive(line(Whisper, 10, "Psst", "Anna").t("Bob"));
    player().setName("Annabel");
    EXPECT_TRUE(MessagePort::getWhisperMessageArray().back()->isOwn());
}

// Whispers that come again carry the other player's present name. They have to be recognised
// although the name differs, and then take the new one over.
TEST_F(MessagePortTest, ANewNameIsLearntFromWhispersThatComeAgain)
{
    MessagePort::clear();
    receive(line(Whisper, 10, "Psst", "Bob").t("Anna"));
    receive(line(Whisper, 12, "Aye", "Anna").t("Bob"));
    // Has the time and the text of Anna's own whisper but another sender. It must stay a line of
    // its own when the three are matched.
    receive(line(Whisper, 12, "Aye", "Carla").t("Anna"));
    MessagePort::Messages again;
    for (Block block : { line(Whisper, 10, "Psst", "Bert").t("Anna"), line(Whisper, 12, "Aye", "Anna").t("Bert"),
             line(Whisper, 12, "Aye", "Carla").t("Anna") })
        again.push_back(Message::bytesReadMessage(block.buffer));
    MessagePort::addLatest(again);
    // Three lines and not six: the repeated ones have been merged. A failure has to end the test
    // here, because the next lines use indices.
    ASSERT_EQ(contents(MessagePort::getWhisperMessageArray()), contents(again));
    EXPECT_EQ(MessagePort::getWhisperMessageArray()[0]->source, "Bert");
    EXPECT_EQ(MessagePort::getWhisperMessageArray()[1]->target, "Bert");
}

TEST_F(MessagePortTest, WhispersThatTheListHasNoRoomForAreNewOnce)
{
    MessagePort::clear();
    // Marks what has come so far as read, so that the count below starts from here.
    MessagePort::noteRead(MessageKind::Whisper);
    MessagePort::Messages latest;
    for (int time = 10; time < 50; ++time) {
        Block whisper = line(Whisper, time, "Psst", "Bob").t("Anna");
        latest.push_back(Message::bytesReadMessage(whisper.buffer));
    }
    // The second round is a later login that brings the same 40 whispers. Those that did not fit
    // into the list cannot be found there, and yet they must not count as new again: the number
    // stays 40.
    for (int login = 0; login < 2; ++login) {
        MessagePort::addLatest(latest);
        EXPECT_EQ(player().getChatSelfNum(), 40);
    }
}

TEST_F(MessagePortTest, WhatAPlayerSaysHasNoLineBreaks)
{
    MessagePort::clear();
    // Contains a real line break and then a backslash with an n. Each of the two becomes one
    // space.
    hear(10, "Ahoy\n\\nthere");
    EXPECT_THAT(contents(MessagePort::getWorldMessageArray()), ElementsAre("Ahoy  there"));
}

TEST_F(MessagePortTest, ASystemLineIsPutTogether)
{
    MessagePort::clear();
    // The line has two parts, each followed by a mark: 1 after "First" puts a line break behind
    // it, 0 after "Second" does not. Nobody has said it, so it does not count as unread.
    receive(Block().b(SystemParts).i(10).t("").b(2).t("First").b(1).t("Second").b(0));
    EXPECT_THAT(contents(MessagePort::getWorldMessageArray()), ElementsAre("First\nSecond"));
    EXPECT_EQ(player().getWorldChatNum(), 0);
}

// After a new login, the server's lines replace what the game had, and no line counts as unread a
// second time.
TEST_F(MessagePortTest, ACutLosesAndRepeatsNothing)
{
    MessagePort::clear();
    make<MessageHandler>()->sendMessage(MessageKind::World, "Before");
    ASSERT_TRUE(waitForLine(MessagePort::getWorldMessageArray(), "Before"));
    // It is one second older than the server's line and known to the game alone, so it must be
    // gone after the login.
    hear(MessagePort::getWorldMessageArray().back()->time - 1, "Earlier"); // a line that the server has forgotten
    int unread = player().getWorldChatNum();
    // Noted before the login, so that the wait ends with the new event and not with an earlier
    // one.
    int heard = countEvents(MessagePort::eventLatest);
    logInAnew();
    ASSERT_TRUE(runUntil([&] { return countEvents(MessagePort::eventLatest) > heard; }));
    EXPECT_THAT(contents(MessagePort::getWorldMessageArray()), ElementsAre("Before"));
    EXPECT_EQ(player().getWorldChatNum(), unread);
}

// The server carries the order out, but its reply is lost. The horn must still be heard, and the
// player must not pay twice.
TEST_F(MessagePortTest, AHornIsPaidAndHeardOnceThoughTheLineIsCut)
{
    // Static, so that the lambdas below can use it without capturing it.
    static constexpr int horn = 999;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.props[horn] = 2;
        anna.resources[practice::PlayerState::GemsBought] = 1'000'000;
    });
    // A horn left over from before would end the wait too early.
    hornMsgData.reset();
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::horn);
    make<HornHandler>()->sound(1, "Hear, hear!");
    ASSERT_TRUE(runUntil([] { return hornMsgData.has_value(); }));
    EXPECT_EQ(hornMsgData->msg, "Hear, hear!");
    // The edit changes nothing and serves to look at the server's state. Of 2 horns, 1 must be
    // left, which would be 0 if a repeated order were carried out again.
    game.server.edit("anna", [](practice::PlayerState& anna) { EXPECT_EQ(anna.props[horn], 1); });
    EXPECT_EQ(contents(MessagePort::getWorldMessageArray()).back(), "Hear, hear!");
}
