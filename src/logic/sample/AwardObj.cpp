/*
 * Reads rewards in the layout of a given version, merges those of one kind and wraps them as
 * objects. bytesReadAwards() fills its list in place and lets the result of bytesReadAward()
 * decide whether a slot is kept. addUp() and asObjects() build new lists and leave their input
 * unchanged.
 */
#include "sample/AwardObj.h"

#include "client/IoBuffer.h"
#include "kit/CappedSum.h"

#include <algorithm>

using namespace engine;

bool AwardObj::bytesReadAward(client::IoBuffer* buffer, int version)
{
    *this = AwardObj(buffer->readUnsignedByte(), 0);
    // Experience has had long amounts and a flag since version 4, everything else long amounts since version 5.
    int firstLong = m_type == Experience ? 4 : 5;
    // currentVersion is negative, so it needs its own test. In version 4, experience has a long
    // amount, other types an int.
    bool isLong = version == currentVersion || version >= firstLong;
    if (m_type == Experience && isLong)
        m_expUp = buffer->readBoolean();
    m_num = isLong ? buffer->readLongLong() : buffer->readInt();
    // An amount of 0 has no sid after it in the buffer.
    if (m_num != 0 && hasSid(m_type))
        m_propSid = buffer->readUnsignedShort();
    return m_num != 0;
}

std::vector<AwardObj> AwardObj::bytesReadAwards(client::IoBuffer* buffer, int version)
{
    // A type byte and a four-byte amount
    constexpr int smallestAward = 5;
    int count = buffer->limitCount(buffer->readUnsignedByte(), smallestAward);
    std::vector<AwardObj> awards(static_cast<std::size_t>(count));
    auto next = awards.begin();
    // After an amount of 0 the next reward overwrites the same slot: 10, 0, 7 leaves 10 and 7.
    for (; count > 0; --count)
        if (next->bytesReadAward(buffer, version))
            ++next;
    awards.erase(next, awards.end());
    return awards;
}

std::vector<AwardObj> AwardObj::addUp(const std::vector<AwardObj>& awards)
{
    std::vector<AwardObj> sums;
    for (const AwardObj& award : awards) {
        auto same = std::ranges::find_if(
            sums, [&](const AwardObj& sum) { return sum.m_type == award.m_type && sum.m_propSid == award.m_propSid; });
        if (same == sums.end())
            sums.push_back(award);
        else
            same->m_num = cappedSum(same->m_num, award.m_num);
    }
    return sums;
}

std::vector<Ref<Object>> AwardObj::asObjects(const std::vector<AwardObj>& awards)
{
    std::vector<Ref<Object>> objects;
    for (const AwardObj& award : awards)
        objects.push_back(make<AwardItem>(award));
    return objects;
}
