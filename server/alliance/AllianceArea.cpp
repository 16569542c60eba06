/*
 * Registers alliances with the server as one area. The `fields` functions list, type by type, the
 * values that an archive handles, and types within others have functions of their own. beginDay
 * resets what a player may do anew each day, writeOwn supplies the alliance's part of the login,
 * and follow carries a player's new name into texts that hold the old one. allianceArea ties these
 * to the commands, to the alliances' own course of events and to the removal of a player.
 */
#include "common/Pushes.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceLife.h"
#include "server/alliance/AllianceState.h"
#include "server/player/PlayerJson.h"

namespace practice {

// The members go to the archive as changeable references, so that one list can serve both for
// reading values out and for filling them in.
template <class Archive> void fields(MemberState& member, Archive field)
{
    field("id", member.id);
    field("office", member.office);
    field("seenAt", member.seenAt);
    field("today", member.today);
    field("week", member.week);
    field("month", member.month);
    field("total", member.total);
}

// The archive's name for a value needn't be the member's: `playerId` goes by the name "player"
// here, and in invitations and shares too. Changing the one doesn't require changing the other.
template <class Archive> void fields(RequestState& request, Archive field)
{
    field("id", request.id);
    field("player", request.playerId);
    field("at", request.at);
}

template <class Archive> void fields(InvitationState& invitation, Archive field)
{
    field("player", invitation.playerId);
    field("by", invitation.by);
    field("at", invitation.at);
}

template <class Archive> void fields(AllianceEventState& event, Archive field)
{
    field("type", event.type);
    field("at", event.at);
    field("player", event.player);
    field("passive", event.passive);
    field("info", event.info);
}

template <class Archive> void fields(SkillState& skill, Archive field)
{
    field("level", skill.level);
    field("exp", skill.exp);
}

// The limits are listed apart from the flags that switch them on, so a limit keeps its number
// while it is switched off.
template <class Archive> void fields(JoinRuleState& rules, Archive field)
{
    field("isAutomatic", rules.isAutomatic);
    field("level", rules.level);
    field("power", rules.power);
    field("needsLevel", rules.needsLevel);
    field("needsPower", rules.needsPower);
}

template <class Archive> void fields(ShareState& share, Archive field)
{
    field("player", share.playerId);
    field("gems", share.gems);
}

template <class Archive> void fields(EnvelopeState& envelope, Archive field)
{
    field("id", envelope.id);
    field("sender", envelope.sender);
    field("sid", envelope.sid);
    field("gems", envelope.gems);
    field("shares", envelope.shares);
    field("endsAt", envelope.endsAt);
    field("taken", envelope.taken);
}

// Values with a type of their own, such as the join rules, members and requests, are passed whole;
// the functions above list what is in them.
template <class Archive> void fields(AllianceState& alliance, Archive field)
{
    field("id", alliance.id);
    field("name", alliance.name);
    field("info", alliance.info);
    field("notice", alliance.notice);
    field("banner", alliance.banner);
    field("freeBanners", alliance.freeBanners);
    field("joinRules", alliance.joinRules);
    field("level", alliance.level);
    field("exp", alliance.exp);
    field("skills", alliance.skills);
    field("members", alliance.members);
    field("requests", alliance.requests);
    field("invitations", alliance.invitations);
    field("log", alliance.log);
    field("notes", alliance.notes);
    field("enemies", alliance.enemies);
    field("doubledUntil", alliance.doubledUntil);
    field("coolsDownUntil", alliance.coolsDownUntil);
    field("envelopes", alliance.envelopes);
    field("points", alliance.points);
    field("isLedByServer", alliance.isLedByServer);
    field("battle", alliance.battle);
}

template <class Archive> void fields(AlliancesState& state, Archive field)
{
    field("all", state.all);
    // The counters belong with the alliances. If lastId began again at 0, found would take id 1
    // and write the new name and banner into the alliance that already has this id.
    field("lastId", state.lastId);
    field("lastRequest", state.lastRequest);
    field("lastEnvelope", state.lastEnvelope);
    field("day", state.day);
    field("tick", state.tick);
    field("home", state.home);
}

// `day` is the day to which steps, points, hasFreeBox and fights belong; beginDay resets these
// four. The other values last beyond the day.
template <class Archive> void fields(DonorState& donor, Archive field)
{
    field("day", donor.day);
    field("steps", donor.steps);
    field("points", donor.points);
    field("hasFreeBox", donor.hasFreeBox);
    field("boxes", donor.boxes);
    field("pointsToBox", donor.pointsToBox);
    field("rankedWeek", donor.rankedWeek);
    field("wasInvited", donor.wasInvited);
    field("fights", donor.fights);
}

namespace {

using client::IoBuffer;

void beginDay(PlayerState& player, int now)
{
    DonorState& donor = player.part<DonorState>();
    // Stores today and compares the day that was there before, so the reset happens at the first
    // call of a day and later calls that day change nothing.
    if (std::exchange(donor.day, dayOf(now)) == dayOf(now))
        return;
    donor.steps = {};
    donor.points = 0;
    donor.hasFreeBox = true;
    donor.fights = 0;
}

// Writes the player's alliance for his login, and tells the other members that he is online.
void writeOwn(const PlayerState& player, IoBuffer& buffer, int now)
{
    RealmState& realm = *player.realm;
    AllianceState* alliance = realm.part<AlliancesState>().of(player.id);
    // This flag tells the game whether an alliance follows; without one, nothing more is written
    // to this block.
    buffer.writeBoolean(alliance != nullptr);
    if (!alliance)
        return;
    AllianceNews news(realm, *alliance, now);
    // The member is sure to be found, since the alliance was looked up by the same player's id.
    // His time is set before the alliance is written below, so that the block can't carry the old
    // one.
    alliance->find(player.id)->seenAt = now;
    news.tellName(AlliancePush::MemberOnline, player.name, player.id);
    news.write(buffer, player);
    buffer.writeByte(player.part<DonorState>().fights);
}

Commands everything()
{
    // The area takes a single table, so the commands for donations and envelopes are merged into
    // that of the alliances.
    Commands all = allianceCommands();
    all.merge(donationCommands());
    all.merge(envelopeCommands());
    return all;
}

// Log, envelopes, invitations and notes keep names as plain text, not ids, so each has to be
// changed by itself. Members and requests need nothing, because they refer to the player by id.
void follow(RealmState& realm, const Renaming& renaming)
{
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        for (AllianceEventState& event : alliance.log) {
            renaming.follow(event.player);
            renaming.follow(event.passive);
        }
        for (EnvelopeState& envelope : alliance.envelopes)
            renaming.follow(envelope.sender);
        for (InvitationState& invitation : alliance.invitations)
            renaming.follow(invitation.by);
        for (BookmarkState& port : alliance.notes)
            renaming.follow(port.name);
    }
}

} // namespace

// The player's hooks deal with his own DonorState, the realm's with the alliances that all players
// share. The second block is separate from the first because an invitation concerns players
// without an alliance, for whom writeOwn writes just a flag.
extern const Area allianceArea {
    .name = "alliance",
    .commands = everything(),
    .player = { .kept = kept<DonorState>, .begin = beginInAlliance, .advance = beginDay },
    .realm
    = { .kept = kept<AlliancesState>, .begin = beginAlliances, .advance = liveInAlliances, .nextDue = nextInAlliances, .renamed = follow },
    .block = { { "alliance", writeOwn },
        { "alliance invitation",
            [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeBoolean(isInvited(*player.realm, player.id)); } } },
    .gone = forgetMember,
};

} // namespace practice
