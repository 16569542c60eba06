#pragma once

#include "server/Command.h"
#include "server/alliance/AllianceState.h"

#include <algorithm>

namespace practice {

// Most requests of ServerPort::alliance, and those about an alliance's notes on the map.
Commands allianceCommands();
Commands donationCommands(); // requests about donations, treasure boxes and the alliances' weekly ranking
Commands envelopeCommands();

// Called when a week is over: mails its ranking's prizes to members who didn't claim them on its last day.
void mailRankRewards(RealmState& realm, int week, int now);

// The asking player's alliance. The constructor refuses a player who has none, or a lower office than the request
// needs.
struct MemberRequest {
    explicit MemberRequest(CommandRequest& request, int office = 0);

    CommandRequest& request;
    PlayerState& player;
    RealmState& realm;
    AllianceState& alliance;
    MemberState& member;
    int now;
};

constexpr int pageSize = 10;
// Writes one page of a list: the number of pages, the number of records on this page, and each record.
template <class List, class Write> void writePage(client::IoBuffer& reply, const List& list, int page, Write write)
{
    int count = static_cast<int>(list.size());
    int first = std::clamp((page - 1) * pageSize, 0, count);
    int end = std::min(first + pageSize, count);
    reply.writeByte(std::max((count + pageSize - 1) / pageSize, 1));
    reply.writeByte(end - first);
    for (int place = first; place < end; ++place)
        write(list[static_cast<std::size_t>(place)], place);
}

// Takes a player who deletes his account out of his alliance. If he led it, another member does so
// from then on; without other members, the alliance ends.
void forgetMember(RealmState& realm, const PlayerState& player, int now);

// Carries out what a rename card does for an alliance.
void renameAlliance(CommandRequest& request, const std::string& name);

} // namespace practice
