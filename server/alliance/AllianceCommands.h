#pragma once

#include "server/Command.h"

namespace practice {

// On port 1016, and where the alliance's notes on the map are kept
Commands allianceCommands();
Commands donationCommands(); // with what they bring
Commands envelopeCommands();

// The alliance of whoever asks, who needs at least this office there
struct AllianceVisit {
    explicit AllianceVisit(Visit& visit, int office = 0);

    Visit& visit;
    PlayerState& player;
    RealmState& realm;
    AllianceState& alliance;
    MemberState& member;
    int now;
};

// For the card that the leader has for it
void renameAlliance(Visit& visit, const std::string& name);

} // namespace practice
