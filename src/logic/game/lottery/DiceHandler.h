#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Throws the dice of the dice board, once or ten times.
class DiceHandler : public engine::Object, public OrderSender {
public:
    struct Result {
        std::vector<int> steps; // the steps of each throw; empty if the server has refused or not answered
        std::vector<AwardObj> awards;
    };

    explicit DiceHandler(engine::Callback<const Result&> answer)
        : m_answer(std::move(answer))
    {
    }
    // Both `send…` functions return false, and send nothing, while the same request is still unanswered.
    bool sendDiceActivitySingleDiceData();
    bool sendDiceActivityTenDiceData();
    void action(client::ActionEvent& event) override;

private:
    bool send(int command);

    engine::Callback<const Result&> m_answer;
};
