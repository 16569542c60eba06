/*
 * Carries out what happens to alliances and their members, from founding and joining to offices
 * and experience. As a rule a function changes the state first and then tells the games through
 * AllianceNews, so that the pushes can carry the new values; players who aren't online get a mail
 * instead. join is the centre: found leads to it if there is a leader, accept does so directly,
 * and invite through accept. join and accept check neither for room nor for an existing
 * membership, so the caller must have settled both.
 */
#include "server/alliance/AllianceActs.h"

#include "common/AllianceLimits.h"
#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/Catalog.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Wars.h"
#include "server/alliancewar/WarChest.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

// Tells whether there was an entry to remove, so that a caller can keep quiet if nothing has
// changed.
template <class List> bool removePlayer(List& list, int playerId)
{
    return std::erase_if(list, [playerId](const auto& entry) { return entry.playerId == playerId; }) > 0;
}

} // namespace

std::vector<PlayerState*> readersOf(RealmState& realm, const AllianceState& alliance)
{
    std::vector<PlayerState*> readers;
    // Members whom the realm can't find are left out, just as those whom the server has invented.
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past != Past::Stranger)
            readers.push_back(&realm.changeable(*player));
    return readers;
}

void mail(RealmState& realm, int playerId, const Notice& notice, int now)
{
    if (const PlayerState* reader = realm.find(playerId); reader && reader->past != Past::Stranger)
        deliver(realm.changeable(*reader), MailState::notice(notice.title, notice.text, now));
}

void mailAbsent(RealmState& realm, int playerId, const Notice& notice, int now)
{
    if (const PlayerState* reader = realm.find(playerId); reader && !realm.isPlayed(*reader))
        mail(realm, playerId, notice, now);
}

std::string nameOf(const RealmState& realm, int playerId)
{
    const PlayerState* player = realm.find(playerId);
    return player ? player->name : std::string();
}

// An alliance's skill replaces the player's own level under the same sid and isn't added to it:
// with 3 of his own and 5 from the alliance the result is 5.
std::map<int, int> skillsFor(const PlayerState& player)
{
    std::map<int, int> levels = player.skills;
    if (const AllianceState* alliance = player.realm->part<AlliancesState>().of(player.id))
        for (const auto& [sid, skill] : alliance->skills)
            levels[sid] = skill.level;
    return levels;
}

AllianceState& found(RealmState& realm, const NewAlliance& wish, int now)
{
    AlliancesState& alliances = realm.part<AlliancesState>();
    // The counter goes up before it is used, so the first alliance gets id 1, and the key in the
    // map equals the alliance's id.
    AllianceState& alliance = alliances.all[++alliances.lastId];
    alliance.id = alliances.lastId;
    alliance.name = wish.name;
    alliance.banner = wish.banner;
    if (const PlayerState* leader = realm.find(wish.leader)) {
        join(realm, alliance, *leader, { .type = AllianceEventState::Founded, .info = wish.name }, now);
        // join has just put the founder into the empty list of members, so he is the first. He
        // enters without an office, which is why it is set here.
        alliance.members.front().office = Leader;
    }
    return alliance;
}

void withdraw(RealmState& realm, AllianceState& alliance, int playerId, int now)
{
    // Does nothing if the player hasn't asked, so join and forgetMember can call it for one
    // alliance after the other without needless pushes.
    if (removePlayer(alliance.requests, playerId))
        AllianceNews(realm, alliance, now).tellName(AlliancePush::RequestGone, nameOf(realm, playerId));
}

// Also mails the player, since his game hears nothing else of the refusal.
void turnAway(RealmState& realm, AllianceState& alliance, int playerId, int now)
{
    // Without this check a player who never asked, or who has taken back his request, would get a
    // mail of refusal.
    if (!alliance.hasAsked(playerId))
        return;
    withdraw(realm, alliance, playerId, now);
    mail(realm, playerId,
        { "No place in " + alliance.name, alliance.name + " doesn't take you in this time. Others will be glad to have you." }, now);
}

void ask(RealmState& realm, AllianceState& alliance, const PlayerState& player, int now)
{
    if (alliance.hasAsked(player.id))
        return;
    // Requests are numbered across all alliances, so a number stands for one request in the whole
    // realm.
    alliance.requests.push_back({ ++realm.part<AlliancesState>().lastRequest, player.id, now });
    AllianceNews(realm, alliance, now).tellRequest(alliance.requests.back());
}

// A limit counts only if its flag is set. With needsLevel and level 20, a player of level 19 has
// to ask and one of level 20 gets in. A full alliance welcomes nobody, whatever its rules say.
bool isWelcome(const AllianceState& alliance, const PlayerState& player)
{
    const JoinRuleState& rules = alliance.joinRules;
    return rules.isAutomatic && alliance.room() > 0 && (!rules.needsLevel || player.level >= rules.level)
        && (!rules.needsPower || player.fightScore >= rules.power);
}

void join(RealmState& realm, AllianceState& alliance, const PlayerState& player, AllianceEventState event, int now)
{
    // Whoever joins has no more use for his other invitations and requests. Invitations vanish
    // silently from all alliances, while withdraw tells each other alliance in which he had asked.
    for (auto& [id, other] : realm.part<AlliancesState>().all) {
        removePlayer(other.invitations, player.id);
        if (id != alliance.id) // members of the player's new alliance get another push, about the new member
            withdraw(realm, other, player.id, now);
    }
    removePlayer(alliance.requests, player.id);
    // The log names the founder as the one who acts. Anybody else who joins is the passive one,
    // since `player` may already hold the name of the officer who accepted or invited him.
    bool isFounder = event.type == AllianceEventState::Founded;
    alliance.members.push_back({ .id = player.id, .seenAt = now });
    realm.part<AlliancesState>().changedHomes.insert(player.cell);
    const bool isNew = event.at == 0;
    if (isNew)
        event.at = now;
    (isFounder ? event.player : event.passive) = player.name;
    // The event must have its time and the new member's name by now, because the log gets it as it
    // stands here.
    alliance.note(event);
    AllianceNews news(realm, alliance, now);
    news.tellMember(alliance.members.back());
    if (!isFounder) // the founder gets his alliance as the answer to his request
        realm.push(player, pushOf(ClientPort::alliance, AlliancePush::Welcome, [&](IoBuffer& push) { news.write(push, player); }));
    tellChest(realm, alliance, player);
    if (isNew && !isFounder)
        greetMember(realm, alliance.id, player, now);
}

void accept(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now)
{
    // If the rules let the player in, `by` is empty and the mail names no officer.
    const std::string reason = by.empty() ? "" : by + " has accepted your request. ";
    join(realm, alliance, player, { .type = AllianceEventState::Accepted, .player = by }, now);
    mailAbsent(realm, player.id, { "Welcome to " + alliance.name, reason + "You belong to the alliance now." }, now);
}

void invite(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now)
{
    // Request and invitation together are consent from both sides. If the alliance is full, the
    // player gets an ordinary invitation, which he can accept once there is room.
    if (alliance.hasAsked(player.id) && alliance.room() > 0)
        return accept(realm, alliance, player, by, now);
    // Drops an older invitation first, so that the alliance holds one for each player, with the
    // latest sender and time.
    removePlayer(alliance.invitations, player.id);
    alliance.invitations.push_back({ player.id, by, now });
    realm.push(player, pushOf(ClientPort::news, NewsPush::AllianceInvitation, [](IoBuffer&) {}));
}

bool isInvited(const RealmState& realm, int playerId)
{
    return std::ranges::any_of(realm.part<AlliancesState>().all,
        [playerId](const auto& entry) { return std::ranges::count(entry.second.invitations, playerId, &InvitationState::playerId) > 0; });
}

void tellNewName(RealmState& realm, const PlayerState& player, int now)
{
    // Builds the writer of a push about an id and the new name. The id is captured by value
    // because the inner function is still used after the outer one has returned.
    auto idAndName = [&player](int id) {
        return [&player, id](IoBuffer& push) {
            push.writeInt(id);
            push.writeUtf(player.name);
        };
    };
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all) {
        AllianceNews news(realm, alliance, now);
        if (alliance.find(player.id))
            news.tellAll(pushOf(ClientPort::news, NewsPush::MemberName, idAndName(player.id)));
        // Envelopes are searched by the new name, so this finds them only if the sender's name in
        // them has been changed before.
        if (std::ranges::count(alliance.envelopes, player.name, &EnvelopeState::sender) > 0)
            news.tellEnvelopes();
        for (const RequestState& request : alliance.requests)
            if (request.playerId == player.id)
                news.tell(AlliancePush::RequestRenamed, idAndName(request.id));
    }
}

void appoint(RealmState& realm, AllianceState& alliance, MemberState& member, int office, int now)
{
    // The office is the index into this table, so it must lie between 0 and 2; callers check what
    // a game has sent.
    static constexpr const char* offices[] { "an ordinary member", "a deputy", "the leader" };
    member.office = office;
    AllianceNews(realm, alliance, now).tellOffice(member);
    mailAbsent(realm, member.id,
        { "Your office in " + alliance.name,
            "From now on you are " + std::string(offices[office]) + " of the alliance " + alliance.name + "." },
        now);
    if (office == Leader)
        askNewLeader(realm, alliance, member.id, now);
}

void addExp(RealmState& realm, AllianceState& alliance, int exp, int now)
{
    // `exp` holds what has been gained since the last level, not the total. If the table began
    // with 100 and 150, an alliance of level 1 with 260 would pay 100 for level 2 and 150 for
    // level 3, and keep 10. At the highest level the rest just piles up.
    const Template& rules = Catalog::shipped().rules("roleFactory");
    alliance.exp += exp;
    for (int need = rules.at("allianceExp", alliance.level - 1); alliance.level < AllianceLimits::highestLevel && alliance.exp >= need;
         need = rules.at("allianceExp", alliance.level - 1)) {
        alliance.exp -= need;
        ++alliance.level;
        alliance.note({ .type = AllianceEventState::LevelUp, .at = now, .info = std::to_string(alliance.level) });
    }
    AllianceNews(realm, alliance, now).tellLevel();
}

void addSkillExp(RealmState& realm, AllianceState& alliance, int sid, int exp, int now)
{
    const Template& data = *Catalog::shipped().find("skillFactory", sid);
    // Makes an entry for a skill that the alliance has had no experience in so far.
    SkillState& skill = alliance.skills[sid];
    skill.exp += exp;
    // Here the table is indexed by the level itself, not by level - 1 as in addExp. The greatest
    // level is tested first, so that the table isn't read for a level beyond it.
    while (skill.level < data.number("maxLevel") && skill.exp >= data.at("expArray", skill.level)) {
        skill.exp -= data.at("expArray", skill.level);
        ++skill.level;
        // This event has no person in it: `player` carries the skill's sid and `info` its new
        // level, both as text.
        alliance.note(
            { .type = AllianceEventState::SkillUp, .at = now, .player = std::to_string(sid), .info = std::to_string(skill.level) });
    }
    AllianceNews(realm, alliance, now).tellSkill(sid);
}

void countPoints(RealmState& realm, AllianceState& alliance, int playerId, int points, int now)
{
    // The player must be a member, since the result of the search is used without a check.
    MemberState& member = *alliance.find(playerId);
    // Each counter gets the full amount: 10 points raise all four of the member's counters and the
    // alliance's by 10.
    for (int* counter : { &member.today, &member.week, &member.month, &member.total, &alliance.points })
        *counter += points;
    AllianceNews(realm, alliance, now).tellDonations(member);
}

} // namespace practice
