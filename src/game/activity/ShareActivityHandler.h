#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// The thank-you for inviting friends, and that for an opinion: tells the server that the player has done it, and takes it.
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
    std::vector<AwardObj> m_awards; // that are being taken
};
