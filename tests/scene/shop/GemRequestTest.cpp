/*
 * Checks orders whose outcome depends on an answer: gems are added once a success arrives, and a
 * payment gets either a serial number or an apology. The tests drive the handlers directly; Till
 * holds both callbacks and records which one was called.
 */
#include "game/shop/BuyGemHandler.h"
#include "game/shop/Serial91.h"
#include "server/World.h"
#include "server/net/HttpService.h"
#include "stage/PlayerStage.h"

#include <boost/asio/io_context.hpp>

#include <thread>

using engine::make;

namespace {

struct GemRequestTest : PlayerStage { };

struct Till : engine::Object {
    void take(int number) { serial = number; }
    void apologize() { hasFailed = true; }
    int serial = -1;
    bool hasFailed = false;
};

} // namespace

TEST_F(GemRequestTest, GemsComeOnceTheServerHasAgreed)
{
    const int gems = player().getGemNum();
    // As two bytes, high byte first, 300 is 01 2C and 600 is 02 58, so they begin with 1 and 2.
    for (int amount : { 300, 600 }) { // the first byte of each amount is also the number of another order
        make<BuyGemHandler>(amount)->buyGem();
        ASSERT_TRUE(waitFor(Global::translate("not_now"))) << amount;
        // Clears away the message, or the second wait would be met by the first one's text.
        director.getRunningScene()->removeAllChildren();
    }
    EXPECT_EQ(player().getGemNum(), gems);
    client::ActionEvent agreed(client::ActionEvent::succeeded, make<engine::Integer>(1000), make<client::IoBuffer>());
    make<BuyGemHandler>(50)->action(agreed);
    EXPECT_EQ(player().getGemNum(), gems + 50);
}

TEST_F(GemRequestTest, APaymentGetsItsNumberOrAnApology)
{
    auto till = make<Till>();
    Serial91::setUrl(Global::theGameCenterAddress);
    make<Serial91>()->getSerialNum({ till.get(), &Till::take }, { till.get(), &Till::apologize });
    EXPECT_TRUE(runUntil([&] { return till->serial > 0; }));
    // Back to -1, so that the last check can tell whether take() was called again.
    till->serial = -1;
    game.server.misbehaveOverHttp(practice::Fault::Refuse);
    make<Serial91>()->getSerialNum({ till.get(), &Till::take }, { till.get(), &Till::apologize });
    EXPECT_TRUE(runUntil([&] { return till->hasFailed; }));
    EXPECT_EQ(till->serial, -1);
}

TEST_F(GemRequestTest, TheLoginPageOfAHotelIsNoNumber)
{
    boost::asio::io_context context;
    practice::World world;
    practice::HttpService hotel(context, 0, world, [](const auto&, const auto&) { return "<html>" + std::string(100, ' '); });
    std::thread thread([&] { context.run(); });
    auto till = make<Till>();
    Serial91::setUrl("http://127.0.0.1:" + std::to_string(hotel.port()) + "/gamecenter");
    make<Serial91>()->getSerialNum({ till.get(), &Till::take }, { till.get(), &Till::apologize });
    // No ASSERT here: it would return before join(), and destroying a thread that is still
    // joinable ends the process.
    EXPECT_TRUE(runUntil([&] { return till->hasFailed || till->serial > 0; }));
    EXPECT_TRUE(till->hasFailed) << "or each purchase would have the same number, and only the first one would be delivered";
    context.stop();
    thread.join();
}
