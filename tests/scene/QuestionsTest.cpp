#include "common/ServerPort.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/mail/EmailHandler.h"
#include "game/shop/QuartermasterHandler.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <functional>

using engine::make;

namespace {

class QuestionsTest : public PlayerStage { };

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
        [] { make<EmailHandler>()->getEmailContent(*make<Email>()); },
    };
    const Player* before = Global::player.get();
    game.server.misbehave(practice::Fault::LoseReply, static_cast<int>(std::size(looks)));
    for (const auto& look : looks)
        look();
    pass(11);
    EXPECT_EQ(std::ranges::count(texts(), Global::translate("time out")), 1);
    hearNews();
    pass(1);
    EXPECT_EQ(Global::player.get(), before);
}

TEST_F(QuestionsTest, WhoWantsToKnowWhereTheBossesAreIsToldWhyNobodySays)
{
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::seaBoss);
    openScreen("WorldBossTip");
    EXPECT_TRUE(waitFor("Confirm"));
}
