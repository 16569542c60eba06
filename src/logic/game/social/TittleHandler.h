#pragma once

#include "game/core/OrderSender.h"

// One order about the player's titles:
//   make<TittleHandler>()->useOneTittle(sid);
class TittleHandler : public engine::Object, public OrderSender {
public:
    void useOneTittle(int sid);
    // Tells the server that a title has ended. The player hasn't asked for that, so he isn't told of a failure.
    static void someTittleTimeOut();

    void action(client::ActionEvent& event) override;
};
