/*
 * Upgrades once with a tap, then keeps tapping the same spot and checks that the next upgrade is
 * paid only after its question is confirmed.
 */
#include "common/ItemSid.h"
#include "dialogs/AnimationLayer.h"
#include "stage/ScreensStage.h"

using testing::Contains;
using testing::HasSubstr;

using HigherPricesTest = ScreensStage;

TEST_F(HigherPricesTest, WhoGoesOnTappingIsAskedAboutThem)
{
    const struct {
        const char* screen;
        engine::Point place; // of the first "Upgrade"
        int currency; // an item's sid
    } upgrades[] = { { "LabSkillScene", { 530, 728 }, ItemSid::starStone }, { "spyEquipmentScene", { 505, 640 }, ItemSid::spyGear } };
    for (const auto& [screen, place, currency] : upgrades) {
        SCOPED_TRACE(screen);
        game.server.edit("admiral", [currency = currency](practice::PlayerState& admiral) {
            admiral.props[currency] = 1000;
            admiral.news.bag = true;
        });
        hearNews();
        openByName(screen);
        hearNews();
        settle();
        tap(place);
        // The first upgrade has to be paid and its animation gone; otherwise `left` would be read
        // too early, and the taps could fall on the animation.
        ASSERT_TRUE(pumpUntil([&] { return player().getPropNum(currency) < 1000 && !AnimationLayer::instance()->isVisible(); }));
        const int left = player().getPropNum(currency);
        for (int taps = 0; taps < 4; ++taps) {
            pass(0.7f);
            tap(place);
        }
        hearNews();
        // Four taps have paid nothing: they only led to the question, which costs something once
        // confirmed.
        EXPECT_EQ(player().getPropNum(currency), left);
        EXPECT_THAT(texts(), Contains(HasSubstr("Pay ")));
        choose("Confirm");
        EXPECT_TRUE(runUntil([&] { return player().getPropNum(currency) < left; }));
        pressBack();
    }
}
