#pragma once

#include "common/ServerPort.h"
#include "game/alliancebattle/AllianceFight.h"
#include "game/core/OrderSender.h"

#include <functional>

class FleetChoicer;

// What members do for the battle over the islands. Each request has its own handler: make<AllianceFightHandler>()->donate(sid,
// count). The server then pushes the changes to all members.
class AllianceFightHandler : public engine::Object, public OrderSender {
public:
    void donate(int sid, int count); // gives the player's own ships to the alliance's pool
    void produce(AllianceFight::Building building, int sid, int count);
    // Finishes the order for gems. If the order is done already, the player is only told so.
    void produceGemConsumer(AllianceFight::Building building, const engine::Ref<Product>& product);
    // Asks for the ships on the alliance's island. If `isQuiet` is set, the player can go on meanwhile.
    void askForGarrison(bool isQuiet = false);

    void attack(int island, const FleetChoicer& ships); // shows the battle if somebody defends the island
    void fillUp(); // fills the garrison from the pool
    void setAutoFull(bool isAutoFull);
    void withdraw(int island);

    // Sets the function that hears whether the server has carried out the order.
    void setAnswered(std::function<void(bool isDone)> answered) { m_answered = std::move(answered); }
    void action(client::ActionEvent& event) override;

private:
    void read(int action, client::IoBuffer& reply) const;

    std::function<void(bool isDone)> m_answered;
    bool m_isQuiet = false;
    int m_sid = 0; // kind of the ships that the player gives to his alliance
    int m_count = 0;
};
