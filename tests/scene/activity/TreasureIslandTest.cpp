#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/TreasurIslandHandler.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Openable.h"
#include "scene/AnimationLayer.h"
#include "scene/DialogBase.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <random>

using engine::make;
using practice::PlayerState;
using practice::TreasureIslandState;
using testing::Contains;
using testing::Not;

namespace {

class TreasureIslandTest : public PlayerStage {
protected:
    static constexpr engine::Point die { 72, 80 }, goldDie { 192, 80 };

    TreasureIslandTest()
    {
        edit([](TreasureIslandState& state) { state.dice = 5; });
        make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
        EXPECT_TRUE(runUntil([] { return EfficientPromotionsHandler::find(TreasurIslandManager::type); }));
    }
    ~TreasureIslandTest() override { EfficientPromotionsHandler::m_promotionArray.clear(); }

    void edit(const std::function<void(TreasureIslandState&)>& change)
    {
        game.server.edit("anna", [&](PlayerState& anna) { change(anna.treasureIsland); });
    }
    void openIsland()
    {
        openScreen("TreasurIslandScene");
        settle();
    }
    // The gold die shows a 1 as long as nothing else is chosen.
    void swimOne()
    {
        tap(goldDie);
        settle();
        choose("Throw");
        pass(3.3f);
    }
    void closePane()
    {
        ASSERT_TRUE(waitFor("Tap anywhere to close"));
        settle();
        tap({ 20, 20 });
        pass(1);
    }
    static TreasurIslandManager& island() { return *ActivityManager::find<TreasurIslandManager>(); }
};

} // namespace

TEST_F(TreasureIslandTest, TheSwimmerMeetsWhatLiesOnHisSquare)
{
    edit([](TreasureIslandState& state) {
        state.cell = 20; // before the gold die
        state.goldDice = 3;
        state.wishes = 2;
    });
    openIsland();
    swimOne();
    closePane();
    EXPECT_EQ(island().getGlodCraps(), 3) << "one thrown, one found";
    EXPECT_THAT(texts(), Contains("Wishes: 2")) << "they wait for a treasure";

    swimOne(); // to a chest
    closePane();
    EXPECT_THAT(texts(), Not(Contains("Wishes: 2")));
    const auto owned = player().getResource(5) + player().getResource(1) + player().getResource(4);
    swimOne(); // to money
    closePane();
    hearNews();
    EXPECT_GT(player().getResource(5) + player().getResource(1) + player().getResource(4), owned);
    EXPECT_EQ(island().getGlodCraps(), 1);
    EXPECT_EQ(island().getCurGridIndex(), 23);
}

TEST_F(TreasureIslandTest, TheTunnelLeadsToItsOtherEnd)
{
    edit([](TreasureIslandState& state) { state.cell = 9; });
    openIsland();
    swimOne();
    EXPECT_EQ(island().getCurGridIndex(), 17);
    EXPECT_THAT(texts(), Contains("Through the tunnel, 7 squares ahead!"));
}

TEST_F(TreasureIslandTest, TheMarketSellsOneThing)
{
    game.server.edit("anna", [](PlayerState& anna) { anna.give({ AwardObj::Gems, 50000 }); });
    edit([](TreasureIslandState& state) { state.cell = 13; });
    openIsland();
    hearNews();
    swimOne();
    ASSERT_TRUE(waitFor("The island's market"));
    settle();
    choose("Buy");
    choose("Confirm");
    EXPECT_THAT(texts(), Contains("Bought"));
    EXPECT_THAT(texts(), Contains("Hands full"));
    EXPECT_THAT(texts(), Not(Contains("Buy")));
}

TEST_F(TreasureIslandTest, ARefusedThrowCostsNothingAndTheDieCanBeThrownAgain)
{
    openIsland();
    game.server.misbehave(practice::Fault::Refuse, 1, 1020);
    tap(die);
    settle();
    choose("Confirm");
    EXPECT_EQ(island().getCraps(), 5);
    tap(die);
    settle();
    EXPECT_EQ(island().getCraps(), 4);
}

TEST_F(TreasureIslandTest, RefusedHandsComeBack)
{
    edit([](TreasureIslandState& state) { state.cell = 3; });
    openIsland();
    swimOne();
    ASSERT_TRUE(waitFor("Choose your hand"));
    settle();
    game.server.misbehave(practice::Fault::Refuse, 1, 1020);
    const engine::Point rock { 144, 320 };
    tap(rock);
    settle();
    choose("Confirm");
    for (int round = 0; round < 100 && countEvents(TreasurIslandManager::eventHands) == round; ++round) {
        tap(rock);
        settle(0.2f);
        pass(3);
        if (island().getHands().isWon)
            return closePane();
    }
    FAIL() << "nobody loses that often";
}

TEST_F(TreasureIslandTest, WhenItEndsDuringAThrowTheScreenWaitsForWhatItBrings)
{
    edit([](TreasureIslandState& state) { state.cell = 21; });
    openIsland();
    tap(goldDie);
    settle();
    choose("Throw");
    EfficientPromotionsHandler::find(TreasurIslandManager::type)->setTime(client::currentRectifiedTimeSeconds());
    pass(2);
    EXPECT_THAT(texts(), Contains("Treasure island"));
    pass(3);
    closePane();
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Treasure island")));
}

TEST_F(TreasureIslandTest, TheBestSwimmersGetTheirPrizesByMail)
{
    edit([](TreasureIslandState& state) {
        state.laps = 100;
        state.lapAt = client::currentTimeSeconds();
    });
    openIsland();
    EXPECT_THAT(texts(), Contains("Rank 1"));
    game.server.edit("anna", [](PlayerState& anna) {
        anna.realm->calendar.begunAt -= 1000; // into the pause
        anna.realm->advance(client::currentTimeSeconds() + 1);
    });
    logInAnew();
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Treasure island")));
    game.server.edit(
        "anna", [](PlayerState& anna) { EXPECT_EQ(std::ranges::count(anna.mails, "Treasure island", &practice::MailState::title), 1); });
}

// Dice, hands, purchases, refusals and cut lines: what the game knows is always what opening the board anew would tell.
TEST_F(TreasureIslandTest, TheGameAndTheServerNeverDisagree)
{
    std::mt19937 chance(7);
    auto draw = [&chance](int limit) { return static_cast<int>(chance() % static_cast<unsigned>(limit)); };
    game.server.edit("anna", [](PlayerState& anna) {
        anna.give({ AwardObj::Gems, 100000 });
        anna.treasureIsland.dice = anna.treasureIsland.goldDice = 300;
    });
    openIsland();
    for (int i = 0; i < 300; ++i) {
        const auto& offers = island().getMarketItemArray();
        const int thing = draw(20);
        if (thing > 0 && draw(6) == 0)
            game.server.misbehave(practice::Fault::Refuse, 1, 1020);
        if (thing == 0)
            logInAnew();
        else if (thing < 6)
            make<TreasurIslandHandler>()->requestMora(1 + draw(3));
        else if (thing < 9 && !offers.empty())
            make<TreasurIslandHandler>()->requestMarketItem(*offers[static_cast<std::size_t>(draw(static_cast<int>(offers.size())))]);
        else
            make<TreasurIslandHandler>()->useGoldCraps(draw(7));
        ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
        hearNews();
        for (int second = 0; thing == 0 && second < 12; ++second)
            settle(0.5f); // the board asks when its throw is over
        Global::globalListenerList->change(nullptr, DialogBase::eventCloseDialogs);
        const TreasurIslandManager& here = island();
        edit([&](TreasureIslandState& there) {
            EXPECT_EQ(std::tuple(here.getCraps(), here.getGlodCraps(), here.getCurGridIndex(), here.getWishesTimes(), here.getCurCount()),
                std::tuple(there.dice, there.goldDice, there.cell, there.wishes, there.laps + 1))
                << i;
        });
        if (HasFailure())
            return;
    }
}
