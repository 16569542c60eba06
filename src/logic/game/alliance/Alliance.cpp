/*
 * Holds the state of the player's alliance: a full read fills it, then smaller calls change parts
 * of it and mostly fire an event so that listeners can follow. The alliance's power is a running
 * total that addPower adjusts when members come, go or change, until a row of a ranking replaces
 * it in follow. From then on m_countedAnew marks members whose next change must not be added a
 * second time. run has to be called regularly, since it refreshes the player's own row and notices
 * the end of double donation.
 */
#include "game/alliance/Alliance.h"

#include "common/AllianceLimits.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/NewName.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <limits>
#include <tuple>

using namespace engine;

namespace {

// readChallenges puts sids up to and including this one into m_challenges, and later ones into
// m_advanceChallenges.
constexpr int lastOrdinaryChallenge = 12020;

// Returns null if no element of the list has this key.
template <class T, class Key, class Projection> Ref<T> takeOut(std::vector<Ref<T>>& list, const Key& key, Projection projection)
{
    auto found = std::ranges::find(list, key, projection);
    if (found == list.end())
        return nullptr;
    // This reference keeps the object alive after its entry is erased, so callers can still read
    // the name or power of what they removed.
    Ref<T> taken = *found;
    list.erase(found);
    return taken;
}

// The new value is in place before the event is fired, so listeners read the new state. An equal
// value fires nothing.
template <class T> void change(T& value, T other, int event)
{
    if (std::exchange(value, other) != other)
        fire(event);
}

int valueOf(const MemberInfo& member, Alliance::CompareType compareType)
{
    switch (compareType) {
    case Alliance::ByPower:
        return member.getPower();
    case Alliance::ByDay:
        return member.getDailyDonateValue();
    case Alliance::ByWeek:
        return member.getWeekDonateValue();
    case Alliance::ByMonth:
        return member.getMonthDonateValue();
    case Alliance::ByAllDonations:
        return member.getDonateValue();
    }
    return 0;
}

} // namespace

// The order of the reads is the order of the message. Skills and challenges are appended without
// clearing the lists first, so this expects a newly made object.
void Alliance::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_leaderName = buffer->readUtf();
    m_power = buffer->readInt();
    m_level = buffer->readUnsignedByte();
    // This number isn't kept, but it must be read so that the name after it starts at the right
    // byte.
    buffer->readInt();
    m_name = buffer->readUtf();
    m_info = buffer->readUtf();
    m_notice = buffer->readUtf();
    m_exp = buffer->readInt();
    m_members = readRecords<MemberInfo>(*buffer, buffer->readUnsignedByte());
    // The row is set directly because Alliance::setStrength would also add the difference to
    // m_power. If the row says 900 and the player now has 1000, m_power stays as it was read.
    if (MemberInfo* own = ownRow()) // m_power already includes the player's present strength, but his row may be older
        own->setStrength(Global::player->getLevel(), Global::player->getFightScore());
    for (int i = buffer->limitCount(buffer->readUnsignedByte()); i > 0; --i)
        if (Ref<AllianceSkill> skill = Ref<AllianceSkill>::cast(Skill::bytesReadSkill(buffer)))
            m_skills.push_back(skill);
    for (int& count : m_donateCounts)
        count = buffer->readUnsignedByte();
    m_requests = readRecords<MemberRequestInfo>(*buffer, buffer->readUnsignedByte());
    readChallenges(buffer);
    // An enemy that is already listed is skipped, and no event is fired during the full read.
    for (int i = buffer->limitCount(buffer->readUnsignedByte()); i > 0; --i)
        readEnemy(buffer);
    m_joinRules.bytesRead(buffer);
    m_freeCount = buffer->readUnsignedByte();
    m_banner.bytesRead(buffer);
    m_wars = readRecords<AllianceInBattle>(*buffer, buffer->readUnsignedShort());
    m_paychecks.bytesRead(buffer);
}

// The message holds no sids: the first entry belongs to firstStage, the second to firstStage + 1,
// and so on. The loop therefore has to take something from the buffer for each sid, even for one
// that the factory doesn't know.
void Alliance::readChallenges(client::IoBuffer* buffer)
{
    int count = buffer->limitCount(buffer->readUnsignedByte());
    for (int sid = AllianceLimits::firstStage; sid < AllianceLimits::firstStage + count; ++sid) {
        Ref<Challenge> challenge = ChallengeFactory::instance()->create<Challenge>(sid);
        if (!challenge)
            buffer->readByte();
        else {
            challenge->bytesRead(buffer);
            (sid <= lastOrdinaryChallenge ? m_challenges : m_advanceChallenges).push_back(challenge);
        }
    }
}

// Called on the newly read alliance with the old one as argument. If the ids differ, the player
// has changed alliance, and the old rank and fight don't apply.
void Alliance::takeOver(const Alliance& before)
{
    if (before.m_id != m_id)
        return;
    m_rank = before.m_rank;
    m_fight.takeOver(before.m_fight);
}

void Alliance::run(int now)
{
    m_fight.deliver(now);
    // Cheap to repeat each second: setStrength returns early, without an event, while level and
    // score are unchanged.
    keepOwnStrength();
    bool isDoubled = m_doubleDonation.isOpen();
    // Goes on only in the one call where double donation was open the time before and is closed
    // now. The exchange stores the new state in any case.
    if (!std::exchange(m_wasDoubled, isDoubled) || isDoubled)
        return;
    fire(eventGrowth);
    fire(eventDonationLook);
}

void Alliance::beginDay()
{
    m_donateCounts = {};
    Global::player->setDonateUpPoint(0);
    fire(eventGrowth);
    fire(eventDonationPrice);
}

void Alliance::setName(const std::string& name)
{
    // Must come before the assignment, because renameHolder needs both the old name and the new
    // one.
    m_fight.renameHolder(m_name, name);
    m_name = name;
    fire(eventTexts);
}

void Alliance::setTexts(const std::string& info, const std::string& notice)
{
    m_info = info;
    m_notice = notice;
    fire(eventTexts);
}

// Each new banner uses up one of the changes that cost nothing, until none are left.
void Alliance::setBanner(const AllianceBanner& banner)
{
    m_banner = banner;
    m_freeCount = std::max(m_freeCount - 1, 0);
    fire(eventBanner);
}

void Alliance::setJoinRules(const JoinRules& rules)
{
    m_joinRules = rules;
    fire(eventJoinRules);
}

void Alliance::setRank(int rank) { change(m_rank, rank, eventRank); }

void Alliance::follow(const AllianceInfo& listed)
{
    // The rows are matched by name, so a row under a name that is no longer current changes
    // nothing.
    if (AllianceInfo* enemy = findIn(m_enemies, listed.getName(), &AllianceInfo::getName))
        enemy->follow(listed);
    if (listed.getName() != m_name)
        return;
    // Has to run before m_power is replaced. Afterwards, the player's own growth would be added to
    // a total that may already include it.
    keepOwnStrength();
    // The listed power may already contain growth of the others that their rows don't show yet, so
    // setStrength leaves out the next change of each. Say the list tells 5000: a member going from
    // 300 to 350 leaves it at 5000, and his later step to 400 makes it 5050.
    for (const Ref<MemberInfo>& member : m_members)
        if (member.get() != ownRow())
            m_countedAnew.insert(member->getMemberId());
    // Both exchanges stand outside the condition, since a short-circuited || would leave the rank
    // unset whenever the power had changed.
    const bool isOtherPower = std::exchange(m_power, listed.getPower()) != listed.getPower();
    const bool isOtherRank = std::exchange(m_rank, listed.getRank()) != listed.getRank();
    if (isOtherPower || isOtherRank)
        fire(eventRank);
}

void Alliance::setLevel(int level) { change(m_level, level, eventLevel); }
void Alliance::setExp(int exp) { change(m_exp, exp, eventExp); }
int Alliance::getExpRequire() const { return Global::valueForLevel(exps, m_level); }

// Fires no event itself, unlike most setters here.
void Alliance::addSkill(const Ref<AllianceSkill>& skill)
{
    auto found = std::ranges::find(m_skills, skill->getSid(), &AllianceSkill::getSid);
    if (found == m_skills.end())
        m_skills.push_back(skill);
    else
        *found = skill;
}

Ref<AllianceSkill> Alliance::getAllianceSkill(int sid) const
{
    AllianceSkill* own = findIn(m_skills, sid, &AllianceSkill::getSid);
    // A skill made here isn't stored in m_skills, so it doesn't count as one that the alliance
    // has.
    return own ? Ref<AllianceSkill>(own) : SkillFactory::instance()->create<AllianceSkill>(sid);
}

std::vector<Ref<AllianceSkill>> Alliance::getSkillList() const
{
    std::vector<Ref<AllianceSkill>> skills;
    for (int sid : SKILL_LIST)
        if (Ref<AllianceSkill> skill = getAllianceSkill(sid))
            skills.push_back(skill);
    return skills;
}

int Alliance::getDonateCount(int kind) const
{
    // Kinds run from 0 to donationKinds - 1. Others count as 0 here and are ignored by
    // setDonateCount, so a bad kind never reaches the array.
    return kind < 0 || kind >= donationKinds ? 0 : m_donateCounts[static_cast<std::size_t>(kind)];
}

void Alliance::setDonateCount(int kind, int count)
{
    if (kind >= 0 && kind < donationKinds)
        m_donateCounts[static_cast<std::size_t>(kind)] = count;
}

// Needs an exact match of kind and count, so a count past the last step of a kind gives null. The
// result points into DonateArray and isn't the caller's to delete.
const Donate* Alliance::getDonateData(int count, int kind)
{
    auto found = std::ranges::find_if(DonateArray, [=](const Donate& step) { return step.kind == kind && step.number == count; });
    return found == DonateArray.end() ? nullptr : &*found;
}

// Sorts a copy, so m_members keeps its own order. The tuple is compared from left to right,
// greatest first: by power, office 3 with power 100 stands before office 1 with power 900. Level
// breaks ties in the value, and members equal in everything keep their order.
Alliance::Members Alliance::getSortedMembers(CompareType compareType) const
{
    Members sorted = m_members;
    int own = Global::player ? Global::player->getId() : 0;
    auto key = [=](const Ref<MemberInfo>& member) {
        int office = compareType == ByPower ? member->getMilitaryRank() : 0; // lists of donations ignore the office
        return std::tuple(member->getMemberId() == own, office, valueOf(*member, compareType), member->getLevel());
    };
    std::ranges::stable_sort(sorted, std::greater(), key);
    return sorted;
}

MemberInfo* Alliance::getMember(std::string_view name) const { return findIn(m_members, name, &MemberInfo::getMemberName); }
MemberInfo* Alliance::getMember(int id) const { return findIn(m_members, id, &MemberInfo::getMemberId); }

// Finds the player by his id: after he has taken a new name, the list of members has the old one for a moment.
int Alliance::getOwnMilitaryRank() const
{
    const MemberInfo* own = getMember(Global::player->getId());
    return own ? own->getMilitaryRank() : MemberInfo::Ordinary;
}

int Alliance::getMemberCount() const { return Global::valueForLevel(MEMBER_COUNT, m_level); }

void Alliance::addMember(const Ref<MemberInfo>& member)
{
    if (getMember(member->getMemberName()) || getMember(member->getMemberId())) { // the member is known, so his level or power has changed
        // Without the mark, setStrength adds the difference at once: a row of 300 that comes again
        // with 350 raises m_power by 50.
        m_countedAnew.erase(member->getMemberId());
        return setStrength(member->getMemberName(), member->getLevel(), member->getPower());
    }
    m_members.push_back(member);
    addPower(member->getPower());
    fire(eventMemberAdded, member->getMemberName());
}

void Alliance::keepOwnStrength()
{
    // Passes the name from the row, not the player's current one: setStrength searches by name,
    // and the row may still have the old one.
    if (const MemberInfo* own = ownRow())
        setStrength(own->getMemberName(), Global::player->getLevel(), Global::player->getFightScore());
}

MemberInfo* Alliance::ownRow() const { return Global::player ? getMember(Global::player->getId()) : nullptr; }

void Alliance::addPower(std::int64_t power)
{
    // The sum is made in 64 bits and then held between 0 and the greatest int, so 2000000000 plus
    // 500000000 gives 2147483647 instead of overflowing.
    m_power = static_cast<int>(std::clamp<std::int64_t>(m_power + power, 0, std::numeric_limits<int>::max()));
}

void Alliance::setStrength(const std::string& name, int level, int power)
{
    MemberInfo* member = getMember(name);
    // An unchanged row returns before the mark is touched, so the mark waits for a real change.
    if (!member || (member->getLevel() == level && member->getPower() == power))
        return;
    // erase returns 1 for a marked member, which uses up the mark and skips the addition this
    // once. This must precede the change of the row, whose old power is needed for the difference.
    if (m_countedAnew.erase(member->getMemberId()) == 0)
        addPower(std::int64_t { power } - member->getPower());
    member->setStrength(level, power);
    fire(eventMemberOnline, name); // screens draw the member's row anew
}

void Alliance::removeMember(std::string_view name)
{
    Ref<MemberInfo> member = takeOut(m_members, name, &MemberInfo::getMemberName);
    if (!member)
        return;
    addPower(-std::int64_t { member->getPower() });
    // A mark left behind would swallow the first change of the same player if he joined again.
    m_countedAnew.erase(member->getMemberId());
    fire(eventMemberRemoved, std::string(name));
}

void Alliance::renameMember(int id, const std::string& name)
{
    if (MemberInfo* member = getMember(id)) {
        // followNewName needs the old name, so it runs before the row is changed. The player's own
        // new name isn't passed on here.
        if (id != Global::player->getId())
            followNewName(member->getMemberName(), name);
        member->setMemberName(name);
        if (member->getMilitaryRank() == MemberInfo::Leader)
            m_leaderName = name;
    }
    // Fired even if no member has this id.
    fire(eventMemberRenamed);
}

void Alliance::setMemberMilitaryRank(std::string_view name, int rank)
{
    // The leader's name is set even if the member isn't in the list. The row of the former leader
    // isn't touched, so his new office needs a call of its own.
    if (rank == MemberInfo::Leader)
        m_leaderName = name;
    if (MemberInfo* member = getMember(name))
        member->setMilitaryRank(rank);
    Global::globalListenerList->changeO(make<Integer>(rank).get(), eventOffice, make<String>(std::string(name)).get());
}

// The server repeats a request when the power of the player who asks has grown.
void Alliance::addRequest(const Ref<MemberRequestInfo>& request)
{
    auto known = std::ranges::find(m_requests, request->getRequestId(), &MemberRequestInfo::getRequestId);
    if (known == m_requests.end())
        m_requests.push_back(request);
    else
        *known = request;
    fire(eventRequests);
}

void Alliance::removeRequest(std::string_view name)
{
    // Removing an unknown name is harmless and fires nothing.
    if (takeOut(m_requests, name, &MemberRequestInfo::getName))
        fire(eventRequests);
}

void Alliance::renameRequest(int id, const std::string& name)
{
    if (MemberRequestInfo* request = findIn(m_requests, id, &MemberRequestInfo::getRequestId)) {
        request->setName(name);
        fire(eventRequests);
    }
}

void Alliance::clearRequests()
{
    m_requests.clear();
    fire(eventRequests);
}

Challenge* Alliance::getChallenge(int sid) const
{
    Challenge* ordinary = findIn(m_challenges, sid, &Challenge::getSid);
    return ordinary ? ordinary : findIn(m_advanceChallenges, sid, &Challenge::getSid);
}

bool Alliance::readEnemy(client::IoBuffer* buffer)
{
    auto enemy = make<AllianceInfo>();
    enemy->readEnemy(buffer);
    // The entry has been read completely by now, so skipping a duplicate leaves the buffer at the
    // next one. After a failed read the fields can't be relied on, and nothing is added.
    if (buffer->hasFailed() || findIn(m_enemies, enemy->getAllianceID(), &AllianceInfo::getAllianceID))
        return false;
    m_enemies.push_back(enemy);
    return true;
}

void Alliance::addEnemyAlliance(client::IoBuffer* buffer)
{
    // After a successful readEnemy the new enemy is the last in the list.
    if (readEnemy(buffer))
        fire(eventEnemyAdded, m_enemies.back()->getName());
}

void Alliance::removeEnemyAlliance(int id)
{
    if (Ref<AllianceInfo> removed = takeOut(m_enemies, id, &AllianceInfo::getAllianceID))
        fire(eventEnemyRemoved, removed->getName());
}

void Alliance::readWars(client::IoBuffer* buffer)
{
    m_wars = readRecords<AllianceInBattle>(*buffer, buffer->readUnsignedShort());
    // The new list is already in place, so isAtWar judges by it. Listeners hear of the war state
    // before they hear of the wars.
    allianceWarnState();
    fire(eventWars);
}

bool Alliance::isInWarWith(std::string_view name) const
{
    return std::ranges::any_of(m_wars, [name](const Ref<AllianceInBattle>& war) { return war->getAllianceName() == name; });
}

bool Alliance::isAtWar() const
{
    return std::ranges::any_of(m_wars, [](const Ref<AllianceInBattle>& war) { return war->isUnderWay(); });
}

bool Alliance::allianceWarnState() const
{
    // Fired on each call, even if the state is the same as before.
    fire(eventWarState, make<Integer>(isAtWar()).get());
    return isAtWar();
}

bool Alliance::checkDeclareWarLimit(std::string_view name) const
{
    bool isLimited = std::ranges::any_of(m_wars, [name](const Ref<AllianceInBattle>& war) {
        // The range relies on the order of the type values: whatever lies from Declared to
        // Fighting counts. With an empty name, one such war with anybody is enough.
        bool isDeclared = war->getType() >= AllianceInBattle::Declared && war->getType() <= AllianceInBattle::Fighting;
        return isDeclared && (name.empty() || war->getAllianceName() == name);
    });
    if (isLimited)
        toast("declarewar_operate_limit");
    return isLimited;
}
