#pragma once

#include "common/ServerPort.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

#include <string>

// One request about the arena: make<ArenaHandler>()->attackPlayer(name). What comes back changes the Player and his Arena.
class ArenaHandler : public engine::Object, public OrderSender {
public:
    // The player's rank, and whom he may challenge
    void getPlayerChallengeInfo();
    // The replay starts when the answer has come.
    void attackPlayer(const std::string& name);
    void accelerated() { send(SpeedUp); }
    void getChallengeAward() { send(Award); }
    void saveSetting(const FleetPreset& fleets);

    void action(client::ActionEvent& event) override;

private:
    enum Command { Info = 1, Award = 3, Attack = 4, Formation = 5, SpeedUp = 6 };

    void send(Command command);
    void takeFight(client::IoBuffer& reply);
    void takeFormation(client::IoBuffer& reply);

    FleetPreset m_fleets; // that are saved
};
