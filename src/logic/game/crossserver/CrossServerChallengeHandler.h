#pragma once

#include "common/ServerPort.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Sends an order on the ladder of all servers: make<CrossServerChallengeHandler>()->challenge(id). The answer changes the
// CrossServerChallenge, whose events tell the screens.
class CrossServerChallengeHandler : public engine::Object, public OrderSender {
public:
    void flushChallengerList(); // asks for other opponents
    void exChangeIntegrateProp(int propSid);
    void saveFleetDic(const FleetPreset& fleets);
    void challenge(int opponent);
    void getChallengeData();
    void addChallengeCount();

    void action(client::ActionEvent& event) override;

private:
    void takeExchange(client::IoBuffer& reply);
    void takeFleet();
    void showFight(client::IoBuffer& reply);

    FleetPreset m_fleets; // the fleet that the server is asked to save
};
