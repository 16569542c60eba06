#pragma once

#include "game/core/OrderSender.h"

#include <functional>

// Orders and questions about what an alliance has for its wars. The answers change AllianceWar, which names their events.
class AllianceWarHandler : public engine::Object, public OrderSender {
public:
    void donateResource(); // the player's next donation of today
    void exChangeProp(int propSid); // from the alliance's shop
    void getAllianceTechBuildingBriefInfoFromServer(std::function<void()> arrived = {}); // not called where there is no answer
    void sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(int sid, int points);

    void action(client::ActionEvent& event) override;

private:
    void answered(int action, client::IoBuffer& reply);
    void exchanged(int propSid);

    std::function<void()> m_arrived;
    int m_donateCount = 0; // before this one
};
