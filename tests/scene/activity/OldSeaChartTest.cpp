/*
 * Plays the activity in which a ship sails from port to port and finds something on its voyages.
 * The tests tap through the screen and compare it with the client's ShippingActivity, which they
 * read through voyages(). Anna gets gems before the client asks what is on, so no voyage fails for
 * want of money.
 */
#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/ShippingActivity.h"
#include "server/PlayerState.h"
#include "server/activities/OldChart.h"
#include "stage/PlayerStage.h"

#include <functional>

using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class OldSeaChartTest : public PlayerStage {
protected:
    OldSeaChartTest()
    {
        game.server.edit("anna", [](PlayerState& anna) { anna.give({ AwardObj::Gems, 5000 }); });
        askWhatIsOn();
    }

    static ShippingActivity& voyages() { return *ActivityManager::find<ShippingActivity>(); }
    void sail()
    {
        tapOn("Set sail");
        // The short settle lets the tap take effect, then the longer pass covers the voyage. What
        // the ship has found is open afterwards, so callers close that pane before they tap
        // anything else.
        settle(0.2f);
        pass(3.5f);
    }
};

} // namespace

TEST_F(OldSeaChartTest, EveryPortHasSomethingAndTheLastVoyageIsTheLast)
{
    // Eight finds leave two of the ten voyages: the first sail shows 9/10, the second uses up the
    // tenth.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::OldChartState>().finds.assign(8, 0); });
    logInAnew();
    open("ShippingActivityScene");
    const int home = voyages().getCurrentShippingPortSid();
    const auto gems = player().getGemNum();
    sail();
    const int second = voyages().getCurrentShippingPortSid();
    EXPECT_NE(second, home);
    closePane();
    hearNews();
    EXPECT_NE(player().getGemNum(), gems);
    EXPECT_THAT(texts(), Contains("Sailed: 9/10"));
    sail();
    EXPECT_NE(voyages().getCurrentShippingPortSid(), home) << "ships never turn round where there is another way";
    closePane();
    choose("Set sail");
    // The tap after the tenth voyage must not be counted, so the number stays at 10.
    EXPECT_EQ(voyages().getShippingChanceUsed(), 10);

    const int port = voyages().getCurrentShippingPortSid();
    logInAnew();
    EXPECT_EQ(voyages().getCurrentShippingPortSid(), port);
    EXPECT_EQ(voyages().getShippingChanceUsed(), 10);
}

TEST_F(OldSeaChartTest, ItClosesOnceTheShipHasArrived)
{
    auto tapCross = [this] { tap({ 605, 930 }); };
    // Hands the client a record without asking the server. It carries the present moment as its
    // time and the port where the ship is, so the ship's place doesn't change.
    auto end = [] {
        client::IoBuffer record;
        record.writeShort(0);
        record.writeInt(client::currentRectifiedTimeSeconds());
        for (int number : { 0, 0, voyages().getCurrentShippingPortSid() })
            record.writeShort(number);
        voyages().bytesRead(&record);
    };
    const std::function<void()> reasons[] { tapCross, end };
    for (const auto& close : reasons) {
        open("ShippingActivityScene");
        tapOn("Set sail");
        settle(0.2f);
        close();
        pass(1.2f);
        EXPECT_THAT(texts(), Contains("From port to port"));
        pass(4);
        EXPECT_THAT(texts(), Contains("Tap anywhere to close"));
        EXPECT_THAT(texts(), Not(Contains("From port to port")));
        // Closes the pane with the find, so that the second reason starts from a clear screen.
        tap({ 20, 20 });
        settle();
    }
}
