#include "scene/lottery/AirEgg.h"
#include "sample/role/Player.h"
#include "stage/PlayerStage.h"

using AirEggTest = PlayerStage;

TEST_F(AirEggTest, TheNextPlaneComesTenSecondsAfterTheLast)
{
    player().setFlyPlaneCount(2);
    auto port = engine::Node::create();
    auto view = ScrollView::create({ 640, 960 }, port);
    auto planes = AirEgg::create(view.get());
    port->addChild(planes);
    director.getRunningScene()->addChild(view);
    auto isFlying = [&] { return planes->getChildrenCount() > 0; };
    pass(9.5f);
    EXPECT_FALSE(isFlying());
    pass(1);
    ASSERT_TRUE(isFlying());
    while (isFlying())
        pass(0.1f);
    pass(9.8f);
    EXPECT_FALSE(isFlying());
    pass(1.4f);
    EXPECT_TRUE(isFlying());
}
