/*
 * Covers the ships that members give to their alliance and the refits ordered from that stock.
 * Gifts come from the giver's own ships and raise the alliance's stock; a refit takes bulldogs out
 * of it and later brings bulwarks in. The tests change the server's state and set a news flag
 * where the client has to notice, or act through the screens and AllianceFightHandler. After each
 * such step hearAll must run before the stock or the texts are read, since stock only looks at the
 * client's copy.
 */
#include "game/alliancebattle/AllianceFightHandler.h"
#include "sample/island/Island.h"
#include "scene/alliancebattle/AllianceFightShipsScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "stage/PlayerStage.h"
#include "stage/SecondGame.h"

using namespace engine;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr int titan = 10009;
constexpr int bulldog = 10001, bulwark = 10002; // a bulwark is made of a bulldog

// The player leads an alliance to which a second player belongs.
class AllianceShipsTest : public PlayerStage {
protected:
    AllianceShipsTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        game.server.addAccount("captain", "captain", { "Captain Young" }, practice::PlayerState::captain);
        logIn("admiral");
    }
    // Waits for the answers, and for the pushes that follow them.
    void hearAll()
    {
        hearNews();
        settle();
    }
    // Gives bulldogs in the name of whoever is logged in, who must own that many.
    void give(int count)
    {
        make<AllianceFightHandler>()->donate(bulldog, count);
        hearAll();
    }
    static int stock(int sid) { return AllianceFight::own()->getAllianceFleetNum(sid); }
};

} // namespace

TEST_F(AllianceShipsTest, OnceAKindIsGoneTheNextOneIsChosen)
{
    AllianceFightShipsScene::create()->slideIn();
    settle();
    choose("Titan");
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        admiral.ships.erase(titan);
        // The flag makes the server send the changed ships; without it the open screen would still
        // count the titans.
        admiral.news.troops = true;
    });
    hearAll();
    choose("Give ships");
    // Any other kind will do, so only the start of the question is compared. The number has to
    // begin at 1 again.
    EXPECT_THAT(texts(), Contains(testing::StartsWith("Give 1 ")));
}

// Ships on guard can't be given away, although other screens count them among the player's ships.
TEST_F(AllianceShipsTest, ShipsOnGuardStayAndAreNamed)
{
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        // These 7 must be named apart from the titans that can be given.
        admiral.defence = { { .sid = titan, .count = 7, .slot = 0 } };
        admiral.news.defence = true;
    });
    hearAll();
    AllianceFightShipsScene::create()->slideIn();
    settle();
    choose("Titan");
    EXPECT_THAT(texts(), Contains("The alliance has 0 of these. On guard at your port: 7."));
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        // Only the guard is left now, so the screen opened next has nothing to offer and must say
        // why.
        admiral.ships.clear();
        admiral.news.troops = true;
    });
    hearAll();
    AllianceFightShipsScene::create()->slideIn();
    settle();
    EXPECT_THAT(texts(), Contains("All your ships are on guard or at sea."));
}

TEST_F(AllianceShipsTest, WhoGivesShipsFindsHimselfInTheRanking)
{
    AllianceFightShipsScene::create()->slideIn();
    settle();
    int owned = player().getIsland()->getFleetNumBySid(titan);
    choose("Titan");
    // The number starts at 1, so one tap makes the 2 that the question, the stock and the log show
    // below.
    tap({ 500, 128 }); // adds one more ship
    choose("Give ships");
    EXPECT_THAT(texts(), Contains("Give 2 x Titan to your alliance? They won't come back."));
    choose("Confirm");
    hearAll();
    EXPECT_EQ(player().getIsland()->getFleetNumBySid(titan), owned - 2);
    EXPECT_EQ(stock(titan), 2);
    EXPECT_THAT(texts(), Contains("The alliance has 2 of these."));

    choose("Log");
    hearAll();
    EXPECT_THAT(texts(), Contains("Admiral Practice has given Titan x2."));
    choose("Ranking");
    hearAll();
    EXPECT_THAT(texts(), IsSupersetOf({ "Admiral Practice", "2", "1 / 1" }));
    choose("Details");
    hearAll();
    EXPECT_THAT(texts(), IsSupersetOf({ "Given by Admiral Practice so far", "Titan" }));
    expectSameAfterNewLogin();
}

TEST_F(AllianceShipsTest, EachOrderBringsItsShipsOnce)
{
    // The captain stays connected throughout, to show that another member's game receives the same
    // ships.
    SecondGame captain(game.server, "captain");
    give(10);
    open("AllianceRefitBuilding");
    auto order = [this] {
        make<AllianceFightHandler>()->produce(AllianceFight::Refit, bulwark, 3);
        hearAll();
        // A failed ASSERT in here leaves only the lambda, not the test.
        ASSERT_NE(AllianceFight::own()->getOrder(AllianceFight::Refit), nullptr);
    };
    order();
    // Each order turns 3 bulldogs into 3 bulwarks: the 10 given fall to 7 and then to 4, while the
    // bulwarks rise to 3 and then to 6.
    EXPECT_EQ(stock(bulldog), 7);
    std::int64_t gems = player().getGemNum();
    tap({ 511, 767 }); // asks to hurry the order
    settle();
    int price = 0;
    for (const std::string& text : texts())
        std::sscanf(text.c_str(), "Skip the wait for %d gem", &price);
    EXPECT_GT(price, 0);
    choose("Skip");
    hearAll();
    EXPECT_EQ(player().getGemNum(), gems - price);
    EXPECT_EQ(stock(bulwark), 3);
    // An order equal to the one just hurried must still count as a new one and bring its own 3
    // ships.
    order(); // orders the same ships again at once
    captain.live(40); // seconds, within which the second order ends
    hearAll();
    EXPECT_EQ(stock(bulwark), 6);
    EXPECT_EQ(stock(bulldog), 4);
    EXPECT_EQ(captain.belongings()["alliance ship " + std::to_string(bulwark)], 6);
    Belongings before = belongingsOf(player());
    logIn("admiral"); // logInAnew would cut the captain's connection, too
    EXPECT_EQ(differences(before, belongingsOf(player())), "");
}

TEST_F(AllianceShipsTest, OnlyOfficersGiveOrders)
{
    game.server.edit("captain", [](practice::PlayerState& state) {
        // Exactly the 10 that he gives below; this and the loss of his office are set before he
        // logs in.
        state.ships[bulldog] = 10;
        state.realm->part<practice::AlliancesState>().of(state.id)->find(state.id)->office = 0;
    });
    logIn("captain");
    give(10);
    open("AllianceRefitBuilding");
    choose("Refit");
    choose("Bulwark");
    choose("Refit"); // the button, not the tab
    EXPECT_THAT(texts(), Contains("Only the leader and the deputies can do that."));
    // The server refuses, even if the player's game sends the order.
    make<AllianceFightHandler>()->produce(AllianceFight::Refit, bulwark, 1);
    hearAll();
    EXPECT_EQ(AllianceFight::own()->getOrder(AllianceFight::Refit), nullptr);
    // A refused order must not take bulldogs from the stock either.
    EXPECT_EQ(stock(bulldog), 10);
}
