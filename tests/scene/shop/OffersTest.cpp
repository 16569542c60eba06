/*
 * Lets offers, a day and a month card end while the player is looking at them, and checks that the
 * screens follow. The last test renames the player and expects the settings kept on the device to
 * move to the new name. Changes come in by editing the player or the server's state, by firing an
 * event or by pushing a message.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "engine/file/Settings.h"
#include "game/core/Tell.h"
#include "sample/island/Island.h"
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
    // The question is still open when the list is emptied, so the offer has to be looked up again
    // on confirming.
    player().getDailyDiscountPropList().clear();
    tapOn("Buy"); // confirms the question whether to buy
    EXPECT_TRUE(waitFor("This offer is over."));
}

TEST_F(OffersTest, TheQuestionAboutOneOfTodayGoesWithTheDay)
{
    player().setGemNum(100'000);
    scene->addChild(DailyDiscount::create());
    pass(1);
    tapOn("Buy");
    pass(1);
    EXPECT_THAT(texts(), testing::Contains("Cancel"));
    fire(Island::eventNewDay, player().getIsland());
    pass(1);
    EXPECT_THAT(texts(), testing::Not(testing::Contains("Cancel")));
}

TEST_F(OffersTest, AMonthCardRunsOutInFrontOfThePlayer)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.monthCardEndsAt = client::currentTimeSeconds() + 60; });
    logInAnew();
    open("RechargeBorder");
    EXPECT_THAT(texts(), testing::Contains("Days left: 1"));
    // The card has 60 seconds left, told as one day; 61 seconds later it is over.
    client::advanceClock(61'000);
    pass(1);
    EXPECT_THAT(texts(), testing::Not(testing::Contains("Days left: 1")));
}

TEST_F(OffersTest, ANewNameKeepsWhatTheDeviceKnows)
{
    const std::string before = Global::roleKey("prompt_keys", "Anna");
    Global::setNeedPrompt(2, true);
    Global::setIslandStata(true);
    // Prompt 2 is kept as bit 2 of a number: 1 << 2 is 4.
    ASSERT_EQ(engine::Settings::instance().getInteger(before), 4);
    client::IoBuffer name;
    name.writeByte(57);
    name.writeUtf("Nora");
    game.server.push("anna", ClientPort::news, name);
    ASSERT_TRUE(runUntil([] { return player().getName() == "Nora"; }));
    EXPECT_EQ(engine::Settings::instance().getInteger(Global::roleKey("prompt_keys")), 4);
    EXPECT_TRUE(engine::Settings::instance().getBool(Global::roleKey("islandTips")));
    EXPECT_EQ(engine::Settings::instance().getInteger(before), 0) << "or whoever takes the free name has his choices";
}
