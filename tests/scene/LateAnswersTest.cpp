/*
 * Opens a question about a price, changes what it was based on while it stands open, and then
 * confirms it. The gems must stay as they were: an item that has arrived is used instead, or the
 * purchase is dropped with a notice. Gems are counted after the change and before the answer, so a
 * difference would show what the confirmation has cost.
 */
#include "common/ItemSid.h"
#include "game/alliance/Alliance.h"
#include "sample/campaign/Challenge.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "scene/fleet/FleetSetting.h"
#include "scene/map/WorldScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

#include <functional>

using engine::make;

namespace {

// Questions that were asked in another state of things than they are answered in
class LateAnswersTest : public PlayerStage {
protected:
    LateAnswersTest() { logIn("admiral", practice::PlayerState::veteran); }
};

} // namespace

TEST_F(LateAnswersTest, WhatHasComeWhileItsPriceWasReadIsUsedInsteadOfGems)
{
    constexpr int crateOfMetal = 1101;
    const struct {
        int sid;
        std::function<void()> ask;
        const char* question;
        // How many of the item remain after the answer. One is given below, so 0 means that
        // confirming used it up, and 1 that it is still held.
        int left = 0;
    } offers[] = {
        { ItemSid::surveyOrders,
            [this] {
                director.getRunningScene()->addChild(WorldScene::create());
                settle();
                tap({ 320, 300 });
            },
            "Moving your island costs" },
        { ItemSid::fireSupport,
            [this] {
                AllianceChallengeScene::create(12001)->slideIn();
                settle();
                tapOn("Buy and use");
            },
            "use it at once", 1 }, // goes only with the fight
        { ItemSid::leadersMedal,
            [this] {
                open("PlayerInfoScene");
                tap({ 525, 350 });
            },
            "a leader's medal" },
        { crateOfMetal,
            [this] {
                open("UsePropBorder", make<engine::String>("metal").get());
                tap({ 533, 700 }); // the first "Buy and use"
            },
            "use it at once" },
    };
    for (const auto& [sid, ask, question, left] : offers) {
        game.server.edit("admiral", [sid = sid](practice::PlayerState& admiral) {
            admiral.props.erase(sid);
            admiral.resources[practice::PlayerState::Metal] = 0;
        });
        // The new login makes the game see that the item is gone, so that it asks about gems at
        // all.
        logInAnew();
        ask();
        settle();
        EXPECT_THAT(texts(), testing::Contains(testing::HasSubstr(question)));
        game.server.edit("admiral", [sid = sid](practice::PlayerState& admiral) { admiral.addProp(sid, 1); });
        // Has to come before the answer: the game learns of the item here, while the question is
        // still open.
        hearNews();
        const std::int64_t gems = player().getGemNum();
        choose("Confirm");
        hearNews();
        EXPECT_EQ(std::pair(player().getGemNum(), player().getPropNum(sid)), std::pair(gems, left)) << question;
    }
}

TEST_F(LateAnswersTest, EnergyThatHasComeBackMeanwhileIsntBought)
{
    // Takes away as much as there is, so the energy is 0 and the single point added later is what
    // makes the purchase needless.
    player().decrEnergy(player().getEnergy());
    FleetSetting::buyEnergy(1);
    choose("Buy energy"); // instead of the rations in his bag
    player().addEnergy(1);
    const std::int64_t gems = player().getGemNum();
    choose("Confirm");
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems);
    EXPECT_TRUE(waitFor("You have enough energy again."));
}

TEST_F(LateAnswersTest, NobodyPaysForSupportAgainstAnEnemyWhomOthersHaveBeaten)
{
    constexpr int stage = 12001;
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.props.erase(ItemSid::fireSupport); });
    logInAnew();
    AllianceChallengeScene::create(stage)->slideIn();
    settle();
    choose("Buy and use");
    // Set directly in the game's own alliance after the question has been asked, as if another
    // member had won meanwhile.
    Alliance::own()->getChallenge(stage)->setProgress(Challenge::beaten);
    const std::int64_t gems = player().getGemNum();
    choose("Confirm");
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems);
    EXPECT_TRUE(waitFor("This enemy has already been beaten."));
}
