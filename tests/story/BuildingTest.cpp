/*
 * Plays a port's daily work by tapping: upgrading, buying what is lacking, converting a mine,
 * researching, making items and ships, and training a ship in the laboratory. The helpers find
 * buttons by the words beside them, drag the map to a site and read prices from the screen. After
 * most steps a test logs in again and expects the same belongings, which shows that client and
 * server have reckoned alike. Edits of the server's state come before the login, so that the
 * client starts with them.
 */
#include "sample/building/Building.h"
#include "common/ItemSid.h"
#include "engine/text/Label.h"
#include "engine/touch/TextInput.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideTarget.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/boss/LeviathanState.h"
#include "server/friends/FriendsState.h"
#include "stage/AskAndLeave.h"
#include "stage/Belongings.h"
#include "stage/MainScreenStage.h"

#include <limits>
#include <regex>
#include <source_location>

using engine::Ref;

namespace {

// Sites of buildings
constexpr int tradeHouse = 1;
constexpr int researchCentre = 2;
constexpr int warehouse = 3;
constexpr int workshop = 5;
constexpr int shipyard = 10;
constexpr int freeSite = 20;
// Compared with getSid(), whereas the numbers above are sites for getBuildingByIndex(). That
// researchCentre is 2 as well has no meaning.
constexpr int oilWell = 2; // a kind of building

// Anna builds, makes and researches by tapping, on the lower and on the taller design. After a new login she has the
// same as before, and she pays each price that she has read.
class BuildingStory : public MainScreenStage, public testing::WithParamInterface<int> {
protected:
    // Of the two parameters, 960 gives the lower design and 1136 the taller one.
    BuildingStory()
        : MainScreenStage(GetParam() > 960)
    {
        constexpr int never = std::numeric_limits<int>::max();
        // Otherwise a Leviathan could come between two looks at what Anna has.
        game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::HauntedState>().nextAt = never; });
    }
    static Player& player() { return *Global::player; }
    // Looks the building up anew at each call, so a test doesn't hold on to one from before a new
    // login.
    static Ref<Building> at(int site) { return Ref<Building>(player().getIsland()->getBuildingByIndex(site)); }
    // The site must have a building, and one that makes things: the cast to a reference throws
    // std::bad_cast for any other kind.
    static const std::vector<Ref<Product>>& ordersOf(int site) { return dynamic_cast<Produce&>(*at(site)).getProduceQueue(); }
    static int shipsOf(int sid) { return player().getIsland()->getFleetNumBySid(sid); }

    // Taps what stands at this distance from the words.
    void chooseBeside(const std::string& words, engine::Point way)
    {
        // The distance counts from the label's origin, to the right and upwards. { 382, -65 } is
        // thus 382 to the right of the words and 65 below them. If the words are missing, FAIL()
        // returns at once and nothing is tapped.
        if (auto* label = find(*director.getRunningScene(), words))
            tap(label->toWorld({}) + way);
        else
            FAIL() << words << " isn't on the screen, which says " << testing::PrintToString(texts());
        settle();
    }
    // Searches depth first and takes the last child first, so among equal labels the one latest in
    // the tree wins. A hidden node hides all below it, and the words must match the whole label.
    static engine::Label* find(engine::Node& node, const std::string& words)
    {
        if (!node.isVisible())
            return nullptr;
        // Walks over a reversed copy of the children, not over the node's own list.
        for (const auto& child : std::vector(node.getChildren().rbegin(), node.getChildren().rend()))
            if (engine::Label* label = find(*child, words))
                return label;
        auto* label = engine::as<engine::Label>(&node);
        return label && label->getString() == words ? label : nullptr;
    }
    void chooseSite(int site)
    {
        const engine::Point free { 400, 510 }; // the site is dragged to here, where no tip or button covers it
        std::string name = "#site_" + std::to_string(site);
        // Drags in limited steps until the site is near enough to the free spot. If the map
        // follows the finger, a site 600 too far to the right needs three drags of 200. After ten
        // attempts the site is tapped wherever it lies, since the edge of the map may stop it.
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
    // Says yes to a question, and expects to pay as many gems as the question names.
    void pay(const std::string& button)
    {
        int price = 0;
        // When several texts name a price, the last one counts. "Skip for 12 gems?" would give 12;
        // without any match the price stays 0 and the assertion below stops the method.
        for (const std::string& text : texts())
            if (std::smatch found; std::regex_search(text, found, std::regex("(\\d+) gems")))
                price = std::stoi(found[1]);
        ASSERT_GT(price, 0) << testing::PrintToString(texts());
        // The expected sum is fixed before the tap. Waiting for exactly this number makes a wrong
        // price fail, whether too high or too low.
        std::int64_t gems = player().getGemNum() - price;
        choose(button);
        EXPECT_TRUE(runUntil([gems] { return player().getGemNum() == gems; })) << player().getGemNum() << " instead of " << gems;
    }
    // Logs in again as soon as no job or order can end meanwhile.
    void expectSameWhileNothingEnds(std::source_location where = std::source_location::current())
    {
        constexpr int room = 10; // seconds that the login can take on a busy machine
        hearNews();
        // Lets near changes happen before the login. With 6 seconds left, ten pass and the
        // question is asked again; with 40 left, the login follows at once. Otherwise a job could
        // end during the login and look like a difference.
        while (secondsToNextChange(player()) < room)
            pass(room);
        // The default argument is evaluated where the test calls this method, so a failure names
        // the test's line and not this one.
        expectSameAfterNewLogin(where);
    }
    void openIsland()
    {
        constexpr engine::Point tab { 427, 200 };
        tap(tab);
        settle();
    }
    // Enters the count at the open slider, which has this button.
    void enterCount(int count, const std::string& button)
    {
        chooseBeside(button, { 30, 145 }); // taps the number above the button
        auto& input = engine::TextInput::instance();
        // Four steps clear a number of up to four digits before the new one is typed.
        for (int digit = 0; digit < 4; ++digit)
            input.deleteBackward();
        input.type(std::to_string(count));
        input.enter();
        settle();
    }
    // Confirms with the same button that served to find the slider. A test that has to press it in
    // a special way calls enterCount() alone.
    void order(int count, const std::string& button)
    {
        enterCount(count, button);
        choose(button);
    }
};

INSTANTIATE_TEST_SUITE_P(OnBothDesigns, BuildingStory, testing::Values(960, 1136));

} // namespace

TEST_P(BuildingStory, ABuildingGrowsWithHelpAndGems)
{
    game.server.addNeighbour("reed", { "Commodore Reed" }, practice::PlayerState::settled);
    // Friends are kept by id, so the neighbour must exist in the realm before he can be looked up
    // by name here.
    game.server.edit("anna",
        [](practice::PlayerState& anna) { anna.part<practice::FriendsState>().friends.insert(anna.realm->find("Commodore Reed")->id); });
    logIn();
    chooseSite(tradeHouse);
    std::int64_t money = player().getMoney();
    int price = at(tradeHouse)->getMoneyConsume();
    int level = at(tradeHouse)->getLevel();
    choose("Upgrade");
    ASSERT_TRUE(at(tradeHouse)->isUpgrading());
    // The trade house goes on earning.
    EXPECT_NEAR(static_cast<double>(player().getMoney()), static_cast<double>(money - price), 1000);
    expectSameWhileNothingEnds();
    int end = at(tradeHouse)->getBuildCompleteTime();
    choose("Ask friends");
    pass(10);
    ASSERT_TRUE(waitFor("Commodore Reed helped with your building: Trade House."));
    // The help has to bring the end forward by more than 30 seconds, which the mere passing of
    // time can't do, as the end is a fixed moment.
    EXPECT_LT(at(tradeHouse)->getBuildCompleteTime(), end - 30);
    expectSameWhileNothingEnds();
    choose("Speed up");
    pay("Skip");
    EXPECT_EQ(at(tradeHouse)->getLevel(), level + 1);
    expectSameWhileNothingEnds();
}

TEST_P(BuildingStory, WhatIsLackingIsBoughtAndAMineBecomesAnotherOne)
{
    // With so little oil the first "Upgrade" can't begin and leads to the offer of what is
    // lacking.
    game.server.edit("anna", [](practice::PlayerState& state) { state.resources[practice::PlayerState::Oil] = 5; });
    logIn();
    chooseSite(warehouse);
    choose("Upgrade");
    EXPECT_FALSE(at(warehouse)->isUpgrading());
    chooseBeside("Oil", { 490, 10 });
    chooseBeside("Crate of Oil", { 382, -65 });
    pay("Confirm");
    pressBack();
    choose("Upgrade");
    EXPECT_TRUE(at(warehouse)->isUpgrading());
    expectSameWhileNothingEnds();
    pressBack();

    openIsland();
    chooseSite(freeSite);
    choose("Metal Mine (you have 1)");
    choose("Build");
    ASSERT_TRUE(at(freeSite));
    pass(4);
    ASSERT_TRUE(runUntil([] { return at(freeSite)->getLevel() == 1; }));
    expectSameWhileNothingEnds();
    std::int64_t coins = player().getHonourCoinNum();
    chooseSite(freeSite);
    choose("Convert");
    chooseBeside("Oil Well (you have 1)", { 360, -130 });
    ASSERT_TRUE(waitFor("Convert this building for 25 doubloons?"));
    choose("Confirm");
    // The site stays the same and only the kind changes, so the building is looked up by its old
    // place.
    EXPECT_EQ(at(freeSite)->getSid(), oilWell);
    EXPECT_EQ(player().getHonourCoinNum(), coins - 25);
    expectSameWhileNothingEnds();
}

TEST_P(BuildingStory, ThePortResearchesAndMakesThings)
{
    constexpr int fireSupport = 2001;
    constexpr int bulldog = 10001;
    game.server.edit("anna", [](practice::PlayerState& state) { state.buildings[workshop] = { .sid = 9, .level = 1 }; });
    logIn();
    chooseSite(researchCentre);
    choose("#page_produce");
    choose("Double Entry");
    choose("Research");
    EXPECT_EQ(ordersOf(researchCentre).size(), 1);
    pressBack();

    chooseSite(workshop);
    choose("#page_produce");
    choose("Fire Support");
    order(3, "Make");
    // Three pieces make one order, not three.
    ASSERT_EQ(ordersOf(workshop).size(), 1);
    expectSameWhileNothingEnds();
    choose("Orders");
    chooseBeside("Fire Support x 3", { 366, -14 });
    pay("Skip");
    EXPECT_EQ(player().getPropNum(fireSupport), 3);
    expectSameWhileNothingEnds();
    pressBack();

    chooseSite(shipyard);
    choose("#page_produce");
    choose("Bulldog");
    order(10, "Build ships");
    choose("#page_produce");
    choose("Bulldog");
    enterCount(4, "Build ships");
    // The player leaves while the request is under way. The order must count all the same, which
    // the two orders below prove.
    askAndLeave(game.server, [this] { tapOn("Build ships"); });
    settle();
    ASSERT_EQ(ordersOf(shipyard).size(), 2);
    std::int64_t metal = player().getMetal();
    chooseSite(shipyard);
    choose("Orders");
    chooseBeside("Bulldog x 4", { 434, -14 });
    EXPECT_EQ(ordersOf(shipyard).size(), 1);
    EXPECT_GT(player().getMetal(), metal);
    // Counted after the four were cancelled. The ten of the first order must arrive, and not
    // fourteen.
    int ships = shipsOf(bulldog);
    pass(35);
    EXPECT_EQ(shipsOf(bulldog), ships + 10);
    expectSameWhileNothingEnds();

    // When the first of two orders is cancelled, the second begins.
    for (int count : { 30, 20 }) {
        choose("#page_produce");
        choose("Bulldog");
        order(count, "Build ships");
    }
    choose("Orders");
    chooseBeside("Bulldog x 30", { 434, -14 });
    // The order that is under way asks before it is cancelled. The waiting one above was dropped
    // without a question.
    choose("Confirm");
    expectSameWhileNothingEnds();
    EXPECT_EQ(ordersOf(shipyard).size(), 1);
    // The number from before still holds: neither the cancelled 30 nor the 20 that have just begun
    // may have been delivered.
    EXPECT_EQ(shipsOf(bulldog), ships + 10);
}

TEST_P(BuildingStory, AShipGrowsStrongerInTheLaboratoryAndStartsAgain)
{
    constexpr int bulldogSkill = 10001;
    game.server.edit("anna", [](practice::PlayerState& state) { state.buildings[0].level = 30; });
    logIn();
    int stones = player().getPropNum(ItemSid::starStone);
    openScreen("LabSkillScene");
    settle();
    choose("Upgrade"); // the button of the last skill, which is locked
    EXPECT_EQ(player().getPropNum(ItemSid::starStone), stones);
    chooseBeside("Bulldog", { 390, -70 });
    EXPECT_EQ(player().getLabSkillLevelBySid(bulldogSkill), 1);
    EXPECT_EQ(player().getPropNum(ItemSid::starStone), stones - 3);
    expectSameWhileNothingEnds();
    choose("Reset");
    // The question's button bears the same word as the one that opened it. The price is paid in
    // gems, and the three stones come back in full.
    pay("Reset");
    EXPECT_EQ(player().getLabSkillLevelBySid(bulldogSkill), 0);
    EXPECT_EQ(player().getPropNum(ItemSid::starStone), stones);
    expectSameWhileNothingEnds();
}
