#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"

#include <string>
#include <vector>

// Takes the player out of his alliance on the server. His game learns of that with its next login.

inline void leaveAlliance(practice::PlayerState& player)
{
    std::erase_if(player.realm->part<practice::AlliancesState>().of(player.id)->members,
        [&player](const practice::MemberState& member) { return member.id == player.id; });
}

inline void leaveForOwnAlliance(practice::PlayerState& player, const std::string& name)
{
    leaveAlliance(player);
    found(*player.realm, { .name = name, .leader = player.id }, player.clock);
}
