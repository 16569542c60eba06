#pragma once

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

#include <string>

// Sends a request about the arena: make<ArenaHandler>()->attackPlayer(name). The answer changes the Player and his Arena.
class ArenaHandler : public engine::Object, public OrderSender {
public:
    // Asks for the player's rank, and for the players whom he can challenge.
    void getPlayerChallengeInfo();
    // Attacks a player. When the answer comes, the battle is shown.
    void attackPlayer(const std::string& name);
    void accelerated() { send(ArenaRequest::SkipWait); }
    void getChallengeAward() { send(ArenaRequest::ClaimReward); }
    void saveSetting(const FleetPreset& fleets);

    void action(client::ActionEvent& event) override;

private:
    void send(int command);
    void takeFight(client::IoBuffer& reply);
    void takeFormation(client::IoBuffer& reply);

    FleetPreset m_fleets; // the arena fleets that are being saved
};
