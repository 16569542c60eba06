/*
 * Follows toasts through time and changes of scene by looking at the texts on the screen. The
 * manager is one for the whole program, so the fixture empties it before and after each test.
 */
#include "game/core/PromptManager.h"

#include "stage/GameStage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class PromptManagerTest : public GameStage {
protected:
    PromptManagerTest() { toasts.clear(); } // drops toasts of earlier tests
    ~PromptManagerTest() override { toasts.clear(); }
    PromptManager& toasts = *PromptManager::instance();
};

} // namespace

TEST_F(PromptManagerTest, ToastsQueueAndSurviveASceneChange)
{
    for (const char* text : { "A", "B", "A" })
        toasts.addMsg(text, 1500);
    pass(1.4f);
    EXPECT_THAT(texts(), ElementsAre("A"));
    // After two seconds in all, the 1500 ms of "A" are over and "B" has taken its place.
    pass(0.6f);
    EXPECT_THAT(texts(), ElementsAre("B"));
    director.replaceScene(Scene::create());
    toasts.addMsg("C", 1500);
    pass(0.2f);
    // Neither the rest of "B" nor the second "A" comes before "C" in the new scene.
    EXPECT_THAT(texts(), ElementsAre("C"));
    toasts.addMsgInstance("D", 500);
    // This one takes the place of "C" at once, before any time has passed.
    EXPECT_THAT(texts(), ElementsAre("D"));
    pass(1);
    EXPECT_THAT(texts(), ElementsAre());

    director.end();
    toasts.addMsg("E"); // there is no scene yet, so this toast waits
    EXPECT_FALSE(toasts.getPanel());
    director.replaceScene(Scene::create());
    pass(0.2f);
    EXPECT_THAT(texts(), ElementsAre("E"));
}
