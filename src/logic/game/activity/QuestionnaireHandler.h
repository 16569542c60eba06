#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Hands in the answer to a question, or takes the reward for answering them all.
class QuestionnaireHandler : public engine::Object, public OrderSender {
public:
    // `done` is called once the server has accepted the request.
    explicit QuestionnaireHandler(engine::Callback<> done)
        : m_done(std::move(done))
    {
    }
    void submitAnswer(int question, const std::string& answer);
    void receiveReward(std::vector<AwardObj> rewards);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_done;
    std::vector<AwardObj> m_rewards; // the rewards that the current request takes
};
