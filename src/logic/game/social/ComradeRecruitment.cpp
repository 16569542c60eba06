/*
 * Keeps the comrades and the groups of rewards, merging each record by id. Full records, pushes
 * about comrades and answers to claims all pass through the same two readers, so a partial record
 * changes just the entries it contains. These readers never remove an entry.
 */
#include "game/social/ComradeRecruitment.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<ComradeRecruitment> comradeRecruitment("ComradeRecruitment");

// Reads a record. An object with the record's id that is already in the list changes; otherwise the record is added.
template <class T> T& readInto(std::vector<Ref<T>>& list, IoBuffer& buffer)
{
    // The id is known only after reading, so the record goes into a fresh object first.
    auto read = make<T>();
    read->bytesRead(buffer);
    auto known = std::ranges::find(list, read->getId(), [](const Ref<T>& one) { return one->getId(); });
    if (known == list.end())
        return *list.emplace_back(read);
    // Assigns to the object instead of replacing the reference, so whoever holds the known object
    // sees the new values.
    return **known = *read;
}

} // namespace

void ComradeInfo::bytesRead(IoBuffer& buffer)
{
    m_id = buffer.readInt();
    m_sid = buffer.readShort();
    m_name = buffer.readUtf();
    m_headSid = buffer.readInt();
    m_frameSid = buffer.readInt();
    m_level = buffer.readByte();
    // Read and dropped, to keep the fields after it in place.
    buffer.readByte();
    m_battlePower = buffer.readInt();
    m_offlineTime = buffer.readInt();
    buffer.readUtf();
}

void ComradeRecruitmentRewardInfo::bytesRead(IoBuffer& buffer)
{
    m_id = buffer.readInt();
    m_earnedRewardCount = buffer.readShort();
    m_maxEarnedRewardCount = buffer.readShort();
    m_status = buffer.readByte();
    m_requirement = buffer.readUtf();
    m_rewards = AwardObj::bytesReadAwards(&buffer);
}

void ComradeRecruitment::bytesRead(IoBuffer& buffer)
{
    bytesReadComradesInfo(buffer);
    bytesReadRewardGroupsInfo(buffer);
}

void ComradeRecruitment::bytesReadComradesInfo(IoBuffer& buffer)
{
    for (int i = buffer.limitCount(buffer.readShort(), ComradeInfo::smallestRecord); i > 0; --i)
        readInto(m_comrades, buffer);
}

void ComradeRecruitment::bytesReadRewardGroupsInfo(IoBuffer& buffer)
{
    // A group takes at least 2 bytes: its type and its number of rewards.
    for (int i = buffer.limitCount(buffer.readShort(), 2); i > 0; --i) {
        int type = buffer.readByte();
        Rewards& group = m_rewards[type];
        // The record of a reward carries no type, so the group's type is set after each read, also
        // on a known reward that was just overwritten.
        for (int items = buffer.limitCount(buffer.readUnsignedByte(), 11); items > 0; --items)
            readInto(group, buffer).setType(type);
    }
}

ComradeRecruitment::Comrades ComradeRecruitment::getTheComradesInfoArray() const
{
    Comrades sorted = m_comrades;
    // false sorts before true, so those online come first, and the negated level puts higher
    // levels ahead: online 10, offline 40 and online 25 become 25, 10, 40.
    std::ranges::stable_sort(sorted, {}, [](const Ref<ComradeInfo>& one) { return std::pair(!one->isOnline(), -one->getLevel()); });
    return sorted;
}

const ComradeRecruitment::Rewards& ComradeRecruitment::getRewards(int group) const
{
    // Static, so that the returned reference stays valid; an unknown group is then empty and isn't
    // added to the map.
    static const Rewards none;
    auto found = m_rewards.find(group);
    return found == m_rewards.end() ? none : found->second;
}

bool ComradeRecruitment::isClaimable(int group) const
{
    return std::ranges::any_of(getRewards(group),
        [](const Ref<ComradeRecruitmentRewardInfo>& reward) { return reward->getStatus() == ComradeRecruitmentRewardInfo::Claimable; });
}
