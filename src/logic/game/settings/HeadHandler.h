#pragma once

#include "game/core/OrderSender.h"

// Sends the head and the frame that the player wants to be seen with:
//  make<HeadHandler>()->useHead(sid);
class HeadHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventHead = 2072;
    static constexpr int eventFrame = 2073;

    void useHead(int sid);
    void useFrame(int sid);

    void action(client::ActionEvent& event) override;

private:
    void use(int command, int sid);
};
