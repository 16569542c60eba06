#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Sends the player's ship to another port on the old sea chart.
class ShippingHandler : public engine::Object, public OrderSender {
public:
    explicit ShippingHandler(engine::Callback<> refused)
        : m_refused(std::move(refused))
    {
    }
    void sendShippingRequestToServerWithTargetShippingPortSid(int portSid);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_refused;
};
