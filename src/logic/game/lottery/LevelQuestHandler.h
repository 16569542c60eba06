#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Orders a draw of the lottery in which crosshairs jump from place to place on a chart.
class LevelQuestHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;

    LevelQuestHandler(engine::Callback<const Awards&> found, engine::Callback<> refused)
        : m_found(std::move(found))
        , m_refused(std::move(refused))
    {
    }
    bool sendLevelQuestRequestToServerWithTargetLevelQuestSid(int questSid);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<const Awards&> m_found;
    engine::Callback<> m_refused;
};
