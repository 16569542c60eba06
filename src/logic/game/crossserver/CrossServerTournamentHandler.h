#pragma once

#include "common/ServerPort.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Sends what the player does in the tournament between servers: make<CrossServerTournamentHandler>()->bet(id, gems). The answer
// changes the player's CrossServerTournament.
class CrossServerTournamentHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventFleets = 1341; // comes by changeI: 1 if the player has just enrolled, 0 if he has changed his fleets
    static constexpr int eventBets = 1342;
    static constexpr int eventRewardClaimed = 1343; // comes by changeI: 0 for the bets, 1 for the place

    void saveFleets(const FleetPreset& attack, const FleetPreset& defence);
    void bet(int challengerId, int gems);
    void claimReward(bool isForRank);
    // Tells the server whether there are reports of the qualifying round that the player hasn't seen. Nobody waits for the
    // answer.
    void setPreliminariesIconVisible(bool isVisible);

    void action(client::ActionEvent& event) override;

private:
    FleetPreset m_attack; // fleets that the server is asked to save
    FleetPreset m_defence;
};
