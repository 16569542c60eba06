/*
 * Answers the game's requests about alliances. allianceCommands maps each request to a handler,
 * which reads its arguments from the body in a fixed order, throws a Refusal if a rule forbids the
 * wish, and otherwise changes the state and writes the reply. Handlers that depend on a member's
 * office start with a MemberRequest, which finds his alliance and checks the office. Taking
 * players in is left to join and accept, which the server's own actions share. Removals go through
 * leave, strike and disband, and forgetMember uses these as well when a player is gone from the
 * realm.
 */
#include "server/alliance/AllianceCommands.h"

#include "common/AllianceTerms.h"
#include "common/ClientPort.h"
#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "kit/Folded.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/Stages.h"
#include "server/alliancebattle/Wars.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/alliancewar/WarChest.h"
#include "server/login/Accounts.h"
#include "server/ranking/RankingState.h"
#include "server/sea/MapCommands.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

// Throws instead of returning null, so that callers can go on with a reference and needn't check
// it.
AllianceState& ownAlliance(CommandRequest& request)
{
    AllianceState* alliance = request.realm().part<AlliancesState>().of(request.player().id);
    if (!alliance)
        throw Refusal("Not_have_Alliance");
    return *alliance;
}

// Finds an alliance by its name, in capital or small letters. Null if there is none.
AllianceState* findNamed(AlliancesState& alliances, const std::string& name)
{
    // The exact name comes first, so that it wins over another that differs just in capital
    // letters. The search below has to fold one name after the other.
    if (AllianceState* alliance = alliances.find(name))
        return alliance;
    auto found = std::ranges::find(alliances.all, folded(name), [](const auto& entry) { return folded(entry.second.name); });
    return found == alliances.all.end() ? nullptr : &found->second;
}

// Takes the name from the body, which moves the reading on. It has to be called once, at the point
// where the name stands among the arguments.
AllianceState& named(CommandRequest& request)
{
    AllianceState* alliance = findNamed(request.realm().part<AlliancesState>(), request.body.readUtf());
    if (!alliance)
        throw Refusal("alliance_gone");
    return *alliance;
}

// Also reads from the body. It wants a MemberRequest, so the sender's membership and office are
// settled before a name is looked up.
const PlayerState& namedPlayer(MemberRequest& at)
{
    const PlayerState* player = at.realm.find(at.request.body.readUtf());
    if (!player)
        throw Refusal("email_no_such_player");
    return *player;
}

MemberState& namedMember(MemberRequest& at)
{
    // Two refusals are possible: namedPlayer throws if nobody has this name, the line below if the
    // player exists but belongs elsewhere.
    MemberState* member = at.alliance.find(namedPlayer(at).id);
    if (!member)
        throw Refusal("alliance_member_gone");
    return *member;
}

void refuseMembers(CommandRequest& request)
{
    if (request.realm().part<AlliancesState>().of(request.player().id))
        throw Refusal("alliance_have_one");
}

// All alliances, the one with the most power first
std::vector<const AllianceState*> ranking(RealmState& realm)
{
    std::vector<std::pair<int, const AllianceState*>> byPower;
    // Works out each power once before sorting, not anew in each comparison. The time 0 will do
    // because nothing but the power is asked of AllianceNews here.
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all)
        byPower.emplace_back(AllianceNews(realm, alliance, 0).power(), &alliance);
    // Alliances of equal power keep the order in which the realm holds them, so places don't
    // change from one request to the next. Powers of 50, 80 and 50 give the order second, first,
    // third.
    std::ranges::stable_sort(byPower, std::greater(), &std::pair<int, const AllianceState*>::first);
    std::vector<const AllianceState*> ranking;
    for (const auto& [power, alliance] : byPower)
        ranking.push_back(alliance);
    return ranking;
}

// The alliance's place in the ranking by power, from 0
int rankOf(RealmState& realm, const AllianceState& alliance)
{
    std::vector<const AllianceState*> all = ranking(realm);
    // Compares addresses, not names or ids. The argument must be the alliance in the realm itself;
    // for a copy the result would be the number of alliances, one past the last place.
    return static_cast<int>(std::ranges::find(all, &alliance) - all.begin());
}

void writeRow(CommandRequest& request, const AllianceState& alliance, int place)
{
    // Places count from 0 in this code, but the lists show them from 1.
    request.reply.writeShort(place + 1);
    request.reply.writeUtf(alliance.name);
    request.reply.writeByte(static_cast<int>(alliance.members.size()));
    request.reply.writeInt(AllianceNews(request.realm(), alliance, 0).power());
    request.reply.writeBoolean(alliance.hasAsked(request.player().id));
}

void listAlliances(CommandRequest& request)
{
    int page = request.body.readUnsignedByte();
    writePage(request.reply, ranking(request.realm()), page,
        [&](const AllianceState* alliance, int place) { writeRow(request, *alliance, place); });
}

void search(CommandRequest& request)
{
    const std::string text = folded(request.body.readUtf());
    std::vector<const AllianceState*> all = ranking(request.realm());
    // The matches are gathered first because their number goes out before the rows. The search
    // stops once a page is full, and since it follows the ranking, the strongest matches are the
    // ones kept. Each row shows the place among all alliances, not among the matches.
    std::vector<int> places;
    for (std::size_t place = 0; place < all.size() && places.size() < pageSize; ++place)
        if (folded(all[place]->name).find(text) != std::string::npos)
            places.push_back(static_cast<int>(place));
    request.reply.writeByte(static_cast<int>(places.size()));
    for (int place : places)
        writeRow(request, *all[static_cast<std::size_t>(place)], place);
}

// The alliance whose name the player has typed, or the strongest one whose name contains his text.
const AllianceState& lookedFor(CommandRequest& request)
{
    const std::string text = request.body.readUtf(), part = folded(text);
    if (const AllianceState* alliance = findNamed(request.realm().part<AlliancesState>(), text))
        return *alliance;
    // An empty text is contained in every name, so without the check for it the strongest alliance
    // would be the answer to no text at all.
    for (const AllianceState* alliance : ranking(request.realm()))
        if (!part.empty() && folded(alliance->name).find(part) != std::string::npos)
            return *alliance;
    throw Refusal("alliance_gone");
}

// Tells what everybody may know of an alliance. The last flag means, for a player with an alliance, that this one is
// its enemy; for others, that they have asked to join.
void tellInfo(CommandRequest& request)
{
    const AllianceState& alliance = lookedFor(request);
    const AllianceState* own = request.realm().part<AlliancesState>().of(request.player().id);
    IoBuffer& reply = request.reply;
    reply.writeInt(alliance.id);
    reply.writeUtf(alliance.name);
    reply.writeByte(alliance.level);
    reply.writeByte(static_cast<int>(alliance.members.size()));
    // This place goes out from 0, as in tellRank, while writeRow adds 1.
    reply.writeShort(rankOf(request.realm(), alliance));
    // If the realm can't find the leader, nameOf gives an empty name, and the reply keeps its
    // form.
    reply.writeUtf(nameOf(request.realm(), alliance.leader()));
    reply.writeUtf(alliance.info);
    for (int sid : alliance.banner)
        reply.writeShort(sid);
    reply.writeBoolean(own != nullptr);
    reply.writeBoolean(own ? own->enemies.contains(alliance.id) : alliance.hasAsked(request.player().id));
}

void tellInvitations(CommandRequest& request)
{
    // Points into the alliances' own lists, which holds good because nothing is changed before the
    // reply is written.
    struct Received {
        const AllianceState* alliance;
        const InvitationState* invitation;
    };
    const PlayerState& player = request.player();
    std::vector<Received> received;
    for (const auto& [id, alliance] : request.realm().part<AlliancesState>().all)
        for (const InvitationState& invitation : alliance.invitations)
            if (invitation.playerId == player.id)
                received.push_back({ &alliance, &invitation });
    int count = static_cast<int>(received.size());
    // Rounds up, and counts one page even if there are no invitations. If pageSize were 10, 21
    // invitations would make (21 + 9) / 10 = 3 pages.
    int pages = std::max((count + pageSize - 1) / pageSize, 1);
    // The game counts pages from 1. A number out of range becomes the nearest page that exists, so
    // `first` is never negative nor past the end. With 21 invitations and pages of 10, page 3 runs
    // from 20 to 21 and has one row.
    int first = (std::clamp(request.body.readInt(), 1, pages) - 1) * pageSize;
    int end = std::min(first + pageSize, count);
    request.reply.writeInt(end - first);
    request.reply.writeInt(pages);
    for (int i = first; i < end; ++i) {
        const auto& [alliance, invitation] = received[static_cast<std::size_t>(i)];
        request.reply.writeInt(alliance->level);
        request.reply.writeUtf(alliance->name);
        request.reply.writeUtf(invitation->by);
        // Sends how long ago the invitation was made, not the time at which it was.
        request.reply.writeInt(player.clock - invitation->at);
    }
}

// All checks of the name and the body come before the payment, so a wish that is refused here
// costs nothing. The alliance is founded after the payment for the same reason turned round: no
// founding without it.
void create(CommandRequest& request)
{
    refuseMembers(request);
    PlayerState& player = request.player();
    NewAlliance wish { .name = readText(request.body, lettersOfName), .leader = player.id };
    for (int& sid : wish.banner)
        sid = request.body.readUnsignedShort();
    // Tested after the last read, so that this one check covers the name and all three parts of
    // the banner.
    if (wish.name.empty() || request.body.hasFailed())
        throw Refusal("alliance_list_scene_name_require");
    checkReadable(wish.name);
    // findNamed ignores capital letters, so "Sea Wolves" can't be founded beside "sea wolves".
    if (findNamed(request.realm().part<AlliancesState>(), wish.name))
        throw Refusal("alliance_name_taken");
    player.payMoney(Prices::alliance);
    AllianceState& alliance = found(request.realm(), wish, player.clock);
    AllianceNews(request.realm(), alliance, player.clock).write(request.reply, player);
}

void apply(CommandRequest& request)
{
    refuseMembers(request);
    const PlayerState& player = request.player();
    AllianceState& alliance = named(request);
    // Asked once and kept, because the reply and the action below must agree, and join itself
    // changes how much room there is.
    bool isTaken = isWelcome(alliance, player);
    constexpr std::size_t mostRequests = 100;
    // The hundredth request still gets in, and the next is refused. A player who is already on the
    // list passes even if it is full, since ask adds no second entry for him.
    if (!isTaken && !alliance.hasAsked(player.id) && alliance.requests.size() >= mostRequests)
        throw Refusal("join_full_tip");
    request.reply.writeBoolean(isTaken);
    if (isTaken)
        join(request.realm(), alliance, player, { .type = AllianceEventState::Accepted }, player.clock);
    else
        ask(request.realm(), alliance, player, player.clock);
}

// If there is no such request, withdraw does nothing, so a repeated wish does no harm.
void takeBack(CommandRequest& request) { withdraw(request.realm(), named(request), request.player().id, request.player().clock); }

void acceptInvitation(CommandRequest& request)
{
    refuseMembers(request);
    const PlayerState& player = request.player();
    AllianceState* alliance = request.realm().part<AlliancesState>().find(request.body.readUtf());
    // Both branches must have the same type, hence the empty iterator. It is never compared,
    // because the condition below tests for a missing alliance first.
    auto invitation = alliance ? std::ranges::find(alliance->invitations, player.id, &InvitationState::playerId)
                               : std::vector<InvitationState>::iterator();
    if (!alliance || invitation == alliance->invitations.end())
        return request.reply.writeByte(InvitationAnswer::NoLonger);
    // The invitation stays in the list, so the player can try again when somebody has left. Here
    // and above the answer is a code in the reply and not a Refusal.
    if (alliance->room() <= 0)
        return request.reply.writeByte(InvitationAnswer::Full);
    request.reply.writeByte(InvitationAnswer::Joined);
    // Copied because join removes the player's invitations from all alliances, this one included,
    // after which `invitation` points to nothing valid.
    std::string by = invitation->by;
    join(request.realm(), *alliance, player, { .type = AllianceEventState::CameInvited, .player = by }, player.clock);
}

// Removes the invitation without a word to the alliance or to the officer who sent it.
void refuseInvitation(CommandRequest& request)
{
    std::erase_if(
        named(request).invitations, [&](const InvitationState& invitation) { return invitation.playerId == request.player().id; });
}

// Puts the cell of the member's home on the list of changed ones, as join does for a newcomer.
// Members whom the realm can't find have no cell to add.
void showHomeAnew(RealmState& realm, const MemberState& member)
{
    if (const PlayerState* player = realm.find(member.id))
        realm.part<AlliancesState>().changedHomes.insert(player->cell);
}

// Removes a player from everything in which the alliance keeps its members.
void strike(RealmState& realm, AllianceState& alliance, int playerId, int now)
{
    // Has to come before the member is erased, as it needs his entry. `member` mustn't be used
    // after the next statement.
    if (const MemberState* member = alliance.find(playerId))
        showHomeAnew(realm, *member);
    std::erase_if(alliance.members, [=](const MemberState& member) { return member.id == playerId; });
    forgetDonor(realm, alliance, playerId, now);
    forgetFighter(realm, alliance, playerId, now);
    sendStageChests(realm, alliance, playerId, now);
}

// The log and the push come before strike, while the player still stands among the members.
// Callers that need his office must read it before, since his entry is gone afterwards.
void leave(RealmState& realm, AllianceState& alliance, const PlayerState& player, int now)
{
    alliance.note({ .type = AllianceEventState::Left, .at = now, .player = player.name });
    AllianceNews(realm, alliance, now).tellName(AlliancePush::MemberLeft, player.name, player.id);
    strike(realm, alliance, player.id, now);
}

void quit(CommandRequest& request)
{
    MemberRequest at(request);
    // The leader must first hand over his office or dissolve the alliance, or it would be left
    // without one.
    if (at.member.office == Leader)
        throw Refusal("alliance_leader_stays");
    leave(at.realm, at.alliance, at.player, at.now);
}

// Takes the alliance apart in a fixed order: applicants, members, the push to the games, wars, and
// last the entry in the realm. The steps before the last still use the alliance's name and its
// members, so nothing may be moved behind the erasure.
void disband(RealmState& realm, AllianceState& alliance, const PlayerState& leader, int now)
{
    // Goes through a copy because turnAway removes each request from the list over which the loop
    // would otherwise run.
    for (const RequestState& request : std::vector(alliance.requests))
        turnAway(realm, alliance, request.playerId, now);
    for (const MemberState& member : alliance.members) {
        showHomeAnew(realm, member);
        sendStageChests(realm, alliance, member.id, now);
        mailAbsent(realm, member.id,
            { alliance.name + " is no more",
                leader.name + " has dismissed the alliance " + alliance.name + ". Others will be glad to have you." },
            now);
    }
    AllianceNews(realm, alliance, now)
        .tell(
            AlliancePush::Dissolved, [](IoBuffer&) {}, leader.id);
    giveUpWars(realm, alliance, now);
    // The erasure below destroys the alliance to which the reference leads, so its id is saved for
    // the loop after it.
    int id = alliance.id;
    realm.part<AlliancesState>().all.erase(id);
    // Others may have marked this alliance as their enemy. Those that had it on their list lose
    // the entry and are told; the rest hear nothing.
    for (auto& [otherId, other] : realm.part<AlliancesState>().all)
        if (other.enemies.erase(id) > 0)
            AllianceNews(realm, other, now).tellPeace(id);
}

void dissolve(CommandRequest& request)
{
    MemberRequest at(request, Leader);
    // Looks for a war with each alliance in the realm, whichever side declared it. A mere mark as
    // an enemy doesn't hinder the dissolution.
    auto isEnemy = [&at](const auto& entry) { return areAtWar(at.realm, at.alliance.id, entry.first); };
    // The winner of a war would get no spoils from a dissolved alliance.
    if (std::ranges::any_of(at.realm.part<AlliancesState>().all, isEnemy))
        throw Refusal("declarewar_operate_limit");
    disband(at.realm, at.alliance, at.player, at.now);
}

void tellRank(CommandRequest& request) { request.reply.writeShort(rankOf(request.realm(), ownAlliance(request))); }

void tellLog(CommandRequest& request)
{
    int page = request.body.readUnsignedByte();
    writePage(request.reply, ownAlliance(request).log, page, [&](const AllianceEventState& event, int) {
        request.reply.writeByte(event.type);
        request.reply.writeInt(event.at);
        for (const std::string* text : { &event.player, &event.passive, &event.info })
            request.reply.writeUtf(*text);
    });
}

// Both texts are read before either is stored, so a body that ends too early leaves the old ones
// as they were.
void changeTexts(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    constexpr std::size_t letters = 250;
    std::string info = readText(request.body, letters);
    std::string notice = readText(request.body, letters);
    if (request.body.hasFailed())
        throw Refusal("connect server error");
    at.alliance.info = info;
    at.alliance.notice = notice;
    AllianceNews(at.realm, at.alliance, at.now).tellTexts();
}

void accept(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    const PlayerState& player = namedPlayer(at);
    // The player may have found another alliance while his request was still here. The request is
    // dropped even though the officer gets a refusal, so that it doesn't stay on the list for
    // good.
    if (at.realm.part<AlliancesState>().of(player.id)) {
        withdraw(at.realm, at.alliance, player.id, at.now);
        throw Refusal("player is have alliance");
    }
    if (!at.alliance.hasAsked(player.id))
        throw Refusal("alliance_request_gone");
    // Checked here because neither accept nor join looks whether there is room.
    if (at.alliance.room() <= 0)
        throw Refusal("join_full_tip");
    accept(at.realm, at.alliance, player, at.player.name, at.now);
}

void refuse(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    // Harmless if the player hasn't asked: turnAway then neither pushes nor mails.
    turnAway(at.realm, at.alliance, namedPlayer(at).id, at.now);
}

void refuseAll(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    // Needs the copy, as turnAway shortens the list at each step. Each applicant gets his own mail
    // this way, and the push after the loop tells the members that no request is left.
    for (const RequestState& applicant : std::vector(at.alliance.requests))
        turnAway(at.realm, at.alliance, applicant.playerId, at.now);
    AllianceNews(at.realm, at.alliance, at.now).tell(AlliancePush::NoRequests, [](IoBuffer&) {});
}

void expel(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    // A copy and not a reference, because strike erases the member's entry and his id is still
    // needed for the mail afterwards.
    const MemberState member = namedMember(at);
    // Offices rise from ordinary member over deputy to leader, so a deputy can remove just
    // ordinary members. Equal offices are refused, which also keeps anybody from removing himself.
    if (member.office >= at.member.office)
        throw Refusal("member_limit");
    std::string name = nameOf(at.realm, member.id);
    at.alliance.note({ .type = AllianceEventState::Removed, .at = at.now, .player = at.player.name, .passive = name });
    AllianceNews(at.realm, at.alliance, at.now).tellName(AlliancePush::Expelled, name); // also tells the removed member himself
    strike(at.realm, at.alliance, member.id, at.now);
    mailAbsent(at.realm, member.id,
        { "No longer in " + at.alliance.name,
            at.player.name + " has removed you from the alliance " + at.alliance.name + ". Others will be glad to have you." },
        at.now);
}

void setOffice(CommandRequest& request)
{
    constexpr int mostDeputies = 3;
    MemberRequest at(request, Leader);
    MemberState& member = namedMember(at);
    int office = request.body.readUnsignedByte();
    // The leader can't change his own office here; he loses it by naming a successor. An office
    // that the member already has is refused, so that the log and the pushes tell real changes.
    if (member.id == at.player.id || office > Leader || office == member.office)
        throw Refusal("member_limit");
    // With three deputies in office a fourth is refused. Handing over the leadership can't exceed
    // the number, because the old leader becomes an ordinary member and not a deputy.
    if (office == Deputy && std::ranges::count(at.alliance.members, int(Deputy), &MemberState::office) >= mostDeputies)
        throw Refusal("alliance_deputies_full");
    std::string name = nameOf(at.realm, member.id);
    bool isSuccessor = office == Leader;
    at.alliance.note({ .type = isSuccessor ? AllianceEventState::HandedOver : AllianceEventState::Appointed,
        .at = at.now,
        .player = at.player.name,
        .passive = name,
        .info = std::to_string(office) });
    // The successor is appointed first and the old leader steps down after him, so the alliance
    // has a leader throughout. Both are references into the list of members, which mustn't grow or
    // shrink between the two calls.
    appoint(at.realm, at.alliance, member, office, at.now);
    if (isSuccessor)
        appoint(at.realm, at.alliance, at.member, Ordinary, at.now);
}

// The strongest players without an alliance, in order of power
std::vector<const PlayerState*> candidates(RealmState& realm)
{
    constexpr std::size_t most = 50;
    std::vector<const PlayerState*> free;
    for (const PlayerState* player : realm.everybody())
        if (player->isCreated && !realm.part<AlliancesState>().of(player->id))
            free.push_back(player);
    // Players with equal power stand in the order of the general ranking.
    std::ranges::sort(free, {}, [](const PlayerState* player) { return std::pair(-player->fightScore, player->id); });
    // The minimum matters for short lists: resizing 20 players to 50 would add 30 null pointers.
    free.resize(std::min(free.size(), most));
    return free;
}

void tellCandidates(CommandRequest& request)
{
    MemberRequest at(request);
    int page = request.body.readUnsignedByte();
    writePage(request.reply, candidates(at.realm), page, [&](const PlayerState* player, int) {
        constexpr int last = 255; // greatest place in the ranking that fits into a byte
        request.reply.writeUtf(player->name);
        request.reply.writeByte(std::min(powerPlaceOf(*player), last));
        request.reply.writeShort(player->level);
        request.reply.writeInt(player->fightScore);
    });
}

void sendInvitation(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    const PlayerState& player = namedPlayer(at);
    // A player who belongs to an alliance isn't a refusal here, but is answered with false. If he
    // is free and has asked to join, invite takes him in at once, provided that there is room.
    bool isFree = !at.realm.part<AlliancesState>().of(player.id);
    request.reply.writeBoolean(isFree);
    if (isFree)
        invite(at.realm, at.alliance, player, at.player.name, at.now);
}

void changeJoinRules(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    JoinRuleState& rules = at.alliance.joinRules;
    rules.isAutomatic = request.body.readUnsignedByte() != 0;
    rules.level = request.body.readUnsignedShort();
    rules.power = request.body.readInt();
    rules.needsLevel = request.body.readBoolean();
    rules.needsPower = request.body.readBoolean();
    AllianceNews(at.realm, at.alliance, at.now).tellJoinRules();
    // The list is copied since accept removes requests from it. isWelcome is asked anew for each
    // applicant because each one taken in uses up room: with one place left and two who fit the
    // rules, the first gets it and the second stays on the list.
    for (const RequestState& applicant : std::vector(at.alliance.requests)) // the new rules may let in players who have asked to join
        if (const PlayerState* player = at.realm.find(applicant.playerId); player && isWelcome(at.alliance, *player))
            accept(at.realm, at.alliance, *player, "", at.now);
}

// Tells alliances whose enemy this one is, or with which it is at war, about its new name or banner. Wars between them go on.
void tellRivals(RealmState& realm, const AllianceState& alliance, int now)
{
    // The alliance must already bear its new name or banner when this is called, since the entries
    // are written from its present state. Marks and wars are tested separately, as an alliance can
    // be concerned by one without the other.
    for (auto& [id, other] : realm.part<AlliancesState>().all) {
        if (other.enemies.contains(alliance.id)) {
            AllianceNews(realm, other, now).tellPeace(alliance.id); // removes the entry with this alliance's old name and banner
            AllianceNews(realm, other, now).tellEnemy(alliance);
        }
        if (areAtWar(realm, id, alliance.id))
            tellWars(realm, other, now);
    }
}

void changeBanner(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    std::array<int, 3> banner {};
    for (int& sid : banner)
        sid = request.body.readUnsignedShort();
    // A body that is too short is refused before a free change is used up or gems are taken.
    if (request.body.hasFailed())
        throw Refusal("connect server error");
    // Free changes go first, and gems are asked for when none is left. With one free banner, the
    // first change costs nothing and the second the full price.
    if (at.alliance.freeBanners > 0)
        --at.alliance.freeBanners;
    else
        at.player.payGems(Catalog::shipped().rules("roleFactory").number("allianceBannerPrice"));
    at.alliance.banner = banner;
    at.alliance.note({ .type = AllianceEventState::NewBanner, .at = at.now });
    AllianceNews(at.realm, at.alliance, at.now).tellBanner();
    // The homes of all members go on the list of changed ones, not just that of the officer who
    // chose the banner.
    for (const MemberState& member : at.alliance.members)
        showHomeAnew(at.realm, member);
    tellRivals(at.realm, at.alliance, at.now);
}

void markEnemy(CommandRequest& request)
{
    MemberRequest at(request, Leader);
    const AllianceState& enemy = named(request);
    if (enemy.id == at.alliance.id)
        throw Refusal("alliance_enemy_own");
    // insert tells whether the id is new, so one call both checks for an existing mark and sets
    // it. The mark is one-sided: the other alliance's own list stays as it is.
    if (!at.alliance.enemies.insert(enemy.id).second)
        throw Refusal("alliance_enemy_known");
    at.alliance.note({ .type = AllianceEventState::NewEnemy, .at = at.now, .passive = enemy.name });
    AllianceNews(at.realm, at.alliance, at.now).tellEnemy(enemy);
}

void unmarkEnemy(CommandRequest& request)
{
    MemberRequest at(request, Leader);
    int id = request.body.readInt();
    // During a war the mark has to stay. Otherwise an id that isn't on the list is no error, and
    // the game gets its answer all the same.
    if (areAtWar(at.realm, at.alliance.id, id))
        throw Refusal("declarewar_operate_limit");
    at.alliance.enemies.erase(id);
    AllianceNews(at.realm, at.alliance, at.now).tellPeace(id, at.player.id);
    request.reply.writeInt(id);
}

// Names a note on the map as the alliance's log does.
std::string placeOf(const BookmarkState& note) { return note.name + "," + std::to_string(note.cell); }

// Compares the notes before and after a change, and logs those that are gone or have another name.
// A note is recognised by its cell. One whose type alone has changed isn't logged, nor is one that
// wasn't there before.
void logChangedNotes(MemberRequest& at, const std::vector<BookmarkState>& before)
{
    // The first number in the text tells what has happened. A note "Port" on cell 120 gives
    // "1,Port,120" when it is removed, and "3,Port,120,Harbour" when it is renamed to "Harbour".
    constexpr const char *removed = "1,", *renamed = "3,";
    for (const BookmarkState& old : before) {
        auto now = std::ranges::find(at.alliance.notes, old.cell, &BookmarkState::cell);
        bool isThere = now != at.alliance.notes.end();
        if (isThere && now->name == old.name)
            continue;
        std::string info = isThere ? renamed + placeOf(old) + "," + now->name : removed + placeOf(old);
        at.alliance.note({ .type = AllianceEventState::BookmarkChanged, .at = at.now, .player = at.player.name, .info = info });
    }
}

void addNote(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    // The braces matter: they guarantee that cell, name and type are read from left to right, as
    // they stand in the body. The arguments of an ordinary call could be read in another order.
    BookmarkState note { request.body.readInt(), readText(request.body, lettersOfBookmark), request.body.readUnsignedByte() };
    // Levels begin at 1 and the table at 0. A higher level may thus have another limit.
    const int most = Catalog::shipped().rules("objects").at("alliance_islands_location", at.alliance.level - 1);
    // Refuses a second note on the same cell, since the cell is what tells notes apart in
    // logChangedNotes.
    if (request.body.hasFailed() || std::ssize(at.alliance.notes) >= most
        || std::ranges::count(at.alliance.notes, note.cell, &BookmarkState::cell) > 0)
        throw Refusal("connect server error");
    at.alliance.notes.push_back(note);
    at.alliance.note({ .type = AllianceEventState::Bookmarked, .at = at.now, .player = at.player.name, .info = placeOf(note) });
    AllianceNews(at.realm, at.alliance, at.now).tell(AlliancePush::NewBookmark, [&](IoBuffer& push) {
        push.writeInt(note.cell);
        push.writeUtf(note.name);
        push.writeByte(note.type);
    });
}

// Changes the alliance's notes on the map, and sends the same changes to all members.
void changeNotes(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    IoBuffer changes;
    // Kept for the log, because changeBookmarks works on the alliance's own list and the old names
    // would be lost.
    const std::vector<BookmarkState> before = at.alliance.notes;
    if (!changeBookmarks(at.alliance.notes, request.body, changes))
        throw Refusal("connect server error");
    logChangedNotes(at, before);
    // Passes on the bytes that changeBookmarks has put into `changes`, so each game gets the same
    // list of changes.
    AllianceNews(at.realm, at.alliance, at.now).tell(AlliancePush::ChangedBookmarks, [&](IoBuffer& push) {
        push.write(changes.unread().data(), changes.length());
    });
}

} // namespace

// Gathers what a member's command needs. C++ initialises members in the order of their
// declaration, so `player` and `alliance` must be declared before `member` and `now`, which are
// made from them. ownAlliance throws for a player without an alliance, so the search for his entry
// does find one.
MemberRequest::MemberRequest(CommandRequest& from, int office)
    : request(from)
    , player(from.player())
    , realm(from.realm())
    , alliance(ownAlliance(from))
    , member(*alliance.find(player.id))
    , now(player.clock)
{
    // The office is a minimum: a command for deputies is open to the leader too.
    if (member.office < office)
        throw Refusal("member_limit");
}

// Serves as the area's `gone` hook. First the player's requests vanish everywhere, then he leaves
// his alliance. A leader who is its last member takes it with him; if others remain, one of them
// has to follow him in office.
void forgetMember(RealmState& realm, const PlayerState& player, int now)
{
    for (auto& [id, alliance] : realm.part<AlliancesState>().all)
        withdraw(realm, alliance, player.id, now);
    AllianceState* alliance = realm.part<AlliancesState>().of(player.id);
    if (!alliance)
        return;
    // Read before leave, which removes the player's entry and with it his office.
    const bool wasLeader = alliance->officeOf(player.id) == Leader;
    if (wasLeader && alliance->members.size() == 1)
        return disband(realm, *alliance, player, now);
    // Notes on the cell of his home go with him. This is done before leave, while the alliance is
    // still his.
    std::erase_if(alliance->notes, [&player](const BookmarkState& note) { return note.cell == player.cell; });
    leave(realm, *alliance, player, now);
    if (!wasLeader)
        return;
    // A player whom the server has invented can't lead the alliance as a player would, so he only becomes the leader if
    // nobody else is left.
    MemberState& successor = *std::ranges::max_element(alliance->members, {}, [&realm](const MemberState& member) {
        // Pairs compare their first part first: an ordinary member who is a real player, (true,
        // 0), beats an invented deputy, (false, 1). Among real players the higher office wins, and
        // with equal offices the one who stands first in the list. The list can't be empty, since
        // a sole leader was dealt with above.
        const PlayerState* heir = realm.find(member.id);
        return std::pair(heir && heir->past != Past::Stranger, member.office);
    });
    alliance->note({ .type = AllianceEventState::HandedOver,
        .at = now,
        .player = player.name,
        .passive = nameOf(realm, successor.id),
        .info = std::to_string(Leader) });
    appoint(realm, *alliance, successor, Leader, now);
}

void renameAlliance(CommandRequest& request, const std::string& name)
{
    MemberRequest at(request, Leader);
    // findNamed ignores capital letters and may therefore find this very alliance. That is allowed
    // below, so "sea wolves" can become "Sea Wolves".
    const AllianceState* namesake = findNamed(at.realm.part<AlliancesState>(), name);
    if (at.alliance.name == name)
        throw Refusal("name_unchanged");
    checkReadable(name);
    if (namesake && namesake != &at.alliance)
        throw Refusal("alliance_name_taken");
    // The charter is taken after all checks, so a name that is refused doesn't use it up.
    at.player.payProp(ItemSid::allianceCharter, 1);
    // The new name must be in place before the calls below, because they tell others about the
    // alliance as it is then.
    at.alliance.name = name;
    at.alliance.note({ .type = AllianceEventState::Renamed, .at = at.now, .player = at.player.name, .info = name });
    AllianceNews(at.realm, at.alliance, at.now).tellAll(pushOf(ClientPort::news, NewsPush::AllianceName, [&](IoBuffer& push) {
        push.writeUtf(name);
    }));
    tellIslandsOf(at.realm, at.alliance);
    // The war keeps the name of the alliance's team as a text of its own, so it has to be changed
    // as well. An alliance without such a war has no entry here.
    if (auto war = at.realm.part<HegemonyState>().wars.find(at.alliance.id); war != at.realm.part<HegemonyState>().wars.end())
        war->second.teams[HegemonyWarState::Own].name = name;
    tellRivals(at.realm, at.alliance, at.now);
}

Commands allianceCommands()
{
    // The key is the port together with the request, so the two commands for notes can stand here
    // although they come through the player's port. The list of possible enemies is the same as
    // that of all alliances, hence one handler for both.
    return {
        { { ServerPort::alliance, AllianceRequest::Create }, create },
        { { ServerPort::alliance, AllianceRequest::GetAlliances }, listAlliances },
        { { ServerPort::alliance, AllianceRequest::Search }, search },
        { { ServerPort::alliance, AllianceRequest::GetInfo }, tellInfo },
        { { ServerPort::alliance, AllianceRequest::Apply }, apply },
        { { ServerPort::alliance, AllianceRequest::TakeBackRequest }, takeBack },
        { { ServerPort::alliance, AllianceRequest::Quit }, quit },
        { { ServerPort::alliance, AllianceRequest::Dissolve }, dissolve },
        { { ServerPort::alliance, AllianceRequest::GetRank }, tellRank },
        { { ServerPort::alliance, AllianceRequest::ChangeTexts }, changeTexts },
        { { ServerPort::alliance, AllianceRequest::GetLog }, tellLog },
        { { ServerPort::alliance, AllianceRequest::Accept }, accept },
        { { ServerPort::alliance, AllianceRequest::RefuseAll }, refuseAll },
        { { ServerPort::alliance, AllianceRequest::Expel }, expel },
        { { ServerPort::alliance, AllianceRequest::SetOffice }, setOffice },
        { { ServerPort::alliance, AllianceRequest::Refuse }, refuse },
        { { ServerPort::alliance, AllianceRequest::GetCandidates }, tellCandidates },
        { { ServerPort::alliance, AllianceRequest::Invite }, sendInvitation },
        { { ServerPort::alliance, AllianceRequest::GetInvitations }, tellInvitations },
        { { ServerPort::alliance, AllianceRequest::AcceptInvitation }, acceptInvitation },
        { { ServerPort::alliance, AllianceRequest::RefuseInvitation }, refuseInvitation },
        { { ServerPort::alliance, AllianceRequest::MarkEnemy }, markEnemy },
        { { ServerPort::alliance, AllianceRequest::UnmarkEnemy }, unmarkEnemy },
        { { ServerPort::alliance, AllianceRequest::SetJoinRules }, changeJoinRules },
        { { ServerPort::alliance, AllianceRequest::SetBanner }, changeBanner },
        { { ServerPort::alliance, AllianceRequest::GetPossibleEnemies }, listAlliances },
        { { ServerPort::player, PlayerRequest::AddAllianceBookmark }, addNote },
        { { ServerPort::player, PlayerRequest::ChangeAllianceBookmarks }, changeNotes },
    };
}

} // namespace practice
