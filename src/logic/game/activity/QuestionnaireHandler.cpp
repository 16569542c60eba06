#include "game/activity/QuestionnaireHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

namespace {

client::IoBuffer requestOf(int kind)
{
    client::IoBuffer payload = command(ActivityRequest::AboutQuestionnaire);
    payload.writeByte(kind);
    return payload;
}

} // namespace

void QuestionnaireHandler::submitAnswer(int question, const std::string& answer)
{
    client::IoBuffer payload = requestOf(ActivityRequest::SubmitAnswer);
    payload.writeInt(question);
    payload.writeUtf(answer);
    order(ServerPort::activity, payload, ActivityRequest::AboutQuestionnaire);
}

void QuestionnaireHandler::receiveReward(std::vector<AwardObj> rewards)
{
    m_rewards = std::move(rewards);
    order(ServerPort::activity, requestOf(ActivityRequest::ClaimForAnswers), ActivityRequest::AboutQuestionnaire);
}

void QuestionnaireHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    AwardPane::showPictures(m_rewards);
    m_done();
    if (!m_rewards.empty()) // the reward is taken, so the questionnaire has to go from the list of what is on
        engine::make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
}
