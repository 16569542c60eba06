#pragma once

#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"
#include "scene/Asker.h"

// Questions and orders about the alliances' war. One object each: make<NewAllianceWarHandle>()->getRankData(). The answers
// change the NewAllianceWarManager, which names their events.
class NewAllianceWarHandle : public engine::Object, public OrderSender {
public:
    void initAllianceData(); // opens the war's screen
    void flushAllianceData(); // for that screen, while it is open
    void getNewAllianceWarBuddle(); // whether the war waits for the player
    void enrollAllianceWarHandle(); // the alliance, for this war
    void enrollPlayer(const FleetPreset& fleets); // the player himself, with copies of these
    void getFightDataByRounds(int round);
    void getRankData();
    void get_remain_player_num_now();
    // Opens a fight's report, and with it "won" and "lost" as this alliance sees them. The second one can't be shared again.
    void getFightReportById(int allianceId, int reportId, int round);
    void getFightReportById_noShared(int allianceId, int reportId, int round);

    void action(client::ActionEvent& event) override;

private:
    void ask(int command, int action, std::initializer_list<int> numbers = {});
    void askUnseen(int command, int action);
    void answered(int action, client::IoBuffer& reply);

    Asker m_asker;
    int m_round = 0;
};
