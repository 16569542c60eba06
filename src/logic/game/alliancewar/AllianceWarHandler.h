#pragma once

#include "game/core/OrderSender.h"

#include <functional>

// Orders and questions about what an alliance has for its wars. The answers change AllianceWar, which also names the events.
class AllianceWarHandler : public engine::Object, public OrderSender {
public:
    void donateResource(); // makes the player's next donation of the day
    void exChangeProp(int propSid); // buys a prop in the alliance's shop
    // Calls `arrived` with the answer, but not if the question fails.
    void getAllianceTechBuildingBriefInfoFromServer(std::function<void()> arrived = {});
    void sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(int sid, int points);

    void action(client::ActionEvent& event) override;

private:
    void answered(int action, client::IoBuffer& reply);
    void exchanged(int propSid);

    std::function<void()> m_arrived;
    int m_donateCount = 0; // number of the player's donations today before this one
};
