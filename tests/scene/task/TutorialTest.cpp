#include "client/ClientHelpers.h"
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
        for (int seconds = 0; seconds < 240 && !isDone(); ++seconds) {
            runFor(0.5f);
            std::string step = followGuide();
            if (!step.empty() && (steps.empty() || steps.back() != step))
                steps.push_back(step);
            runFor(0.5f);
        }
        EXPECT_TRUE(isDone()) << "it ends at " << (steps.empty() ? "nothing" : steps.back()) << "; the screen says "
                              << testing::PrintToString(texts());
        return steps;
    }
    // The game, its clock and its network
    void runFor(float seconds)
    {
        std::int64_t end = client::currentTimeMillis() + static_cast<std::int64_t>(seconds * 1000);
        runUntil([end] { return client::currentTimeMillis() >= end; });
    }
};

} // namespace

TEST_F(TutorialTest, ANewPlayerIsLedToHisFirstShipAndHisName)
{
    EXPECT_FALSE(GuideManager::checkGuide());
    std::vector<std::string> steps = play([] { return !opened.empty(); });
    EXPECT_EQ(opened, "CreateRoleScene");
    EXPECT_TRUE(GuideManager::checkGuide());
    std::set<std::string> different(steps.begin(), steps.end());
    EXPECT_EQ(different.size(), steps.size()) << testing::PrintToString(steps);
    EXPECT_GE(Global::player->getIsland()->getFleetNumBySid(10001), 1);
    for (int site : { 10, 17, 18, 19 })
        EXPECT_TRUE(Global::player->getIsland()->getBuildingByIndex(site)) << site;
}
