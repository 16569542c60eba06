/*
 * Sends PlayerHandler's orders to the practice server and checks both the message the player sees
 * and the numbers he is left with. One test repeats an order that is granted once, the other gives
 * orders to a player who has nothing left to reach.
 */
#include "game/main/PlayerHandler.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;

namespace {
class PlayerHandlerTest : public PlayerStage { };
} // namespace

TEST_F(PlayerHandlerTest, TheDailyHonourIsGivenOnce)
{
    const int before = player().getReputation(), honour = player().getDailyHonor();
    ASSERT_GT(honour, 0);
    // The first round brings the honour and the second just a message, so the reputation is before
    // + honour both times.
    for (const char* text : { "daily_lotto_tip_10", "reputation_reawrd_got" }) {
        make<PlayerHandler>()->getDailyHonor();
        ASSERT_TRUE(waitFor(Global::translate(text)));
        hearNews();
        EXPECT_EQ(player().getReputation(), before + honour);
    }
}

TEST_F(PlayerHandlerTest, AtTheTopNothingIsTakenForANextLevel)
{
    static constexpr int medal = 2022;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.level = 100;
        // Rank and commander level are set by the size of the game's own tables, so that no next
        // entry is left. Medals and resources are plentiful, so a lack of them can't be the reason
        // for the refusal.
        anna.rank = static_cast<int>(Player::rankUpLevelArray.size()) + 1;
        anna.commanderLevel = static_cast<int>(Player::commanderSuccessArray.size());
        anna.props[medal] = 3;
        anna.resources.fill(1'000'000'000'000);
    });
    logInAnew();
    EXPECT_FALSE(player().checkPromoteRank());
    const std::int64_t gems = player().getGemNum();
    for (auto order : { &PlayerHandler::promoteRank, &PlayerHandler::promoteLeader, &PlayerHandler::buyAndPromoteLeader }) {
        (make<PlayerHandler>().get()->*order)();
        ASSERT_TRUE(waitFor(Global::translate("not_now")));
        pass(0.5f);
        // Closes the message, so that the next round can't take it for its own answer.
        tapOn("Confirm");
        pass(0.5f);
    }
    const int rank = player().getPlayerRank();
    // The new login fetches the server's numbers, which would show a price taken there without the
    // game's knowledge.
    logInAnew();
    EXPECT_EQ(player().getPlayerRank(), rank);
    EXPECT_EQ(player().getPropNum(medal), 3);
    EXPECT_EQ(player().getGemNum(), gems);
}
