#include "engine/file/Settings.h"
#include "game/core/Openable.h"
#include "sample/prop/Prop.h"
#include "scene/shop/DailyDiscount.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

namespace {
struct OffersTest : PlayerStage { };
} // namespace

TEST_F(OffersTest, WhatIsOverNobodyBuysForTheUsualPrice)
{
    player().setGemNum(100'000);
    ASSERT_FALSE(player().getDailyDiscountPropList().empty());
    scene->addChild(DailyDiscount::create());
    pass(1);
    tapOn("Buy");
    pass(1);
    player().getDailyDiscountPropList().clear();
    tapOn("Buy"); // in the question
    EXPECT_TRUE(waitFor("This offer is over."));
}

TEST_F(OffersTest, ANewNameKeepsWhatTheDeviceKnows)
{
    Global::setNeedPrompt(2, true);
    Global::setIslandStata(true);
    client::IoBuffer name;
    name.writeByte(57);
    name.writeUtf("Nora");
    game.server.push("anna", 2000, name);
    ASSERT_TRUE(runUntil([] { return player().getName() == "Nora"; }));
    EXPECT_EQ(engine::Settings::instance().getInteger(Global::roleKey("prompt_keys")), 4);
    EXPECT_TRUE(engine::Settings::instance().getBool(Global::roleKey("islandTips")));
}

TEST_F(OffersTest, AMarkLandsOnWhatIsTakenBeforeItShows)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.hasFirstRewards = true;
        anna.firstGems = 50;
    });
    logInAnew();
    openScreen("RechargeBorder");
    pass(1);
    constexpr float firstSlot = 267;
    const float height = director.getDesignSize().height;
    tap({ firstSlot, height - 66 - 8 - 160 - 8 - 56 });
    const std::size_t textsBefore = texts().size();
    ASSERT_TRUE(runUntil([] { return (player().getFirstChargeCount() & 1) != 0; }));
    EXPECT_EQ(texts().size(), textsBefore);
    pass(1.5f);
    EXPECT_GT(texts().size(), textsBefore); // of the pane with the reward
}
