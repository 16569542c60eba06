#pragma once

#include "game/core/OrderSender.h"

// Orders and questions about what an alliance has for its wars. The answers change AllianceWar, which names their events.
class AllianceWarHandler : public engine::Object, public OrderSender {
public:
    void donateResource(); // the player's next donation of today
    void exChangeProp(int propSid); // from the alliance's shop
    void getAllianceTechBuildingBriefInfoFromServer();
    void sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(int sid, int points);

    void action(client::ActionEvent& event) override;

private:
    void answered(int action, client::IoBuffer& reply);
    void exchanged(int propSid);

    int m_donateCount = 0; // before this one
};
