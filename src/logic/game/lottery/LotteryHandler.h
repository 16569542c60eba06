#pragma once

#include "engine/base/Callback.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Sends a draw that the player pays for. The number of draws changes with the reply; the lottery's screen shows the prizes once
// its wheel stands still.
class LotteryHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;

    // `answer` gets the prizes, or none if the server has refused the draw.
    explicit LotteryHandler(engine::Callback<const Awards&> answer)
        : m_answer(std::move(answer))
    {
    }

    // The `draw…` functions return false, and draw nothing, while the same draw is still on its way to the server.
    bool drawLuck();
    bool drawLuckyLotto();
    // Draws from the activity's lottery, or from the player's own.
    bool drawROA(bool isActivity);

    void action(client::ActionEvent& event) override;

private:
    bool send(int command);
    Awards readMultiplied(client::IoBuffer& reply) const;

    engine::Callback<const Awards&> m_answer;
    // The lottery from which the player draws, kept since its activity can end before the answer comes.
    engine::Ref<LotteryROA_Manager> m_lottery;
    bool m_isActivity = false;
};
