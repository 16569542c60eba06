#pragma once

#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Orders and questions of the bidding war. The answers change BiddingWar.
class BiddingWarHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventBid = 1743;
    static constexpr int eventRegistered = 1744;
    static constexpr int eventBriefInfo = 1752;

    void sendSetFleetSettingInfoToServer(const FleetPreset& fleet);
    void sendBetOnIslandRequestToServer(int islandId, int amount);
    void getFightReportContentFromServer(int reportId); // asks for a report and opens it
    void getAllianceWarBriefInfoFromServer();

    void action(client::ActionEvent& event) override;

private:
    Asker m_asker;
    FleetPreset m_fleet;
};
