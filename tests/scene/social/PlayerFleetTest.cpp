/*
 * Shows another player's fleets and officers from hand-made objects, without asking the server,
 * and checks which places can be read and tapped.
 */
#include "game/fleet/ShipBonuses.h"
#include "scene/social/playerFleetShowNode.h"
#include "stage/PlayerStage.h"

using engine::make;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

class PlayerFleetTest : public PlayerStage {
protected:
    static constexpr int bulldog = 10001, thunderer = 10004, unknown = 9999;

    void show(const playerFleetShowNode::Fleets& fleets, const playerFleetShowNode::Officers& officers = {})
    {
        director.getRunningScene()->addChild(playerFleetShowNode::create(fleets, officers, { 580, 780 }));
        pass(0.1f);
    }
};

} // namespace

TEST_F(PlayerFleetTest, EachPlaceShowsWhatIsKnownOfIt)
{
    auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101, 3, 40);
    officer->setTheLocation(4);
    // The third fleet repeats the second one's place, 1, so its 999 must not appear. A ship of
    // unknown type still shows its number, 7.
    show({ { make<Fleet>(bulldog, 365, 0), getStringOfShipAttr(bulldog) }, { make<Fleet>(thunderer, 20, 1), "" },
             { make<Fleet>(bulldog, 999, 1), "" }, { make<Fleet>(unknown, 7, 5), "" } },
        { officer });
    EXPECT_THAT(texts(), AllOf(Contains("365"), Contains("20"), Contains("7"), Not(Contains("999"))));

    tapOn("Thunderer");
    // This fleet came with an empty attribute string, so a tap brings a hint. The Bulldog has one
    // and opens its description.
    EXPECT_TRUE(waitFor(Global::translate("castView_tips_fleetNoLook")));
    pass(3);
    tapOn("Lv.40");
    pass(2);
    EXPECT_THAT(texts(), Contains(Global::translate("officer_attack")));
    director.getRunningScene()->getChildren().back()->removeFromParent();
    tapOn("Bulldog");
    pass(1);
    EXPECT_THAT(texts(), Contains("A battleship, small and stubborn."));
}
