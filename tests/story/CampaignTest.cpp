#include "engine/draw/SpriteFrameCache.h"
#include "game/campaign/CampaignHandler.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/task/GuideTarget.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "stage/Assets.h"
#include "stage/LoginStage.h"

using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int firstPoint = 1101;
constexpr int points = 16;
constexpr int shipSid = 10003;

// Anna fights from the main screen, as a player does.
class CampaignTest : public LoginStage {
protected:
    explicit CampaignTest(bool isTall = false)
        : LoginStage({ "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    {
        if (isTall) {
            director.setDesignSize({ 640, 1136 });
            useBuiltAssets(true);
        }
        game.server.addAccount("anna", "anna", { "Anna" });
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.ships = { { shipSid, 900 } };
            state.level = 20;
        });
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        target.account = target.password = "anna";
        LoginRoad::logIn(target);
        runUntil([] { return Global::player != nullptr; });
        settle(1.5f);
        tap({ 212, 65 }); // the campaign's button
        settle(1);
        tapNamed("#chapter_1");
        settle(1.5f);
    }
    ~CampaignTest() override
    {
        pass(2);
        director.setDesignSize({ 640, 960 });
        useBuiltAssets(false);
    }

    static Player& player() { return *Global::player; }
    void settle(float seconds)
    {
        pass(seconds);
        EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    void tapNamed(const std::string& control)
    {
        std::optional<engine::Rect> place = GuideTarget::find(control);
        ASSERT_TRUE(place) << control;
        tap(place->centre());
    }
    void pressBack()
    {
        director.getKeyDispatcher().back();
        settle(1);
    }
    bool isOnScreen(const std::string& text) const { return std::ranges::count(texts(), text) > 0; }
    void order(int point)
    {
        tapNamed("#point_" + std::to_string(point));
        settle(1);
        tapOn("Strongest");
        tapOn("Attack");
    }
    void watch()
    {
        ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
        for (int i = 0; i < 200 && !isOnScreen("Continue"); ++i) {
            if (isOnScreen("Skip"))
                tapOn("Skip");
            pass(0.5f);
        }
        pass(1);
        tapOn("Continue");
        settle(2);
        EXPECT_FALSE(Global::isFighting);
    }
    // What a new login must not change
    auto progress() const
    {
        const CheckPointInfo& record = *player().getCheckPointInfo();
        std::vector<int> chests;
        for (int chest = 0; chest < 3; ++chest)
            chests.push_back(record.getChestMark(1, chest) != 0);
        return std::tuple(player().getChapterMark(1), player().getChapterMark(2), record.getCurrentPoint(), record.getCurrentChapter(), chests,
            player().getEnergy(), player().getLevel(), player().getIsland()->getFleetNumBySid(shipSid),
            player().getPropNum(CampaignHandler::sweepProp), player().getGemNum());
    }
    void expectTheSameAfterANewLogin()
    {
        auto told = progress();
        Ref<Player> before = Global::player;
        game.server.dropConnections();
        ASSERT_TRUE(runUntil([&] { return Global::player != before; }));
        EXPECT_EQ(progress(), told);
        settle(0.5f);
    }
};

struct TallCampaignTest : CampaignTest {
    TallCampaignTest()
        : CampaignTest(true)
    {
    }
};

} // namespace

TEST_F(CampaignTest, ANewPlayerFightsHisWayIntoTheSecondChapter)
{
    for (int point = firstPoint; point < firstPoint + points; ++point) {
        SCOPED_TRACE(point);
        order(point);
        watch();
        if (HasFatalFailure())
            return;
        EXPECT_GT(player().getCheckPointInfo()->getCheckPointStar(1, point - firstPoint), 0);
        expectTheSameAfterANewLogin();
    }
    EXPECT_EQ(player().getCheckPointInfo()->getCurrentChapter(), 2);
    pressBack();
    tapNamed("#chapter_2");
    settle(1.5f);
    EXPECT_TRUE(GuideTarget::find("#point_1201"));
}

TEST_F(TallCampaignTest, TenBattlesInARowLeaveNothingBehind)
{
    for (int fight = 0; fight < 10; ++fight) {
        order(firstPoint);
        watch();
        if (HasFatalFailure())
            return;
    }
    EXPECT_FALSE(engine::SpriteFrameCache::instance().find("fight_blast_1.png"));
    pressBack();
    pressBack();
    EXPECT_THAT(texts(), Contains("Campaign"));
    EXPECT_FALSE(GuideTarget::find("#chapter_1"));
}
