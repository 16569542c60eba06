#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Tells the server that the player has invited friends or given his opinion in the store, and takes the reward for it.
class ShareActivityHandler : public engine::Object, public OrderSender {
public:
    explicit ShareActivityHandler(engine::Callback<> done)
        : m_done(std::move(done))
    {
    }
    void reportShare();
    void getAward(std::vector<AwardObj> awards);
    void reportGrade();
    void getGradeAward(std::vector<AwardObj> awards);
    void action(client::ActionEvent& event) override;

private:
    void send(int command, std::vector<AwardObj> awards = {});

    engine::Callback<> m_done;
    std::vector<AwardObj> m_awards; // the rewards that the current request takes
};
