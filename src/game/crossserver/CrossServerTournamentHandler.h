#pragma once

#include "common/ServerPort.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// One thing that the player does in the tournament between servers: make<CrossServerTournamentHandler>()->bet(id, gems). What
// comes back changes his CrossServerTournament.
class CrossServerTournamentHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventFleets = 1341; // changeI: whether he has enrolled with them
    static constexpr int eventBets = 1342;
    static constexpr int eventRewardClaimed = 1343; // changeI: 0 for the bets, 1 for the place

    void saveFleets(const FleetPreset& attack, const FleetPreset& defence);
    void bet(int challengerId, int gems);
    void claimReward(bool isForRank);
    // That there are new reports of the qualifying round, or that he has seen them. Nobody waits for the answer.
    void setPreliminariesIconVisible(bool isVisible);

    void action(client::ActionEvent& event) override;

private:
    enum Command { Fleets = 2, Bet = 4, Reward = 7, PreliminariesIcon = 8 };

    FleetPreset m_attack; // that are on their way
    FleetPreset m_defence;
};
