#pragma once

#include "game/core/OrderSender.h"

// One order about the player's titles:
//   make<TittleHandler>()->useOneTittle(sid);
class TittleHandler : public engine::Object, public OrderSender {
public:
    void useOneTittle(int sid);
    // The player hasn't asked for anything here, and hears nothing of it.
    static void someTittleTimeOut();

    void action(client::ActionEvent& event) override;
};
