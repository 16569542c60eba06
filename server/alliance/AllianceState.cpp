/*
 * Searches and small rules over the stored alliances. No index leads from a player to his
 * alliance: of() walks through the alliances and their members until one matches. Searches that
 * return pointers give null on a miss, and the pointers lead into the stored data, so adding or
 * removing members can invalidate a member's pointer.
 */
#include "server/alliance/AllianceState.h"

#include "server/Catalog.h"

#include <algorithm>

namespace practice {

namespace {
constexpr std::size_t longestLog = 100;
}

MemberState* AllianceState::find(int playerId)
{
    auto found = std::ranges::find(members, playerId, &MemberState::id);
    return found == members.end() ? nullptr : &*found;
}

// The cast only reaches the search above, which changes nothing.
const MemberState* AllianceState::find(int playerId) const { return const_cast<AllianceState*>(this)->find(playerId); }

int AllianceState::officeOf(int playerId) const
{
    const MemberState* member = find(playerId);
    return member ? member->office : -1;
}

bool AllianceState::hasAsked(int playerId) const { return std::ranges::count(requests, playerId, &RequestState::playerId) > 0; }

int AllianceState::leader() const
{
    auto found = std::ranges::find(members, int(Leader), &MemberState::office);
    return found == members.end() ? 0 : found->id;
}

int AllianceState::room() const
{
    // Levels start at 1 and the table at 0, so level 1 reads entry 0.
    return Catalog::shipped().rules("roleFactory").at("allianceMember", level - 1) - static_cast<int>(members.size());
}

void AllianceState::note(AllianceEventState event)
{
    // Goes before the first entry that isn't newer, so late events still land in order: 40 put
    // into 50, 40, 30 comes before the old 40.
    auto older = std::ranges::find_if(log, [&event](const AllianceEventState& other) { return other.at <= event.at; });
    log.insert(older, std::move(event));
    // Drops the oldest entry, which can be the new one itself.
    if (log.size() > longestLog)
        log.pop_back();
}

AllianceState* AlliancesState::of(int playerId)
{
    auto found = std::ranges::find_if(all, [playerId](const auto& entry) { return entry.second.find(playerId) != nullptr; });
    return found == all.end() ? nullptr : &found->second;
}

std::string AlliancesState::nameOf(int playerId)
{
    const AllianceState* alliance = of(playerId);
    return alliance ? alliance->name : std::string();
}

AllianceState* AlliancesState::find(const std::string& name)
{
    auto found = std::ranges::find_if(all, [&name](const auto& entry) { return entry.second.name == name; });
    return found == all.end() ? nullptr : &found->second;
}

AllianceState* AlliancesState::find(int id)
{
    auto found = all.find(id);
    return found == all.end() ? nullptr : &found->second;
}

const AllianceState* AlliancesState::find(int id) const { return const_cast<AlliancesState*>(this)->find(id); }

} // namespace practice
