/*
 * Compares what rewards promise with what they add to a player, and checks which changes of honour
 * coins and gems are queued as news. The two task tests read a stock by its reward name before and
 * after an order is finished, and work with the difference. The later tests change a currency by
 * paying or winning, then look at the stock and at the news separately, because a gain may raise
 * the one without showing in the other.
 */
#include "sample/LoadedPlayer.h"

#include "client/ClientHelpers.h"
#include "common/Pushes.h"
#include "common/ServerPort.h"
#include "game/task/TaskAward.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/task/Task.h"
#include "server/activities/TreasureIsland.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/HonourCoins.h"
#include "server/tasks/TasksState.h"
#include "stage/ServerGuest.h"

using namespace practice;

namespace {

class RewardsTest : public LoadedPlayer {
protected:
    // How much the player has of a reward with this name in the static data
    std::int64_t stockOf(const std::string& name)
    {
        // The position of a name in this list is its index in state.resources, so "metal" reads
        // resources[0] and "gem" reads resources[5]. Reordering the list would compare the wrong
        // stocks.
        static constexpr const char* resources[] { "metal", "oil", "silicon", "uranium", "money", "gem" };
        constexpr std::string_view prop = "sample_prop_name_", general = "sample_general_";
        if (name.starts_with(prop))
            return state.props[std::atoi(name.c_str() + prop.size())];
        // state.exp starts again with each level, so the needs of the levels already passed are
        // added. Otherwise an order that lifts the player a level would seem to take experience
        // away. Honour below works the same way with its own table.
        if (name == "sample_general_exp")
            return state.exp + sumBelow("level_exps", state.level);
        if (name == "sample_general_honour")
            return state.reputation + sumBelow("honors", state.reputationLevel);
        const auto* resource = std::ranges::find(resources, name.substr(general.size()));
        EXPECT_NE(resource, std::end(resources)) << name;
        return state.resources[static_cast<std::size_t>(resource - resources)];
    }

private:
    static std::int64_t sumBelow(const char* table, int level)
    {
        std::int64_t sum = 0;
        // Entry i leads from level i + 1 to the next one. Level 1 therefore adds nothing, and
        // level 3 adds entries 0 and 1.
        for (int i = 0; i + 1 < level; ++i)
            sum += Catalog::shipped().rules("roleFactory").at(table, i);
        return sum;
    }
};

} // namespace

TEST_F(RewardsTest, EveryTaskBringsWhatItShows)
{
    for (int level : { 1, 25, 70 }) {
        state.level = level;
        load();
        for (const auto& [sid, data] : Catalog::shipped().all("taskFactory")) {
            if (data.text("award").empty())
                continue;
            // The fields come in threes with the reward's name first, so shown[i] belongs to
            // fields[3 * i].
            const std::vector<std::string>& fields = TaskFactory::instance()->getSample<Task>(sid)->getAward();
            const std::vector<TaskAward> shown = TaskAward::listOf(fields);
            // A full copy, put back after each task, so that the gains and level-ups of one order
            // don't change what the next one brings.
            const PlayerState before = state;
            std::vector<std::int64_t> stocks;
            for (std::size_t i = 0; i < shown.size(); ++i)
                stocks.push_back(stockOf(fields[3 * i]));
            state.part<TasksState>().daily.current = sid;
            finishOrder(state);
            for (std::size_t i = 0; i < shown.size(); ++i) {
                const std::int64_t brought = stockOf(fields[3 * i]) - stocks[i];
                // Experience is shown with all its digits, the other rewards in the form of
                // getLongNumString. The comparison is between the texts that a player reads, not
                // between numbers.
                const bool isWhole = fields[3 * i] == "sample_general_exp";
                EXPECT_EQ(shown[i].amount, isWhole ? std::to_string(brought) : str_kit::getLongNumString(brought))
                    << fields[3 * i] << " of task " << sid << " at level " << level;
            }
            state = before;
        }
    }
}

// A day's orders have to help a player of any level, not only a beginner.
TEST_F(RewardsTest, ADaysOrdersBringATwentiethOfALevelAtLeast)
{
    constexpr int orders = 5, usualStars = 3;
    for (int level : { 10, 25, 50, 70, 99 }) {
        state = PlayerState::ofLevel(level, client::currentTimeSeconds());
        // counted is a double to keep the average exact. If no task matched, 0 / 0 would give NaN,
        // and the check below would fail instead of passing unnoticed.
        double experience = 0, counted = 0;
        for (const auto& [sid, data] : Catalog::shipped().all("taskFactory")) {
            if (data.number("type") != 4 || data.number("star") != usualStars)
                continue;
            const std::int64_t before = stockOf("sample_general_exp");
            state.part<TasksState>().daily.current = sid;
            finishOrder(state);
            experience += static_cast<double>(stockOf("sample_general_exp") - before);
            ++counted;
        }
        // The need of the level at which the player began, even if the orders have lifted him
        // since. If it is 2000, five orders have to bring 100 together, so 20 each on average.
        const int needed = Catalog::shipped().rules("roleFactory").at("level_exps", level - 1);
        EXPECT_GE(orders * experience / counted, needed / 20.0) << level;
    }
}

TEST_F(RewardsTest, HonourCoinsFlyUpWhenTheyAreSpent)
{
    constexpr int owned = 50, price = 20;
    state.resources[PlayerState::HonourCoins] = owned;
    // Takes away the news gathered so far, so that the push found below comes from the payment.
    state.takeNews(state.clock);
    payHonourCoins(state, price);
    // 30 coins are left and 50 are asked for. The refusal must not take any, which the last check
    // of the stock confirms.
    EXPECT_THROW(payHonourCoins(state, owned), Refusal);
    std::vector<Push> news = state.takeNews(state.clock);
    // Reading the type byte moves the payload on, which is why the push isn't const. The search
    // stops at the match, so its next reads give the gain flag and then the amount.
    auto coins = std::ranges::find_if(news, [](Push& push) { return push.payload.readByte() == NewsPush::HonourCoins; });
    ASSERT_NE(coins, news.end());
    EXPECT_FALSE(coins->payload.readBoolean()) << "a gain";
    EXPECT_EQ(coins->payload.readInt(), price);
    EXPECT_EQ(state.resources[PlayerState::HonourCoins], owned - price);
}

TEST_F(RewardsTest, OnlyThePriceOfADrawFliesUp)
{
    // More is won than paid, so adding both up in the news would give 4 instead of -21.
    constexpr int price = 21, won = 25;
    state.resources[PlayerState::Gems] = price;
    state.news = {};
    state.payGems(price);
    giveWon(state, { { RewardType::Gems, won } });
    EXPECT_EQ(state.news.gems, -price);
    EXPECT_EQ(state.resources[PlayerState::Gems], won);
}

// The wheel still turns when the game hears of its prize, and the swimmer is still on his way.
TEST_F(RewardsTest, GemsWonOnAFreeWheelOrOnTheTreasureIslandDontFlyUp)
{
    constexpr int stage = 200, squareBeforeTheBeach = 27;
    World world;
    ServerGuest guest(world);
    PlayerState& anna = guest.player();
    std::int64_t& gems = anna.resources[PlayerState::Gems];
    client::IoBuffer spin;
    spin.writeByte(47);
    spin.writeInt(stage);
    const std::int64_t before = gems;
    guest.ask(ServerPort::activity, spin.unread()); // begins the round
    // A turn may bring something other than gems, so the wheel is turned until their number
    // changes. The spending state is reset before each turn, and a refusal ends the test instead
    // of looping on.
    while (gems == before) {
        anna.part<LotteryState>().spending.spentBefore = -stage;
        anna.part<LotteryState>().spending.claimed.clear();
        ASSERT_EQ(guest.ask(ServerPort::activity, spin.unread()), "");
    }
    EXPECT_EQ(anna.news.gems, 0);

    const std::int64_t won = gems;
    anna.part<TreasureIslandState>().cell = squareBeforeTheBeach;
    ASSERT_EQ(guest.ask(ServerPort::activity, "\x34\x01"), "");
    EXPECT_GT(gems, won);
    EXPECT_EQ(anna.news.gems, 0);
}
