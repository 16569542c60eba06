#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Claims the reward of a point on the way from harbour to harbour, and tells the server that the player has gone where the
// point's task is done. The server sends the point's new state by push.
class ProgreesiveHandler : public engine::Object, public OrderSender {
public:
    void getProgreesiveActivityAward(int sid);
    void progreesiveActivityJumpFinish();
    void action(client::ActionEvent& event) override;
};
