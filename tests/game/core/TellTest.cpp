/*
 * Checks that the three functions that tell the player something stay silent in the second tap of
 * a quick double tap, but speak when the tap comes later.
 */
#include "game/core/Tell.h"

#include "engine/widget/MenuItem.h"
#include "game/core/PromptManager.h"
#include "stage/GameStage.h"

using testing::Contains;
using testing::Not;

namespace {

using TellTest = GameStage;

} // namespace

TEST_F(TellTest, ASecondTapTellsNothing)
{
    constexpr engine::Point place { 50, 50 };
    for (auto* tell : { toastText, queueToastText, showDialogText }) {
        int taps = 0;
        auto button = engine::MenuItem::create([&](engine::Object*) {
            // The first tap is only counted, so a text can come from the second or third.
            if (++taps > 1)
                tell("Nothing has changed.");
        });
        button->tap(place);
        pass(0.2f);
        button->tap(place);
        EXPECT_EQ(taps, 2);
        EXPECT_THAT(texts(), Not(Contains("Nothing has changed.")));
        pass(0.5f);
        button->tap(place); // too late for the second tap of a double tap, so the text is shown
        EXPECT_THAT(texts(), Contains("Nothing has changed."));
        // Removes the text of the third tap, or the next function's check for silence would find
        // it.
        PromptManager::instance()->clear();
        scene->removeAllChildren();
        pass(1);
    }
}
