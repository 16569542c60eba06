/*
 * Sends an answer or a claim, and handles both replies in one place. The two share a command and
 * an action id and differ in the byte that follows, so action goes by m_rewards instead, which
 * receiveReward fills before it sends.
 */
#include "game/activity/QuestionnaireHandler.h"

#include "common/ServerPort.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "scene/AwardPane.h"

namespace {

constexpr int questionnaire = 24;
enum Kind { Claim = 1, Submit };

client::IoBuffer requestOf(Kind kind)
{
    client::IoBuffer payload = command(questionnaire);
    payload.writeByte(kind);
    return payload;
}

} // namespace

void QuestionnaireHandler::submitAnswer(int question, const std::string& answer)
{
    client::IoBuffer payload = requestOf(Submit);
    payload.writeInt(question);
    payload.writeUtf(answer);
    order(ServerPort::activity, payload, questionnaire);
}

void QuestionnaireHandler::receiveReward(std::vector<AwardObj> rewards)
{
    // Kept here until the server agrees, since action shows these and reads no awards from the
    // reply.
    m_rewards = std::move(rewards);
    order(ServerPort::activity, requestOf(Claim), questionnaire);
}

void QuestionnaireHandler::action(client::ActionEvent& event)
{
    // After a refusal m_done isn't called and the list isn't asked for again.
    if (!event.reply())
        return tellFailure(event);
    AwardPane::showPictures(m_rewards);
    m_done();
    if (!m_rewards.empty()) // the list of what is on leaves out a questionnaire whose reward is taken
        engine::make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
}
