/*
 * Turns an alliance into bytes for the game and sends its changes to the members. The small
 * writers are shared by the full picture in write and by the single pushes, so changing one
 * changes both formats. A push is built from the alliance as it stands at the call, so callers
 * change the state first and tell afterwards; here the alliance is only read. The object keeps
 * references to realm and alliance and one fixed time, from which remaining times are reckoned, so
 * it is meant for short use within one action.
 */
#include "server/alliance/AllianceNews.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/BattleBlock.h"
#include "server/alliancebattle/Wars.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

// Lists written through here share one format. The envelopes, whose count is a short, have their
// own loop in writeEnvelopes.
template <class List, class Write> void writeAll(IoBuffer& buffer, const List& list, Write write)
{
    writeList(buffer, &IoBuffer::writeByte, list, write);
}

// No count goes in front, so the length of the banner array is itself part of the format.
void writeBanner(IoBuffer& buffer, const AllianceState& alliance)
{
    for (int sid : alliance.banner)
        buffer.writeShort(sid);
}

// Level and power are sent even if their flags are off, which keeps the record at a fixed length.
void writeJoinRules(IoBuffer& buffer, const JoinRuleState& rules)
{
    buffer.writeByte(rules.isAutomatic);
    buffer.writeShort(rules.level);
    buffer.writeInt(rules.power);
    buffer.writeBoolean(rules.needsLevel);
    buffer.writeBoolean(rules.needsPower);
}

// Day, week and month go out as shorts and must fit that range; only the total has a full int.
void writeDonations(IoBuffer& buffer, const MemberState& member)
{
    for (int points : { member.today, member.week, member.month })
        buffer.writeShort(points);
    buffer.writeInt(member.total);
}

} // namespace

// Adds up the scores anew at each call. Members whom the realm can't find count as 0.
int AllianceNews::power() const
{
    int sum = 0;
    for (const MemberState& member : m_alliance.members)
        if (const PlayerState* player = m_realm.find(member.id))
            sum += player->fightScore;
    return sum;
}

// If the realm has no player for the member, an empty name, level 1 and power 0 fill the fields,
// so that whatever follows stays in its place.
void AllianceNews::writeMember(IoBuffer& buffer, const MemberState& member) const
{
    const PlayerState* player = m_realm.find(member.id);
    buffer.writeInt(member.id);
    buffer.writeUtf(player ? player->name : std::string());
    buffer.writeByte(player ? player->level : 1);
    buffer.writeByte(member.office);
    buffer.writeInt(player ? player->fightScore : 0);
    // Whole days since the member was last seen: 100000 seconds give 1, and less than a day gives
    // 0.
    buffer.writeShort((m_now - member.seenAt) / secondsADay);
    writeDonations(buffer, member);
}

// The first id is the request's own, not the player's. Unknown players get the same fillers as in
// writeMember.
void AllianceNews::writeRequest(IoBuffer& buffer, const RequestState& request) const
{
    const PlayerState* player = m_realm.find(request.playerId);
    buffer.writeInt(request.id);
    buffer.writeUtf(player ? player->name : std::string());
    buffer.writeByte(player ? player->level : 1);
    buffer.writeInt(player ? player->fightScore : 0);
}

void AllianceNews::writeEnemy(IoBuffer& buffer, const AllianceState& enemy) const
{
    buffer.writeInt(enemy.id);
    buffer.writeUtf(enemy.name);
    buffer.writeByte(static_cast<int>(enemy.members.size()));
    // power() sums the alliance that its object was made for, so the enemy needs a temporary
    // object of its own.
    buffer.writeInt(AllianceNews(m_realm, enemy, m_now).power());
    writeBanner(buffer, enemy);
}

// Sends seconds left instead of times of day, and 0 for what is over. Right after openDoubling
// these are 1800 and 5400.
void AllianceNews::writeDoubling(IoBuffer& buffer) const
{
    for (int end : { m_alliance.doubledUntil, m_alliance.coolsDownUntil })
        buffer.writeInt(std::max(end - m_now, 0));
}

void AllianceNews::writeEnvelopes(IoBuffer& buffer, const PlayerState& member) const
{
    const std::vector<EnvelopeState>& all = m_alliance.envelopes;
    // Only the newest envelope can be open: it needs shares left and an end still to come. The
    // test for an empty list must stay first, because front() may not be called without an entry.
    bool isOpen = !all.empty() && all.front().shares > 0 && all.front().endsAt > m_now;
    bool hasShare = isOpen && std::ranges::count(all.front().taken, member.id, &ShareState::playerId) > 0;
    buffer.writeByte(isOpen ? all.front().shares : 0);
    buffer.writeInt(isOpen ? all.front().endsAt - m_now : 0);
    // True only if this member can still take a share, which is why the result differs between
    // members.
    buffer.writeBoolean(isOpen && !hasShare);
    // The list holds all envelopes, including those that are used up or over.
    buffer.writeShort(static_cast<int>(all.size()));
    for (const EnvelopeState& envelope : all) {
        buffer.writeInt(envelope.id);
        buffer.writeUtf(envelope.sender);
        buffer.writeShort(envelope.sid);
    }
}

// The order of these calls is the format. A field that is added, dropped or moved here shifts
// everything behind it for the reader.
void AllianceNews::write(IoBuffer& buffer, const PlayerState& member) const
{
    const AllianceState& alliance = m_alliance;
    buffer.writeInt(alliance.id);
    buffer.writeUtf(nameOf(m_realm, alliance.leader()));
    buffer.writeInt(power());
    buffer.writeByte(alliance.level);
    buffer.writeInt(0);
    for (const std::string* text : { &alliance.name, &alliance.info, &alliance.notice })
        buffer.writeUtf(*text);
    buffer.writeInt(alliance.exp);
    writeAll(buffer, alliance.members, [&](const MemberState& other) { writeMember(buffer, other); });
    writeAll(buffer, alliance.skills, [&](const auto& entry) {
        buffer.writeShort(entry.first);
        buffer.writeByte(entry.second.level);
        buffer.writeInt(entry.second.exp);
    });
    // These are the receiving member's own counters, one byte for each kind, without a count in
    // front.
    for (int steps : member.part<DonorState>().steps)
        buffer.writeByte(steps);
    writeAll(buffer, alliance.requests, [&](const RequestState& request) { writeRequest(buffer, request); });
    writeStages(buffer, alliance, member.id);
    // Enemies are looked up first, so that ids without an alliance drop out before the list is
    // written.
    std::vector<const AllianceState*> enemies;
    for (int id : alliance.enemies)
        if (const AllianceState* enemy = m_realm.part<AlliancesState>().find(id))
            enemies.push_back(enemy);
    writeAll(buffer, enemies, [&](const AllianceState* enemy) { writeEnemy(buffer, *enemy); });
    writeJoinRules(buffer, alliance.joinRules);
    buffer.writeByte(alliance.freeBanners);
    writeBanner(buffer, alliance);
    writeWars(buffer, m_realm, alliance, m_now);
    writeEnvelopes(buffer, member);

    writeAll(buffer, alliance.notes, [&](const BookmarkState& note) {
        buffer.writeInt(note.cell);
        buffer.writeUtf(note.name);
        buffer.writeByte(note.type);
    });
    writeDoubling(buffer);
    buffer.writeInt(member.part<DonorState>().points);
    writeIslands(buffer, m_realm, alliance, m_now);
}

// One push serves all members. The default exception of 0 fits nobody, as 0 also stands for "no
// player" in leader().
void AllianceNews::tellAll(const Push& push, int except) const
{
    for (const MemberState& member : m_alliance.members)
        if (const PlayerState* player = member.id == except ? nullptr : m_realm.find(member.id))
            m_realm.push(*player, push);
}

void AllianceNews::tellName(int type, const std::string& name, int except) const
{
    tell(
        type, [&](IoBuffer& push) { push.writeUtf(name); }, except);
}

// Sends the same record as the member list in write, so both change together.
void AllianceNews::tellMember(const MemberState& member) const
{
    tell(
        AlliancePush::NewMember, [&](IoBuffer& push) { writeMember(push, member); }, member.id);
}

// The push names the member by his name, not his id.
void AllianceNews::tellOffice(const MemberState& member) const
{
    tell(AlliancePush::Office, [&](IoBuffer& push) {
        push.writeUtf(nameOf(m_realm, member.id));
        push.writeByte(member.office);
    });
}

void AllianceNews::tellDonations(const MemberState& member) const
{
    tell(AlliancePush::Donations, [&](IoBuffer& push) {
        push.writeUtf(nameOf(m_realm, member.id));
        writeDonations(push, member);
    });
}

void AllianceNews::tellRequest(const RequestState& request) const
{
    tell(AlliancePush::NewRequest, [&](IoBuffer& push) { writeRequest(push, request); });
}

void AllianceNews::tellTexts() const
{
    tell(AlliancePush::Texts, [&](IoBuffer& push) {
        push.writeUtf(m_alliance.info);
        push.writeUtf(m_alliance.notice);
    });
}

void AllianceNews::tellLevel() const
{
    tell(AlliancePush::Level, [&](IoBuffer& push) {
        push.writeInt(m_alliance.exp);
        push.writeByte(m_alliance.level);
    });
}

// The skill must already have an entry, since at() throws otherwise. Experience comes before level
// here, while write sends them the other way round.
void AllianceNews::tellSkill(int sid) const
{
    tell(AlliancePush::Skill, [&](IoBuffer& push) {
        push.writeShort(sid);
        push.writeInt(m_alliance.skills.at(sid).exp);
        push.writeByte(m_alliance.skills.at(sid).level);
    });
}

void AllianceNews::tellJoinRules() const
{
    tell(AlliancePush::JoinRules, [&](IoBuffer& push) { writeJoinRules(push, m_alliance.joinRules); });
}

// This push belongs to the news port, so it can't go through tell, which is bound to the alliance
// port.
void AllianceNews::tellBanner() const
{
    tellAll(pushOf(ClientPort::news, NewsPush::AllianceBanner, [&](IoBuffer& push) { writeBanner(push, m_alliance); }));
}

void AllianceNews::tellEnemy(const AllianceState& enemy) const
{
    tell(AlliancePush::NewEnemies, [&](IoBuffer& push) {
        // The number of enemies that follow.
        push.writeByte(1);
        writeEnemy(push, enemy);
    });
}

void AllianceNews::tellPeace(int enemy, int except) const
{
    tell(
        AlliancePush::Peace, [enemy](IoBuffer& push) { push.writeInt(enemy); }, except);
}

// Tells each member about the red envelopes, and whether there is a share for him.
void AllianceNews::tellEnvelopes() const
{
    // Whether a share is left depends on the member, so each one gets a push of his own instead of
    // a common one through tellAll.
    for (const MemberState& member : m_alliance.members)
        if (const PlayerState* player = m_realm.find(member.id))
            m_realm.push(
                *player, pushOf(ClientPort::alliance, AlliancePush::Envelopes, [&](IoBuffer& push) { writeEnvelopes(push, *player); }));
}

void AllianceNews::tellDoubling() const
{
    tell(AlliancePush::Doubling, [&](IoBuffer& push) { writeDoubling(push); });
}

} // namespace practice
