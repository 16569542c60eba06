#pragma once

#include "game/alliancebattle/AllianceFight.h"
#include "game/core/OrderSender.h"

// What members do for the battle over the islands. One object each: make<AllianceFightHandler>()->donate(sid, count).
//
// What it changes comes by push, to all members alike.
class AllianceFightHandler : public engine::Object, public OrderSender {
public:
    static constexpr int serverPort = 1023;

    void donate(int sid, int count); // the player's own ships, to the pool
    void produce(AllianceFight::Building building, int sid, int count);
    // Finishes this order for gems. Does nothing but say so once it is done.
    void produceGemConsumer(AllianceFight::Building building, const engine::Ref<Product>& product);
    void askForGarrison(); // of the island that the alliance holds

    void action(client::ActionEvent& event) override;

private:
    int m_sid = 0; // of what is given
    int m_count = 0;
};
