#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Claims a stage of "Spending pays". A wheel's prize waits until it stands still.
class UseGFAwardHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;

    // Is told what the stage brings, or nothing where the server refused.
    explicit UseGFAwardHandler(engine::Callback<const Awards&> answer)
        : m_answer(std::move(answer))
    {
    }
    bool getUseGFAwardActivityAward(int stageGems);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<const Awards&> m_answer;
};
