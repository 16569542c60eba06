/*
 * Plays the whole game through its screens, from the first login and the tutorial over building,
 * battles, an attack, mail and the market to a second login. Buttons are chosen by their text or
 * by a name with "#", and each step has to leave the game on a screen where the next finds its
 * button, so the order of the steps counts. Along the way the player's state is compared with the
 * server's, and at the end with a snapshot taken before the new login.
 */
#include "client/ChangeQueue.h"
#include "client/ClientHelpers.h"
#include "common/MapGrid.h"
#include "engine/widget/Slider.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginRoad.h"
#include "game/main/PlayerPushes.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/role/Player.h"
#include "scene/main/MainScene.h"
#include "scene/map/WorldScene.h"
#include "stage/Belongings.h"
#include "stage/GuidePlayer.h"
#include "stage/WholeGame.h"

#include <algorithm>

namespace {

// A new player's first evening, through the real screens. It breaks when two features no longer fit together.
class EveningTest : public WholeGame {
protected:
    EveningTest()
    {
        game.server.setTeaching(true);
        game.server.addAccount("bob", "bob", { "Bob" });
    }
    // Looks at the node itself first and then goes depth first through its children in their
    // order, so the first match on that way wins. Gives null if there is none.
    template <class T> static T* find(engine::Node& node)
    {
        if (auto* found = engine::as<T>(&node))
            return found;
        for (const auto& child : node.getChildren())
            if (T* found = find<T>(*child))
                return found;
        return nullptr;
    }
    void chooseAmount(float amount)
    {
        auto* slider = find<engine::Slider>(*director.getRunningScene());
        // A failed ASSERT leaves only this method, and the caller goes on.
        ASSERT_TRUE(slider);
        const engine::Size& size = slider->getContentSize();
        // Turns a value into a point on the stage, halfway up the slider. It takes the scale to
        // begin at 0: with a maximum of 50, the value 20 would lie at 40 % of the width.
        auto place = [&](float value) { return slider->toWorld({ size.width * value / slider->getMaximumValue(), size.height / 2 }); };
        pull(place(slider->getValue()), place(amount));
    }
    void buildShips()
    {
        visit("#site_10");
        choose("#page_produce");
        choose("Bulldog");
        chooseAmount(20);
        choose("Build ships");
        choose("#close");
        live(220);
    }
    void fight()
    {
        // The point is read anew for each fight, because a victory moves it on.
        choose("#point_" + std::to_string(Global::player->getCheckPointInfo()->getCurrentPoint()));
        choose("Strongest");
        choose("Attack");
        live(60);
    }
    void attackAnIsland()
    {
        // The main scene has to be the first child of the running scene here, so other screens
        // must be closed before.
        auto& main = *engine::as<MainScene>(director.getRunningScene()->getChildren().front());
        auto& world = *engine::as<WorldScene>(main.getTheWorldScene());
        const int home = Global::player->getIsLandIndex();
        // Cells are numbered row by row, so a row up or down is a step of MapGrid::columns. The
        // rows next to home come first and its own row last, where row 0 and column 0 would be
        // home itself and is left out.
        for (int row : { 1, -1, 2, -2, 0 })
            for (int column : { 0, 1, -1 })
                if (int cell = home + row * MapGrid::columns + column; cell != home && world.getCells().hasIsland(cell)) {
                    tap(world.getMapView()->getContainer()->toWorld(WorldScene::centreOf(cell)));
                    choose("Attack");
                    choose("Strongest");
                    choose("Attack");
                    return;
                }
        FAIL() << "there is no island beside home";
    }
    void followTheTutorial()
    {
        constexpr int mostMoments = 1000;
        // Gives up after 1000 moments of 0.25, so a tutorial that hangs fails with the texts on
        // the screen instead of running forever.
        for (int moment = 0; moment < mostMoments && !isShown("Who takes command?"); ++moment) {
            live(0.25f);
            followGuide();
        }
        ASSERT_TRUE(isShown("Who takes command?")) << testing::PrintToString(texts());
    }
    void nameRole(const std::string& name)
    {
        settle();
        writeInto({ 320, director.getDesignSize().height / 2 - 140 }, name);
        choose("Take command");
    }
};

} // namespace

TEST_F(EveningTest, EachPartLeadsToTheNext)
{
    choose("Set sail");
    choose("Agree");
    followTheTutorial();
    nameRole("Nelson");
    choose("Confirm");
    live(4); // the main screen is made anew
    choose("Claim");

    choose("Buildings");
    choose("Upgrade");
    choose("#close");

    buildShips();

    // Fights from point to point until the enemies are too strong.
    choose("Campaign");
    choose("Iron Coast");
    int first = Global::player->getCheckPointInfo()->getCurrentPoint();
    bool isBeaten = false;
    for (int battle = 0; battle < 16 && !isBeaten; ++battle) {
        int point = Global::player->getCheckPointInfo()->getCurrentPoint();
        fight();
        choose("Continue");
        // A victory moves the current point on, so a point that stays the same after a fight means
        // a defeat. The limit of 16 fights keeps the loop finite, and the checks below ask for at
        // least one victory before the defeat.
        isBeaten = point == Global::player->getCheckPointInfo()->getCurrentPoint();
    }
    EXPECT_TRUE(isBeaten);
    EXPECT_GT(Global::player->getCheckPointInfo()->getCurrentPoint(), first);
    choose("#close");
    choose("#close");
    compareWithServer();

    buildShips();
    choose("#world");
    attackAnIsland();
    live(600); // the fleet sails there and back
    choose("Mail");
    choose("Reports");
    tap({ 500, 42 });
    settle();
    writeInto({ 385, 724 }, "Bob");
    writeInto({ 385, 657 }, "Dinner");
    writeInto({ 320, 450 }, "Bring the oil.");
    choose("Send");
    choose("Sent");
    EXPECT_TRUE(waitFor("Dinner"));
    choose("#close");

    choose("Items");
    choose("Market");
    choose("Materials");
    std::int64_t gems = Global::player->getGemNum();
    const engine::Point price { 533, 657 }; // of the first item
    // The finger goes down on the price, the list is rebuilt under it in the next frame, and only
    // then does the finger lift. "Buy" can be chosen only if the touch still counts for the item.
    touches.began(0, price);
    client::addOneChangeMsg(nullptr, PlayerPushes::eventBag); // news that rebuild the list
    director.step(0.1f);
    touches.ended(0, price);
    settle();
    choose("Buy");
    EXPECT_TRUE(runUntil([gems] { return Global::player->getGemNum() < gems; }));
    choose("#close");
    compareWithServer();

    // The player goes on the next evening.
    Belongings before = belongingsOf(*Global::player);
    // 20 hours in milliseconds, 72,000,000, which still fits into an int.
    client::advanceClock(20 * 3600 * 1000);
    live(5);
    LoginRoad::returnLoginScene();
    awaitServer();
    choose("Set sail");
    ASSERT_TRUE(waitFor("Nelson"));
    Belongings after = belongingsOf(*Global::player);
    // Ships that were under way are expected at home by the next evening, so the snapshot is
    // changed to say so.
    before["ship at home 10001"] += before["ship under way 10001"];
    before["ship under way 10001"] = 0;
    // These amounts may change while the player is away, so their new values are taken over and
    // can't show up as differences.
    for (const char* grown : { "metal", "oil", "silicon", "uranium", "money", "energy", "reputation", "reputation level" })
        before[grown] = after[grown];
    // A new day brings gifts and activities of its own, and its tasks begin anew.
    auto isOfTheDay = [](const auto& thing) {
        constexpr const char* daily[] { "activity points", "daily task", "limited gift", "sailing era", "recruit's day", "boss", "ladder",
            "spending", "cards", "dice", "chart", "steps", "planes" };
        // Names are compared by their beginnings, so one entry covers all things whose names start
        // with it. They have to go from both snapshots, or they would differ on one side.
        return std::ranges::any_of(daily, [&](const char* name) { return thing.first.starts_with(name); });
    };
    std::erase_if(before, isOfTheDay);
    std::erase_if(after, isOfTheDay);
    EXPECT_EQ(differences(before, after), "");
}
