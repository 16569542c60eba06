/*
 * Checks what becomes of a question to the server when its answer is lost, refused, or comes after
 * the player has left the screen. Tests plant faults in the test server with misbehave, ask
 * through the game's handlers or screens, and let time run until the game gives the question up.
 * They then look at the texts shown, the screens open, or whether the player is still the same
 * object. A fault hits the next fitting reply, so earlier answers must be in before it is planted.
 */
#include "game/core/Questions.h"
#include "common/ServerPort.h"
#include "dialogs/CustomLayer.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "game/mail/EmailHandler.h"
#include "game/shop/QuartermasterHandler.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/map/WorldSearchScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancebattle/Islands.h"
#include "stage/AskAndLeave.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <functional>

using engine::make;

namespace {

class QuestionsTest : public PlayerStage {
protected:
    // Counts only screens that are there to stay: other children of the scene aren't CustomLayers,
    // and a closing one can still be a child for a while.
    std::ptrdiff_t countScreens() const
    {
        return std::ranges::count_if(director.getRunningScene()->getChildren(), [](const engine::Ref<engine::Node>& child) {
            const auto* layer = engine::as<CustomLayer>(child);
            return layer && !layer->isClosing();
        });
    }
};

} // namespace

// If the answer to a question is lost, the game needn't log in again, since a question changes nothing on the server.
TEST_F(QuestionsTest, WhoOnlyLooksStaysLoggedInWhenTheAnswerIsLost)
{
    const std::function<void()> looks[] = {
        [] { make<ChargeDartHandler>()->flushChargeDartManList(); },
        [] { make<ChargeDartHandler>()->getFleetInfo(1); },
        [] { make<ChargeDartHandler>()->getTargetInfo(1); },
        [] { make<ChargeDartHandler>()->getGoodsListFromServer(false); },
        [] { make<ChargeDartHandler>()->getFigthReportList(); },
        [] { make<QuartermasterHandler>()->getQuartermasterProps(); },
        [] { make<QuartermasterHandler>()->getHonourShopProps(); },
        [] { make<CrossServerChallengeHandler>()->getChallengeData(); },
        [] { make<CampaignHandler>()->askTearState(21); },
        [] { make<EmailHandler>()->getEmailContent(make<Email>()); },
    };
    // Only compared, never followed: an unchanged address is taken as the sign that nobody has
    // logged in again.
    const Player* before = Global::player.get();
    // One lost reply for each look, so that none of them is answered.
    game.server.misbehave(practice::Fault::LoseReply, static_cast<int>(std::size(looks)));
    for (const auto& look : looks)
        look();
    pass(11);
    // All the questions run out of time, but the player is told once.
    EXPECT_EQ(std::ranges::count(texts(), Global::translate("time out")), 1);
    hearNews();
    pass(1);
    EXPECT_EQ(Global::player.get(), before);
}

TEST_F(QuestionsTest, AScreenThatStaysEmptySaysWhyItClosesAlsoAfterANewLogin)
{
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::map);
    WorldSearchScene::create()->show();
    // Waits until the reply is really lost. Otherwise the new login could come first and the fault
    // would hit another answer.
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
    logInAnew();
    pass(11);
    EXPECT_TRUE(isShown(Global::translate("time out")));
}

TEST_F(QuestionsTest, WhoseQuestionIsLostAlsoAfterANewLoginIsTold)
{
    // Returns whether the answer to `ask` was lost, which shows in the planted fault being used
    // up.
    auto lose = [this](const std::function<void()>& ask) {
        hearNews(); // otherwise the answer to an earlier question could be the one that gets lost
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::fleet);
        ask();
        return runUntil([this] { return game.server.countFaultsLeft() == 0; });
    };
    auto ask = [] { make<CampaignHandler>()->askTearState(21); };
    ASSERT_TRUE(lose(ask));
    logInAnew();
    // The same question is lost a second time, now asked quietly, and the player must still hear
    // of it.
    ASSERT_TRUE(lose([ask] { quietly(ask); })); // many screens ask in this way after a login
    pass(11);
    EXPECT_TRUE(isShown(Global::translate("time out")));
}

TEST_F(QuestionsTest, AnAnswerOpensNothingForAPlayerWhoHasLeft)
{
    static constexpr int fort = 15006;
    logIn("admiral", practice::PlayerState::veteran);
    // Gives the fort to the admiral's alliance, for the garrison screen that is opened with it
    // below.
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        practice::settle(*admiral.realm, fort, admiral.realm->part<practice::AlliancesState>().of(admiral.id)->id);
    });
    auto tapAt = [this](engine::Point place) { // what is tapped on blinks before it opens
        // Copies `place`, since the tap happens only after tapAt has returned.
        return [this, place] {
            tap(place);
            pass(0.3f);
        };
    };
    // The last question below taps on a name from this array, so it has to be filled first.
    make<CrossServerChallengeHandler>()->getChallengeData();
    ASSERT_TRUE(runUntil([] { return !CrossServerChallenge::instance().getTheChallengerAIArray().empty(); }));
    // Each entry names the screen to start from and a question whose answer opens another one on
    // top.
    const struct {
        const char* screen;
        std::function<void()> ask;
    } questions[] = {
        { "AllianceScene", [] { make<NewAllianceWarHandle>()->initAllianceData(); } },
        { "AllianceChallenge", [] { make<AllianceHandler>()->getChallengeInfo(); } },
        { "AllianceFightScene", [] { openScreen("FleetInfoBorderAlliance", make<engine::Integer>(15002).get()); } },
        { "AllianceFightScene", [] { openScreen("FleetSceneGarrisonAlliance", make<engine::Integer>(fort).get()); } },
        { "AllianceFightScene", tapAt({ 440, 200 }) },
        { "AllianceChallenge", tapAt({ 320, 480 }) },
        { "EscortMaterialScene", [] { make<ChargeDartHandler>()->getGoodsListFromServer(false); } },
        { "EfficientPromotionsScene", [] { make<The_ship_of_war_handler>()->UpdateChallengeTimes(); } },
        { "spyMainScene", [] { make<SpyHandler>()->requestFightReportList(spySystem::instance().getTheSpyArray().front()->getTheId()); } },
        { "ServerWarPer", [this] { tapOn(CrossServerChallenge::instance().getTheChallengerAIArray()[2]->name); } },
    };
    // Each question is asked twice. If the player stays, the answer adds a screen, which makes 2;
    // if he leaves before it comes, nothing may open, which makes 0.
    for (const auto& [screen, ask] : questions)
        for (bool isThere : { true, false }) {
            open(screen);
            ASSERT_EQ(countScreens(), 1) << screen;
            if (isThere)
                ask();
            else
                askAndLeave(game.server, ask);
            settle(2);
            EXPECT_EQ(countScreens(), isThere ? 2 : 0) << screen;
            // Closes what is open, so that the next round starts without screens, as the count of
            // 1 after open() requires.
            for (std::ptrdiff_t open = countScreens(); open > 0; --open) {
                pressBack();
            }
        }
}

TEST_F(QuestionsTest, WhoWantsToKnowWhereTheBossesAreIsToldWhyNobodySays)
{
    // The server answers here, but with a refusal, and the player must get a message to confirm
    // instead of nothing.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::seaBoss);
    openScreen("WorldBossTip");
    EXPECT_TRUE(waitFor("Confirm"));
}
