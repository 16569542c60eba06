#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Hands in one answer, or takes the thanks for all of them.
class QuestionnaireHandler : public engine::Object, public OrderSender {
public:
    // Called once the server has agreed
    explicit QuestionnaireHandler(engine::Callback<> done)
        : m_done(std::move(done))
    {
    }
    void submitAnswer(int question, const std::string& answer);
    void receiveReward(std::vector<AwardObj> rewards);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_done;
    std::vector<AwardObj> m_rewards; // that are being taken
};
