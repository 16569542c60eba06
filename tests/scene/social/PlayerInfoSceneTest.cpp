/*
 * Checks the offers on the player's own page: promotions with their price or missing level, and
 * skills to learn. The first test changes the client's player directly and watches the open page
 * follow. The other two prepare Anna on the server and tap twice in quick succession, which must
 * cost one price.
 */
#include "scene/social/PlayerInfoScene.h"
#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using testing::IsSupersetOf;
using testing::Not;

namespace {

using PlayerInfoSceneTest = PlayerStage;

constexpr engine::Point promote { 525, 465 }; // the button beside the rank
constexpr engine::Point promoteLeadership { 525, 350 };

} // namespace

TEST_F(PlayerInfoSceneTest, EachPromotionTellsItsPriceOrTheLevelThatIsMissing)
{
    openScreen("PlayerInfoScene");
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "1.65K gold", "50 gems, 100% sure" }));

    constexpr int medal = 2022;
    player().addProp(medal, 1);
    player().setCommanderLevel(5);
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "1.65K gold", "1 medal, 80% sure", "+10" }));

    player().setLevel(4);
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "Level 10", "Level 6" }));

    // At rank 19 the next promotion no longer asks for level 10, so that text has to go while the
    // player's level stays 4.
    player().setPlayerRank(19);
    pass(1);
    EXPECT_THAT(texts(), Not(testing::Contains("Level 10")));

    // The experience table has one entry per level, so its size is the highest level.
    player().setLevel(static_cast<int>(Player::getExpArray().size()));
    pass(1);
    EXPECT_THAT(texts(), testing::Contains("Highest level"));
}

TEST_F(PlayerInfoSceneTest, TwoTapsOnLearnPayForOne)
{
    // Static, so that the lambda below can use the number without capturing it.
    static constexpr int books = 2021, some = 100, price = 2;
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.props[books] = some; });
    logInAnew();
    scene->addChild(PlayerInfoScene::createWithSkills());
    pass(1);
    drag({ 200, 300 }, { 200, 800 });
    pass(1);
    for (int taps = 0; taps < 2; ++taps) {
        tapOn("Learn"); // the button in the last row
        pass(0.2f);
        // Checked after each tap: 100 books become 98 with the first and must still be 98 after
        // the second.
        EXPECT_EQ(player().getPropNum(books), some - price);
    }
}

TEST_F(PlayerInfoSceneTest, TwoTapsOnPromotePayForOne)
{
    static constexpr int medal = 2022;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.level = 60;
        anna.resources[practice::PlayerState::Money] = 10'000'000;
        anna.props[medal] = 2;
    });
    logInAnew();
    openScreen("PlayerInfoScene");
    pass(1);
    auto rankAndMedals = [] { return std::pair(player().getPlayerRank(), player().getPropNum(medal)); };
    const int next = player().getPlayerRank() + 1;
    // Each pair holds a button and the state that must follow. The first raises the rank and
    // leaves both medals. The second costs one medal and leaves the rank as it is.
    for (auto [button, after] : { std::pair(promote, std::pair(next, 2)), { promoteLeadership, { next, 1 } } }) {
        tap(button);
        pass(0.2f);
        EXPECT_EQ(rankAndMedals(), after);
        tap(button);
        hearNews();
        EXPECT_EQ(rankAndMedals(), after);
    }
}
