/*
 * Finds out whose looks have changed and tells those who see them. tellNewLooks builds three
 * strings for each player, for home, face and strength, and compares them with the ones kept in
 * the realm's looks since the last call; each string that differs has its own circle to tell. The
 * first call only fills looks. followNewName works apart from this: it replaces an old name where
 * voyages and areas have stored it.
 */
#include "server/player/Looks.h"

#include "server/Area.h"
#include "server/alliance/AllianceNews.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/WarState.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/KingNews.h"
#include "server/friends/FriendsState.h"
#include "server/sea/Sea.h"
#include "server/tournament/Tournament.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

using client::IoBuffer;

// The player's home as his own map shows it, and the alliances with which his alliance is at war.
std::string homeOf(const Sea& sea, RealmState& realm, const PlayerState& player)
{
    IoBuffer home;
    sea.writeOwner(home, player, player);
    const AllianceState* alliance = realm.part<AlliancesState>().of(player.id);
    // tellNewLooks only compares this text, so it need not be readable. As the alliance's own id
    // comes first, the sum of both ids tells its enemies apart: 4 followed by 11 means a war with
    // 7.
    home.writeInt(alliance ? alliance->id : 0);
    for (const WarState& war : realm.part<AllianceBattlesState>().wars)
        if (alliance && std::ranges::count(war.alliances, alliance->id) > 0)
            home.writeInt(war.alliances[0] + war.alliances[1]);
    return std::string(home.unread());
}

LookState lookOf(const Sea& sea, RealmState& realm, const PlayerState& player)
{
    return { .home = homeOf(sea, realm, player),
        .face = player.name + "," + std::to_string(player.headSid) + "," + std::to_string(player.frameSid),
        .strength = std::to_string(player.level) + "," + std::to_string(player.fightScore) };
}

// Tells the player's new looks or power to the members of his alliance, and to the alliances that he has asked to join.
void tellMembers(RealmState& realm, const PlayerState& player)
{
    // All alliances are searched, since the player can be a member of one and have requests
    // waiting in others.
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all) {
        const AllianceNews news(realm, alliance, realm.clock);
        if (const MemberState* member = alliance.find(player.id))
            news.tellMember(*member);
        for (const RequestState& request : alliance.requests)
            if (request.playerId == player.id)
                news.tellRequest(request);
    }
}

// Tells the player's new name and portrait to his friends, and to whoever has an event or a request for help from him.
void tellFriends(World& world, std::size_t realm, const PlayerState& player)
{
    world.eachPlayer(realm, [&](PlayerState& other) {
        FriendsState& lists = other.part<FriendsState>();
        // The |= keeps a mark that another player's change has already set.
        lists.hasNewFriends |= lists.friends.contains(player.id);
        lists.hasNewEvents |= std::ranges::count(lists.events, player.id, &FriendEventState::from) > 0;
        for (const HelpState& request : lists.requests)
            if (request.from == player.id)
                lists.newRequests.push_back(request);
    });
}

// Changes name and portrait in lists that keep players as they were when they enrolled.
void followFace(RealmState& realm, const PlayerState& player)
{
    for (auto& [id, war] : realm.part<HegemonyState>().wars)
        for (HegemonyFighterState& fighter : war.teams[HegemonyWarState::Own].fighters)
            if (fighter.id == player.id) {
                fighter.name = player.name;
                fighter.headSid = player.headSid;
                fighter.frameSid = player.frameSid;
            }
    followFinalist(realm, player);
}

} // namespace

void tellNewLooks(World& world, std::size_t realm)
{
    RealmState& state = *world.realms[realm];
    const Sea sea(world, realm);
    // This has to be asked before the loop, which fills looks.
    const bool isFirst = state.looks.empty();
    // The set is emptied even at the first call, so homes that changed before it are not told
    // later.
    const std::set<int> homes = std::exchange(state.part<AlliancesState>().changedHomes, {});
    if (!isFirst)
        sea.tellIslands({ homes.begin(), homes.end() }, nullptr);
    world.eachPlayer(realm, [&](const PlayerState& player) {
        const LookState look = lookOf(sea, state, player);
        // The new look is stored before any comparison, so each change is told once. A player
        // without an entry gets an empty look as his former one.
        const LookState before = std::exchange(state.looks[player.id], look);
        if (isFirst)
            return;
        // This comes before the test for a new player, so that his island is told as well: his
        // home differs from the empty text.
        if (look.home != before.home)
            sea.tellIslands({ player.cell }, nullptr);
        // lookOf puts two commas into each face, so an empty one can only come from a missing
        // entry.
        if (before.face.empty()) // the player has only just come
            return;
        if (look.face != before.face) {
            tellFriends(world, realm, player);
            followFace(state, player);
        }
        if (look.strength != before.strength)
            tellMembers(state, player);
        // The king's looks matter as a whole, so a change in any of the three strings is enough.
        const bool isNew = look.home != before.home || look.face != before.face || look.strength != before.strength;
        if (isNew && player.id == state.part<CrownState>().king)
            tellKing(state, state.clock);
    });
}

void followNewName(RealmState& realm, const PlayerState& player, const std::string& before)
{
    const Renaming renaming { player, before };
    // Voyages of other players carry copies of the name too, so all whom the realm has met are
    // searched and not just the player himself.
    for (PlayerState* other : realm.met()) {
        for (VoyageState& voyage : other->voyages) {
            // A voyage concerns the player if it starts from his cell, or if it goes there and its
            // islandSid is 0.
            if (voyage.source != player.cell && (voyage.target != player.cell || voyage.islandSid != 0))
                continue;
            renaming.follow(voyage.owner);
            renaming.follow(voyage.targetName);
            // The voyage is marked by its id, so that the news of its holder includes it.
            other->news.voyages.insert(voyage.id);
        }
        // An area sets this function only if it stores names for a player; the others are passed
        // over.
        for (const Area* area : areas)
            if (area->player.renamed)
                area->player.renamed(*other, renaming);
    }
    // Names kept for the whole realm are replaced once, after the loop over the players.
    for (const Area* area : areas)
        if (area->realm.renamed)
            area->realm.renamed(realm, renaming);
}

} // namespace practice
