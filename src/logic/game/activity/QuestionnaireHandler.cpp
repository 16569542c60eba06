/*
 * Sends an answer or the claim of the reward, and handles both replies in the same way. Whether
 * m_rewards is filled tells the two apart, since action doesn't look at the kind of request.
 */
#include "game/activity/QuestionnaireHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void QuestionnaireHandler::submitAnswer(int question, const std::string& answer)
{
    order(ServerPort::activity,
        command(ActivityRequest::AboutQuestionnaire).byte(ActivityRequest::SubmitAnswer).number(question).text(answer));
}

void QuestionnaireHandler::receiveReward(std::vector<AwardObj> rewards)
{
    // The rewards are kept until the reply comes, because action shows these and reads none from
    // the reply.
    m_rewards = std::move(rewards);
    order(ServerPort::activity, command(ActivityRequest::AboutQuestionnaire).byte(ActivityRequest::ClaimForAnswers));
}

void QuestionnaireHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    AwardPane::showPictures(m_rewards);
    // On failure this isn't reached, so the owner's callback runs only after a success.
    m_done();
    if (!m_rewards.empty()) // the reward is taken, so the questionnaire has to go from the list of what is on
        engine::make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
}
