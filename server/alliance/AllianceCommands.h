#pragma once

#include "server/Command.h"

#include <algorithm>

namespace practice {

// On ServerPort::alliance, and where the alliance's notes on the map are kept
Commands allianceCommands();
Commands donationCommands(); // with what they bring
Commands envelopeCommands();

// What the places of a week's ranking bring, to those who haven't claimed it on its last day
void mailRankRewards(RealmState& realm, int week, int now);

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

constexpr int pageSize = 10;
// A page of a list: how many there are, how many records this one has, and each of them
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

// Whoever deletes his account leaves his alliance to the next in office.
void forgetMember(RealmState& realm, const PlayerState& player, int now);

// For the card that the leader has for it
void renameAlliance(Visit& visit, const std::string& name);

} // namespace practice
