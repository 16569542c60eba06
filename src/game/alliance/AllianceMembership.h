#pragma once

#include "game/alliance/Alliance.h"
#include "sample/role/PlayerPart.h"

// Whether the player belongs to an alliance. All ways into one and out of it end here: what belongs to it comes and goes.
class AllianceMembership : public PlayerPart {
public:
    static constexpr int eventNotInvited = 1228; // by any alliance
    static constexpr int eventInvited = 1229;
    static constexpr int eventInvitations = 1254; // either

    static AllianceMembership& instance() { return ofPlayer<AllianceMembership>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void joinAlliance(client::IoBuffer* buffer);
    void quitAlliance();
    static void tellInvitations(bool isInvited);

    Alliance* getAlliance() const { return m_alliance.get(); }
    // Whether an event tells that there is no alliance any more. Screens for members close on it.
    static bool hasEnded(int event);
    // Whether it tells that there is one now. What is for others closes on it.
    static bool hasBegun(int event);

private:
    void bytesReadAlliance(client::IoBuffer* buffer);

    engine::Ref<Alliance> m_alliance;
};
