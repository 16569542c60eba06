#pragma once

#include "game/alliance/Alliance.h"
#include "sample/role/PlayerPart.h"

// Whether the player belongs to an alliance. Every way into an alliance and out of it ends here, so that the chat, the
// bookmarks and the bonuses follow.
class AllianceMembership : public PlayerPart {
public:
    static constexpr int eventNotInvited = 1228; // no alliance invites the player any more
    static constexpr int eventInvited = 1229;
    static constexpr int eventInvitations = 1254; // fired after each eventInvited and eventNotInvited

    static AllianceMembership& instance() { return ofPlayer<AllianceMembership>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void joinAlliance(client::IoBuffer* buffer);
    void quitAlliance();
    static void tellInvitations(bool isInvited);

    Alliance* getAlliance() const { return m_alliance.get(); }
    // Whether an event tells that the player has no alliance any more. Screens for members close on it.
    static bool hasEnded(int event);
    // The same of this alliance: he may have another one by now, which must not get what he has written for the former one.
    static bool hasLeft(int event, int allianceId);
    // Whether an event tells that the player has an alliance now. Screens for players without one close on it.
    static bool hasBegun(int event);

private:
    void bytesReadAlliance(client::IoBuffer* buffer);

    engine::Ref<Alliance> m_alliance;
};
