/*
 * Checks that a chat message whose answer is lost on a dead connection is not sent a second time
 * by the login that follows. Anna logs in through a line that stands before the practice server
 * and can go deaf. Her messages are counted in the server's own state, which a dead line cannot
 * hide.
 */
#include "client/TcpConnectProducer.h"
#include "game/chat/MessageHandler.h"
#include "game/core/Global.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/chat/ChatState.h"
#include "stage/DeafLine.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using engine::make;

namespace {

// Anna's connection has just gone dead, and nothing tells her game so.
class DeadLineTest : public PlayerStage {
protected:
    DeadLineTest()
    {
        LoginTarget target;
        target.server.address = line.address();
        target.account = target.password = "anna";
        LoginRoad::logIn(target);
        nextScreen();
        hearNews();
        line.goDeaf();
    }
    // The connection is given up before `line` is destroyed, since a destructor's body runs ahead
    // of the destructors of its members.
    ~DeadLineTest() override { Global::connect = nullptr; }
    int countSaid(const std::string& text)
    {
        int count = 0;
        game.server.edit("anna", [&](practice::PlayerState& anna) {
            count = static_cast<int>(std::ranges::count(anna.realm->part<practice::ChatState>().lines, text, &practice::LineState::text));
        });
        return count;
    }

    DeafLine line { game.server.gameAddress() };
};

} // namespace

TEST_F(DeadLineTest, AnOrderThatMayHaveArrivedIsNeverRepeated)
{
    logInAnew([this] {
        make<MessageHandler>()->sendMessage(MessageKind::World, "Ahoy!");
        // The server has the message before the time passes, so a repetition would bring the count
        // to 2.
        ASSERT_TRUE(runUntil([this] { return countSaid("Ahoy!") == 1; }));
        pass(11);
    });
    hearNews();
    EXPECT_EQ(countSaid("Ahoy!"), 1);
    EXPECT_EQ(countEvents(MessageHandler::eventSaid), 0);
}
