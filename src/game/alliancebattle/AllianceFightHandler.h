#pragma once

#include "common/ServerPort.h"
#include "game/alliancebattle/AllianceFight.h"
#include "game/core/OrderSender.h"

#include <functional>

class FleetChoicer;

// What members do for the battle over the islands. One object each: make<AllianceFightHandler>()->donate(sid, count).
//
// What it changes comes by push, to all members alike.
class AllianceFightHandler : public engine::Object, public OrderSender {
public:
    void donate(int sid, int count); // the player's own ships, to the pool
    void produce(AllianceFight::Building building, int sid, int count);
    // Finishes this order for gems. Does nothing but say so once it is done.
    void produceGemConsumer(AllianceFight::Building building, const engine::Ref<Product>& product);
    // Of the island that the alliance holds; on wish while the player goes on
    void askForGarrison(bool isQuiet = false);

    // Its strongholds
    void attack(int island, const FleetChoicer& ships); // and shows the battle, if there is one
    void fillUp(); // the garrison
    void setAutoFull(bool isAutoFull);
    void withdraw(int island);

    // Whether it was done, once that is known
    void setAnswered(std::function<void(bool isDone)> answered) { m_answered = std::move(answered); }
    void action(client::ActionEvent& event) override;

private:
    void read(int action, client::IoBuffer& reply) const;

    std::function<void(bool isDone)> m_answered;
    bool m_isQuiet = false;
    int m_sid = 0; // of what is given
    int m_count = 0;
};
