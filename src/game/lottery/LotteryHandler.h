#pragma once

#include "engine/base/Callback.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Draws that the player pays for. The counts change with the answer; what he has won, its screen shows when it's time.
class LotteryHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;

    // Is told what was won, or nothing where the draw was refused.
    explicit LotteryHandler(engine::Callback<const Awards&> answer)
        : m_answer(std::move(answer))
    {
    }

    // These are false where the same draw is still on its way.
    bool drawLuck();
    bool drawLuckyLotto();
    // From the activity's lottery, or the player's own
    bool drawROA(bool isActivity);

    void action(client::ActionEvent& event) override;

private:
    bool send(int command);
    Awards readMultiplied(client::IoBuffer& reply) const;

    engine::Callback<const Awards&> m_answer;
    engine::Ref<LotteryROA_Manager> m_lottery; // also tells what was won once it's over
    bool m_isActivity = false;
};
