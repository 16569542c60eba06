#include "engine/text/Label.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/task/GuideTarget.h"
#include "sample/building/Produce.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "server/PlayerState.h"
#include "stage/Assets.h"
#include "stage/Belongings.h"
#include "stage/LoginStage.h"

#include <regex>

using engine::Ref;
using testing::HasSubstr;

namespace {

constexpr int tradeHouse = 1; // sites
constexpr int warehouse = 3;
constexpr int workshop = 5;
constexpr int shipyard = 10;
constexpr int freeSite = 20;
constexpr int oilWell = 2; // a kind of building
constexpr int starStone = 2009;

// Anna builds, makes and researches by tapping, on the design that the test says. What she has is what a new login tells,
// and each price is the one that she has read.
class BuildingStory : public LoginStage, public testing::WithParamInterface<int> {
protected:
    BuildingStory()
        : LoginStage({ "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    {
        director.setDesignSize({ 640, static_cast<float>(GetParam()) });
        useBuiltAssets(GetParam() > 960);
        game.server.addAccount("anna", "anna", { "Anna" });
    }
    ~BuildingStory() override
    {
        pass(2);
        director.setDesignSize({ 640, 960 });
        useBuiltAssets(false);
    }
    void logIn()
    {
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        target.account = target.password = "anna";
        LoginRoad::logIn(target);
        runUntil([] { return Global::player != nullptr; });
        settle();
    }

    static Player& player() { return *Global::player; }
    static Ref<Building> at(int site) { return Ref<Building>(player().getIsland()->getBuildingByIndex(site)); }
    static const std::vector<Ref<Product>>& ordersOf(int site) { return dynamic_cast<Produce&>(*at(site)).getProduceQueue(); }
    static int shipsOf(int sid) { return player().getIsland()->getFleetNumBySid(sid); }

    void settle()
    {
        pass(1);
        EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    // A button by what it says, or by the name that tutorials know it by
    void choose(const std::string& button)
    {
        if (HasFatalFailure())
            return;
        if (button.front() != '#')
            tapOn(button);
        else if (auto place = GuideTarget::find(button))
            tap(place->centre());
        else
            FAIL() << "there is no " << button << "; the screen says " << testing::PrintToString(texts());
        settle();
    }
    // What stands so far beside the words
    void chooseBeside(const std::string& words, engine::Point way)
    {
        if (auto* label = find(*director.getRunningScene(), words))
            tap(label->toWorld({}) + way);
        else
            FAIL() << words << " isn't on the screen, which says " << testing::PrintToString(texts());
        settle();
    }
    static engine::Label* find(engine::Node& node, const std::string& words)
    {
        if (!node.isVisible())
            return nullptr;
        for (const auto& child : std::vector(node.getChildren().rbegin(), node.getChildren().rend()))
            if (engine::Label* label = find(*child, words))
                return label;
        auto* label = engine::as<engine::Label>(&node);
        return label && label->getString() == words ? label : nullptr;
    }
    void chooseSite(int site)
    {
        const engine::Point free { 400, 620 };
        std::string name = "#site_" + std::to_string(site);
        for (int attempt = 0; attempt < 10; ++attempt) {
            auto place = GuideTarget::find(name);
            ASSERT_TRUE(place) << name;
            engine::Point way = free - place->centre();
            if (std::abs(way.x) < 150 && std::abs(way.y) < 100)
                break;
            drag(free, free + engine::Point { std::clamp(way.x, -200.f, 200.f), std::clamp(way.y, -150.f, 150.f) });
            settle();
        }
        choose(name);
    }
    // Says yes to a question, and pays as many gems as that names.
    void pay(const std::string& button)
    {
        std::smatch price;
        for (const std::string& text : texts())
            if (std::smatch found; std::regex_search(text, found, std::regex("(\\d+) gems")))
                price = found, m_question = text;
        ASSERT_FALSE(price.empty()) << testing::PrintToString(texts());
        std::regex_search(m_question, price, std::regex("(\\d+) gems"));
        std::int64_t gems = player().getGemNum() - std::stoi(price[1]);
        choose(button);
        EXPECT_TRUE(runUntil([gems] { return player().getGemNum() == gems; })) << player().getGemNum() << " instead of " << gems;
    }
    void expectSameAfterNewLogin()
    {
        constexpr int room = 3;
        settle(); // what is under way arrives
        while (secondsToNextChange(player()) < room)
            pass(room);
        Belongings before = belongingsOf(player());
        Ref<Player> former = Global::player;
        game.server.dropConnections();
        ASSERT_TRUE(runUntil([&] { return Global::player != former; }));
        EXPECT_EQ(differences(before, belongingsOf(player())), "");
        settle();
    }

    std::string m_question;
};

INSTANTIATE_TEST_SUITE_P(OnBothDesigns, BuildingStory, testing::Values(960, 1136));

} // namespace

TEST_P(BuildingStory, ABuildingGrowsWithHelpAndGems)
{
    logIn();
    chooseSite(tradeHouse);
    std::int64_t money = player().getMoney();
    int price = at(tradeHouse)->getMoneyConsume();
    int level = at(tradeHouse)->getLevel();
    choose("Upgrade");
    ASSERT_TRUE(at(tradeHouse)->isUpgrading());
    EXPECT_NEAR(static_cast<double>(player().getMoney()), static_cast<double>(money - price), 1000); // it goes on earning
    expectSameAfterNewLogin();
    int end = at(tradeHouse)->getBuildCompleteTime();
    choose("Ask friends");
    pass(10);
    ASSERT_TRUE(waitFor("Commodore Reed helped you to build Trade House."));
    EXPECT_LT(at(tradeHouse)->getBuildCompleteTime(), end - 30);
    expectSameAfterNewLogin();
    choose("Speed up");
    pay("Finish");
    EXPECT_EQ(at(tradeHouse)->getLevel(), level + 1);
    expectSameAfterNewLogin();
}
