#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/task/GuideManager.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "stage/GuidePlayer.h"
#include "stage/LoginStage.h"

namespace {

class TutorialTest : public LoginStage {
protected:
    TutorialTest()
        : LoginStage({ "CreateRoleScene", "RealLoginScene" })
    {
        game.server.setTeaching(true);
        logIn();
    }

    void logIn()
    {
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        LoginRoad::logIn(target);
        EXPECT_TRUE(runUntil([] { return Global::player != nullptr; }));
    }

    // Plays until the condition holds; the steps that it was led through, without those that are only waited for.
    template <class Condition> std::vector<std::string> play(Condition isDone)
    {
        std::vector<std::string> steps;
        for (int moment = 0; moment < mostMoments && !isDone(); ++moment) {
            pass(0.25f);
            int frames = 0;
            runUntil([&] { return ++frames > 4 && !AnimationLayer::instance()->isVisible(); });
            std::string step = followGuide();
            if (!step.empty() && (steps.empty() || steps.back() != step))
                steps.push_back(step);
        }
        EXPECT_TRUE(isDone()) << "it ends at " << (steps.empty() ? "nothing" : steps.back()) << "; the screen says "
                              << testing::PrintToString(texts());
        return steps;
    }

    static constexpr int mostMoments = 800;
};

} // namespace

TEST_F(TutorialTest, ANewPlayerIsLedToHisFirstShipAndHisName)
{
    EXPECT_FALSE(GuideManager::checkGuide());
    std::vector<std::string> steps = play([] { return !opened.empty(); });
    EXPECT_EQ(opened, "C");
    EXPECT_TRUE(GuideManager::checkGuide());
    std::set<std::string> different(steps.begin(), steps.end());
    EXPECT_EQ(different.size(), steps.size()) << testing::PrintToString(steps);
    EXPECT_GE(Global::player->getIsland()->getFleetNumBySid(10001), 1);
    for (int site : { 10, 17, 18, 19 })
        EXPECT_TRUE(Global::player->getIsland()->getBuildingByIndex(site)) << site;
}
