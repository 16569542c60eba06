/*
 * Finds out what others can see of a realm's players and tells those concerned when it changes.
 * tellNewLooks builds a look of three texts for each player, compares it with the one stored in
 * the realm and passes differences on to the map, the friends' lists, the alliances or the king's
 * news. The stored looks are the memory between two calls, so a change is told once. followNewName
 * works apart from that: it walks through the realm's records and replaces the old name where it
 * is kept as text.
 */
#include "server/Looks.h"

#include "server/Sea.h"
#include "server/alliance/AllianceNews.h"
#include "server/crossserver/KingNews.h"
#include "server/tournament/Tournament.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

using client::IoBuffer;

// Those who can know others; the server's own know nobody.
template <class Visit> void eachPlayer(World& world, std::size_t realm, Visit visit)
{
    for (auto& [loginName, account] : world.accounts)
        for (auto& [id, role] : account.roles)
            if (role.realm == realm)
                visit(role.state);
}

// As his own map shows it, and with whom his alliance is at war
std::string homeOf(const Sea& sea, RealmState& realm, const PlayerState& player)
{
    // The written bytes are only compared, so whatever writeOwner puts in for the player himself
    // counts as a change of his home.
    IoBuffer home;
    sea.writeOwner(home, player, player);
    const AllianceState* alliance = realm.alliances.of(player.id);
    home.writeInt(alliance ? alliance->id : 0);
    // His own id is already written, so the sum tells the enemy: alliance 7 at war with 9 adds 16,
    // and another enemy gives another sum.
    for (const WarState& war : realm.allianceBattles.wars)
        if (alliance && std::ranges::count(war.alliances, alliance->id) > 0)
            home.writeInt(war.alliances[0] + war.alliances[1]);
    return std::string(home.unread());
}

LookState lookOf(const Sea& sea, RealmState& realm, const PlayerState& player)
{
    // The three texts are kept apart because different people are told of each.
    return { .home = homeOf(sea, realm, player),
        .face = player.name + "," + std::to_string(player.headSid) + "," + std::to_string(player.frameSid),
        .strength = std::to_string(player.level) + "," + std::to_string(player.fightScore) };
}

// And where he has asked to join
void tellMembers(RealmState& realm, const PlayerState& player)
{
    for (const auto& [id, alliance] : realm.alliances.all) {
        const AllianceNews news(realm, alliance, realm.clock);
        if (const MemberState* member = alliance.find(player.id))
            news.tellMember(*member);
        for (const RequestState& request : alliance.requests)
            if (request.playerId == player.id)
                news.tellRequest(request);
    }
}

// Whoever has the player in one of his lists
void tellFriends(World& world, std::size_t realm, const PlayerState& player)
{
    eachPlayer(world, realm, [&](PlayerState& other) {
        FriendsState& lists = other.friends;
        // The flags are only ever set here, so an earlier change that has not been told yet is not
        // lost.
        lists.hasNewFriends |= lists.friends.contains(player.id);
        lists.hasNewEvents |= std::ranges::count(lists.events, player.id, &FriendEventState::from) > 0;
        for (const HelpState& request : lists.requests)
            if (request.from == player.id)
                lists.newRequests.push_back(request);
    });
}

// In the lists that keep him as he was when he enrolled
void followFace(RealmState& realm, const PlayerState& player)
{
    for (auto& [id, war] : realm.hegemony.wars)
        for (HegemonyFighterState& fighter : war.teams[HegemonyWarState::Own].fighters)
            if (fighter.id == player.id) {
                fighter.name = player.name;
                fighter.headSid = player.headSid;
                fighter.frameSid = player.frameSid;
            }
    followFinalist(realm, player);
}

} // namespace

// Compares every player of the realm with his stored look. The very first call has nothing to
// compare with and only fills the store.
void tellNewLooks(World& world, std::size_t realm)
{
    RealmState& state = *world.realms[realm];
    const Sea sea(world, realm);
    const bool isFirst = state.looks.empty();
    // Emptied on the first call too, or the next one would tell homes that changed before anybody
    // was watching.
    const std::set<int> homes = std::exchange(state.alliances.changedHomes, {});
    if (!isFirst)
        sea.tellIslands({ homes.begin(), homes.end() }, nullptr);
    eachPlayer(world, realm, [&](const PlayerState& player) {
        const LookState look = lookOf(sea, state, player);
        // A player without a stored look gets an empty one here, which the check of the face below
        // recognises.
        const LookState before = std::exchange(state.looks[player.id], look);
        if (isFirst)
            return;
        // This comes before the check for newcomers, because the map must show a new home as well.
        if (look.home != before.home)
            sea.tellIslands({ player.cell }, nullptr);
        if (before.face.empty()) // he has just come
            return;
        if (look.face != before.face) {
            tellFriends(world, realm, player);
            followFace(state, player);
        }
        if (look.strength != before.strength)
            tellMembers(state, player);
        const bool isNew = look.home != before.home || look.face != before.face || look.strength != before.strength;
        if (isNew && player.id == state.crown.king)
            tellKing(state, state.clock);
    });
}

// Records are matched by the text of the name, so this needs the name from before and must run
// after the player has got his new one.
void followNewName(RealmState& realm, const PlayerState& player, const std::string& before)
{
    auto follow = [&](std::string& name) {
        if (name == before)
            name = player.name;
    };
    for (const PlayerState* one : realm.everybody()) {
        if (one->mails.empty() && one->voyages.empty() && one->spies.hired.empty()) // an invented one, whom nobody has met
            continue;
        PlayerState& other = realm.meet(*one);
        for (SpyState& spy : other.spies.hired)
            if (spy.target == player.id && spy.targetName == before) {
                spy.targetName = player.name;
                other.spies.news.work.insert(spy.id);
            }
        for (SpyReportState& report : other.spies.reports)
            follow(report.name);
        // Strangers are left out; others hear of the convoys anew if this player has one under
        // way.
        other.escort.hasNewConvoys |= other.past != Past::Stranger && realm.convoys.of(player.id);
        for (MailState& mail : other.mails) {
            follow(mail.sender);
            follow(mail.receiver);
        }
        for (VoyageState& voyage : other.voyages) {
            // Goes on only with voyages that start at his cell, or that head for it without an
            // island's sid; in the others an equal name is left as it is.
            if (voyage.source != player.cell && (voyage.target != player.cell || voyage.islandSid != 0))
                continue;
            follow(voyage.owner);
            // He can be the sender or the target, so both names are compared.
            follow(voyage.targetName);
            other.news.voyages.insert(voyage.id);
        }
    }
    for (ConvoyRunState& run : realm.convoys.runs)
        for (EscortLossState& loss : run.losses)
            follow(loss.name);
    for (auto& [id, alliance] : realm.alliances.all) {
        for (AllianceEventState& event : alliance.log) {
            follow(event.player);
            follow(event.passive);
        }
        for (EnvelopeState& envelope : alliance.envelopes)
            follow(envelope.sender);
        for (InvitationState& invitation : alliance.invitations)
            follow(invitation.by);
        for (auto& [sid, stage] : alliance.battle.stages)
            for (StageFightState& fight : stage.fights)
                follow(fight.player);
        for (WarReportState& report : alliance.battle.warReports) {
            follow(report.player);
            // With "Ann" renamed "Eve", "Ann (Foxes)" becomes "Eve (Foxes)". The bracket in the
            // comparison keeps "Anna (Foxes)" as it is.
            if (report.enemy.starts_with(before + " (")) // his alliance
                report.enemy.replace(0, before.size(), player.name);
        }
    }
    for (IslandReportState& report : realm.allianceBattles.islands.reports)
        follow(report.leader);
    for (ChannelRecordState& record : realm.channel.records)
        follow(record.name);
    for (HegemonyReportState& report : realm.hegemony.reports)
        for (std::string& name : report.names)
            follow(name);
    for (auto& [id, leviathan] : realm.leviathans.all)
        for (StrikeState& strike : leviathan.strikes)
            follow(strike.attacker);
    for (LineState& line : realm.chat.lines) {
        follow(line.name);
        follow(line.target);
    }
    for (SharedReportState& report : realm.chat.reports)
        follow(report.line.target);
}

} // namespace practice
