/*
 * Finds the players of one game server and reaches their sessions. Players come from two places in
 * the World: the accounts, and the strangers whom nobody has met, whom changeable moves into an
 * account. The lookups hand out pointers into those maps, so callers work on the stored players
 * themselves. Without a World the lists are empty, find returns null and pushes reach nobody.
 */
#include "server/RealmState.h"

#include "kit/Folded.h"
#include "server/Area.h"
#include "server/Strangers.h"
#include "server/login/Accounts.h"

#include <algorithm>

namespace practice {

const char* RealmState::name() const { return realms[m_realm].name; }

std::vector<PlayerState*> RealmState::met() const
{
    std::vector<PlayerState*> met;
    if (m_world)
        m_world->eachPlayer(m_realm, [&met](PlayerState& player) { met.push_back(&player); });
    return met;
}

std::vector<const PlayerState*> RealmState::everybody() const
{
    const std::vector<PlayerState*> known = met();
    std::vector<const PlayerState*> everybody(known.begin(), known.end());
    if (!m_world)
        return everybody;
    for (const auto& [cell, role] : m_world->strangers[m_realm])
        everybody.push_back(&role.state);
    return everybody;
}

const PlayerState* RealmState::find(int id) const
{
    std::vector<const PlayerState*> all = everybody();
    auto found = std::ranges::find(all, id, &PlayerState::id);
    return found == all.end() ? nullptr : *found;
}

// Tries the exact name, then the folded one, then former names, so a player's present name wins
// over the same name that another once had.
const PlayerState* RealmState::find(std::string_view name) const
{
    std::vector<const PlayerState*> all = everybody();
    auto found = std::ranges::find(all, name, &PlayerState::name);
    if (found == all.end()) // players write names in large or small letters as they like
        found = std::ranges::find(all, folded(name), [](const PlayerState* player) { return folded(player->name); });
    if (found == all.end())
        found = std::ranges::find_if(all, [name](const PlayerState* player) { return std::ranges::count(player->formerNames, name) > 0; });
    return found == all.end() ? nullptr : *found;
}

PlayerState& RealmState::changeable(const PlayerState& player) const
{
    if (!m_world)
        throw std::logic_error(player.name + " is alone");
    // Moves the map node instead of copying the player, so pointers from earlier lookups still
    // hold. The key changes because strangers are filed by cell, roles by id.
    if (auto stranger = m_world->strangers[m_realm].extract(player.cell)) {
        stranger.key() = player.id;
        PlayerState& met = m_world->accounts[knownStrangers].roles.insert(std::move(stranger)).position->second.state;
        // Brings the stranger up to the realm's clock, but never back behind his own.
        met.advance(std::max(met.clock, clock));
        return met;
    }
    for (auto& [name, account] : m_world->accounts)
        if (auto role = account.roles.find(player.id); role != account.roles.end())
            return role->second.state;
    throw std::logic_error(player.name + " plays on no server");
}

// The caller keeps the session alive, since the server's thread can drop it at any moment.
std::shared_ptr<Session> RealmState::sessionOf(const PlayerState& player) const
{
    // Compares addresses, so a copy of a player has no session. An account's other roles don't
    // match either.
    if (m_world)
        for (auto& [name, account] : m_world->accounts)
            if (auto session = account.session.lock(); session && session->realm == m_realm && roleOn(account, m_realm) == &player)
                return session;
    return nullptr;
}

bool RealmState::push(const PlayerState& player, const Push& push) const
{
    std::shared_ptr<Session> session = sessionOf(player);
    if (session)
        session->pushLater(push.clientPort, push.payload);
    return session != nullptr;
}

void RealmState::pushToAll(const Push& push) const
{
    for (const PlayerState* player : everybody())
        this->push(*player, push);
}

int RealmState::nextDue() const { return nextDueOfAreas(*this); }

void RealmState::advance(int now)
{
    // Areas begin while clock still has its old value and advance once it has the new one. An
    // earlier now doesn't turn the clock back.
    beginAreas(*this, now);
    clock = std::max(clock, now);
    advanceAreas(*this, now);
}

} // namespace practice
