/*
 * Runs the cashier for a player set up by hand: one test asks for more gems than he owns, the
 * other hands over store prices as an event.
 */
#include "engine/file/Settings.h"
#include "extHelper/PayHelper.h"
#include "game/core/Global.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "stage/GameStage.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

struct OfferTest : GameStage {
    OfferTest()
    {
        Global::player = make<Player>();
        ServerCashier::configer();
    }
    // Global::player outlives the test, so it is reset here.
    ~OfferTest() override { Global::player = nullptr; }
};

} // namespace

TEST_F(OfferTest, TellsWhatIsMissing)
{
    Global::player->setGemNum(70);
    Cashier::instance()->popDialog(100);
    // 100 asked less 70 owned leaves the 30 in the text.
    EXPECT_TRUE(waitFor(Global::translate("gemNotEnough", 30LL)));
}

TEST_F(OfferTest, ShowsThePricesOfTheDevicesStore)
{
    auto prices = make<Array>(std::vector<Ref<Object>> { make<String>("gem.50"), make<String>("0,99 EUR"), make<String>("") });
    Cashier::instance()->changeO(nullptr, Cashier::eventPrices, prices.get());
    EXPECT_EQ(Cashier::instance()->getProductLocal().at("gem.50"), "0,99 EUR ");
}
