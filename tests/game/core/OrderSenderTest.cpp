#include "game/core/OrderSender.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"

#include <gtest/gtest.h>

using engine::make;

namespace {

constexpr int echoPort = 9;

struct SignalHandler : engine::Object, OrderSender {
    bool hoist(std::string_view flag)
    {
        client::IoBuffer payload;
        payload.writeUtf(flag);
        return order(echoPort, payload, 0);
    }
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            return;
        flags.push_back(event.reply()->readUtf());
        if (flags.size() == 2)
            hoistedAgain = hoist("red");
    }
    static inline std::vector<std::string> flags;
    static inline bool hoistedAgain = false;
};

class OrderSenderTest : public testing::Test {
protected:
    OrderSenderTest()
    {
        OrderSender::forgetUnderWay(); // orders of the last test get no answer any more, since each test has its own server
        SignalHandler::flags.clear();
        SignalHandler::hoistedAgain = false;
    }

    OnlineGame game;
};

} // namespace

TEST_F(OrderSenderTest, OneOrderAtATimeReachesThePlayerWhateverCloses)
{
    auto handler = make<SignalHandler>();
    EXPECT_TRUE(handler->hoist("green"));
    ASSERT_TRUE(pumpUntil([] { return !SignalHandler::flags.empty(); })); // waits until the game is connected
    EXPECT_TRUE(handler->hoist("red"));
    EXPECT_TRUE(handler->hoist("blue"));
    EXPECT_FALSE(make<SignalHandler>()->hoist("red")); // a second tap makes a new handler, but the same order is still on its way
    handler->clear();
    handler = nullptr;
    EXPECT_TRUE(pumpUntil([] { return SignalHandler::flags.size() == 4; }));
    EXPECT_EQ(SignalHandler::flags, (std::vector<std::string> { "green", "red", "blue", "red" }));
    EXPECT_TRUE(SignalHandler::hoistedAgain);
}

// The first order gets no answer. When it times out, the second one must still count as on its way.
TEST_F(OrderSenderTest, ANewLoginFreesWhatWasOnItsWay)
{
    constexpr int longerThanAnyRequest = 11'000;
    auto handler = make<SignalHandler>();
    EXPECT_TRUE(handler->hoist("green"));
    ASSERT_TRUE(pumpUntil([] { return !SignalHandler::flags.empty(); })); // waits until the game is connected
    game.server.misbehave(practice::Fault::LoseReply, 2);
    EXPECT_TRUE(handler->hoist("red"));
    client::advanceClock(longerThanAnyRequest - 2000);
    OrderSender::forgetUnderWay();
    EXPECT_TRUE(handler->hoist("red"));
    client::advanceClock(2000);
    client::run(client::currentTimeMillis());
    EXPECT_FALSE(handler->hoist("red"));
    client::advanceClock(longerThanAnyRequest);
    client::run(client::currentTimeMillis());
    EXPECT_TRUE(handler->hoist("red"));
    // the second answer sends an order, whose answer can come at once
    EXPECT_TRUE(pumpUntil([] { return SignalHandler::flags.size() >= 2; }));
}
