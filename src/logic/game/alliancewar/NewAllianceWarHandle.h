#pragma once

#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Questions and orders about the alliances' war. Each request has its own handler: make<NewAllianceWarHandle>()->getRankData().
// The answers change the NewAllianceWarManager, which also names the events.
class NewAllianceWarHandle : public engine::Object, public OrderSender {
public:
    void initAllianceData(); // asks for the data with which the war's screen then opens
    void flushAllianceData(); // asks for newer data while the war's screen is open
    void getNewAllianceWarBuddle(); // asks whether the player can enrol himself or his alliance
    void enrollAllianceWarHandle();
    void enrollPlayer(const FleetPreset& fleets); // enrols the player with copies of these ships
    void getFightDataByRounds(int round);
    void getRankData();
    void get_remain_player_num_now();
    // Opens the report of a fight, with "won" and "lost" as this alliance sees them. The second function opens it without a way
    // to share it.
    void getFightReportById(int allianceId, int reportId, int round);
    void getFightReportById_noShared(int allianceId, int reportId, int round);

    void action(client::ActionEvent& event) override;

private:
    void answered(int action, client::IoBuffer& reply);

    Asker m_asker;
    int m_round = 0;
};
