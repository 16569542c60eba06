#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Claims the reward for a stage of "Spending pays". The prize of a stage with a wheel is shown once the wheel stands still.
class UseGFAwardHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;

    // `answer` gets the stage's reward, or none if the order fails.
    explicit UseGFAwardHandler(engine::Callback<const Awards&> answer)
        : m_answer(std::move(answer))
    {
    }
    bool getUseGFAwardActivityAward(int stageGems);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<const Awards&> m_answer;
};
