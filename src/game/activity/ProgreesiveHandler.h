#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// The way from harbour to harbour: claims a point's award, and reports that the player has gone to where its task is done. The
// points themselves change by push.
class ProgreesiveHandler : public engine::Object, public OrderSender {
public:
    void getProgreesiveActivityAward(int sid);
    void progreesiveActivityJumpFinish();
    void action(client::ActionEvent& event) override;
};
