/*
 * Buys gem packs in the device's store and checks that the player gets their gems once, whatever
 * happens to the server, the connection or the login in between. The fixture and the cashier both
 * listen for events: the cashier carries a payment on to the server, while changeO notes that the
 * store has its order and can stop the server or spoil its answer at that moment. Tests arm
 * serverEnds or answerFault before they pay, because the event reads them. Those that take the
 * cashier off the listener list play a game that ended too early, and put it back before the order
 * is to be delivered.
 */
#include "client/DataAccessHandler.h"
#include "common/ServerPort.h"
#include "engine/host/JavaStart.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginRoad.h"
#include "game/shop/Serial91.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "stage/PlayerStage.h"

#include <optional>

using engine::Ref;

namespace {

// From the payment in the device's store through the server to the player's gems.
class PurchaseTest : public PlayerStage {
protected:
    static void SetUpTestSuite()
    {
        static const TemporaryFolder javasFolder; // Java keeps its files there until the program ends
        ASSERT_TRUE(engine::host::startJava("marivo.jar"));
        ServerCashier::configer();
    }

    // The list is global and outlives the fixture, so the destructor takes the cashier off again.
    // Otherwise each test would add him once more.
    PurchaseTest() { Global::globalListenerList->addListener(Cashier::instance()); }
    ~PurchaseTest() override { Global::globalListenerList->removeListener(Cashier::instance()); }

    void changeO(engine::Object*, int code, engine::Object*) override
    {
        constexpr int eventPaid = 1059;
        if (code != eventPaid)
            return;
        hasPaid = true;
        // The exchange clears the wish as it reads it, so that a second payment event in the same
        // test finds the server left alone.
        if (std::exchange(serverEnds, false))
            game.server.stop();
        // The fault is tied to the payment port, so that other requests are answered as usual.
        // Emptying the optional keeps a later event from arming it again.
        if (auto fault = std::exchange(answerFault, {}))
            game.server.misbehave(*fault, 1, ServerPort::payment);
    }
    static std::int64_t gems() { return Global::player->getGemNum(); }

    bool hasPaid = false;
    bool serverEnds = false; // the server stops as soon as the store has its order
    std::optional<practice::Fault> answerFault; // how the server's answer gets lost, though it delivers the order
};

} // namespace

TEST_F(PurchaseTest, WhatTheStoreSellsArrives)
{
    std::int64_t before = gems();
    Cashier::instance()->pay(GemProducts::gemPack(1));
    // Pack 1 brings 160 gems and pack 0, which the other tests buy, brings 50.
    ASSERT_TRUE(runUntil([&] { return gems() == before + 160; }));
    // The new login fetches the player from the server again, which shows that the gems are kept
    // there and not only in the running game.
    logInAnew();
    pass(1);
    EXPECT_EQ(gems(), before + 160);
}

TEST_F(PurchaseTest, WhatWasPaidBeforeTheGameEndedComesWithTheNextLoginOnce)
{
    std::int64_t before = gems();
    Global::globalListenerList->removeListener(Cashier::instance()); // as if the game had ended once the store had its order
    Cashier::instance()->pay(GemProducts::gemPack(0));
    // The fixture still hears the event without the cashier, so this tells when the store has its
    // order though nobody passes it on.
    ASSERT_TRUE(runUntil([&] { return hasPaid; }));
    EXPECT_EQ(gems(), before);
    Global::globalListenerList->addListener(Cashier::instance());
    logInAnew();
    EXPECT_TRUE(runUntil([&] { return gems() == before + 50; }));
    // A second login must not deliver the order again: the gems stay at 50 more than before and do
    // not rise to 100 more.
    logInAnew();
    pass(1);
    EXPECT_EQ(gems(), before + 50);
}

TEST_F(PurchaseTest, WhatIsPaidWhileTheServerEndsArrivesWithoutComplaint)
{
    std::int64_t before = gems();
    logInAnew([&] {
        serverEnds = true;
        Cashier::instance()->pay(GemProducts::gemPack(0));
        ASSERT_TRUE(runUntil([&] { return hasPaid; }));
        // The server has to run again before the login that follows this function can succeed.
        game.server.start();
    });
    EXPECT_TRUE(runUntil([&] { return gems() == before + 50; }));
    // Now the game gives up the request to check the paid order, which was lost with the connection.
    client::advanceClock(client::DataAccessHandler::replyTimeout);
    pass(1);
    EXPECT_THAT(texts(), testing::Contains(testing::StartsWith("Thank you")));
    EXPECT_THAT(texts(), testing::Not(testing::Contains(Global::translate("cost_fail"))));
}

TEST_F(PurchaseTest, WhatArrivesWithoutAnAnswerIsToldAfterTheNextLogin)
{
    const std::int64_t before = gems();
    logInAnew([&] {
        // The server delivers the gems but its answer is cut off, so the player can only learn of
        // them through the login.
        answerFault = practice::Fault::CutReply;
        Cashier::instance()->pay(GemProducts::gemPack(0));
    });
    EXPECT_TRUE(waitFor(Global::translate("cost_success1")));
    EXPECT_EQ(gems(), before + 50);
}

TEST_F(PurchaseTest, NobodyIsToldToWaitForWhatHasArrived)
{
    answerFault = practice::Fault::LoseReply;
    Cashier::instance()->pay(GemProducts::gemPack(0));
    ASSERT_TRUE(runUntil([&] { return hasPaid; }));
    client::advanceClock(client::DataAccessHandler::replyTimeout);
    // After the timeout the game first reports a failure. Once the order proves to have arrived,
    // the good news has to take the place of that report, which the last line checks.
    EXPECT_TRUE(waitFor(Global::translate("cost_fail")));
    EXPECT_TRUE(waitFor(Global::translate("cost_success1")));
    EXPECT_THAT(texts(), testing::Not(testing::Contains(Global::translate("cost_fail"))));
}

TEST_F(PurchaseTest, WhatIsPaidWhileTheServerIsAwayWaitsForTheLogin)
{
    std::int64_t before = gems();
    Global::globalListenerList->removeListener(Cashier::instance());
    Cashier::instance()->pay(GemProducts::gemPack(0));
    ASSERT_TRUE(runUntil([&] { return hasPaid; }));
    Global::globalListenerList->addListener(Cashier::instance());
    client::advanceClock(1000);
    game.server.stop();
    int frames = 0;
    // The condition counts its own calls and becomes true at the 61st. The result is of no
    // interest, since this only lets frames go by.
    runUntil([&] { return ++frames > 60; }); // the game notices that the server is gone
    // The first payment has set this already. It is cleared so that the wait below is for the
    // event that ComplateOrder() brings, this time with the cashier listening and the server gone.
    hasPaid = false;
    PayHelper::Services().ComplateOrder();
    ASSERT_TRUE(runUntil([&] { return hasPaid; }));
    game.server.start();
    EXPECT_TRUE(runUntil([&] { return gems() == before + 50; }));
    EXPECT_THAT(texts(), testing::Contains(testing::StartsWith("Thank you")));
    EXPECT_THAT(texts(), testing::Not(testing::Contains(Global::translate("not_logged_in"))));
}

TEST_F(PurchaseTest, NobodyIsSoldWhatThePlayerBeforeHimHasChosen)
{
    game.server.addAccount("bob", "bob", { "Bob" });
    // The delay holds back the answer to Anna's purchase until Bob has logged in, so that it
    // reaches the game under another player.
    game.server.misbehaveOverHttp(practice::Fault::DelayReply, 2);
    Cashier::instance()->pay(GemProducts::gemPack(0));
    hearNews(); // by then the game has asked for the purchase's number
    logInAnew([] {
        LoginTarget bob = LastLogin::get();
        bob.account = bob.password = "bob";
        LoginRoad::logIn(bob);
    });
    // These are Bob's gems, as the login has already changed the player. Counting earlier would
    // compare two accounts.
    const std::int64_t before = gems();
    int number = 0;
    engine::make<Serial91>()->getSerialNum([&](int serial) { number = serial; }); // is answered after the purchase's number
    // Once this later request has its number, the answer for the purchase has come too, so the
    // check below does not merely run too early.
    ASSERT_TRUE(runUntil([&] { return number != 0; }));
    pass(0.1f);
    hearNews();
    EXPECT_EQ(gems(), before);
}
