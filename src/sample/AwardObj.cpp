/*
 * Reads rewards from a buffer whose layout depends on a version: a type, for experience perhaps a
 * flag, an amount, and for some types a sid. Fields must be read in exactly this order, or the
 * rest of the buffer is misread.
 */
#include "sample/AwardObj.h"

#include "client/IoBuffer.h"

using namespace engine;

namespace {
constexpr int experience = 6;
}

bool AwardObj::hasSid(int type)
{
    switch (type) {
    case 8:
    case 9:
    case 12:
    case 16:
    case 17:
    case 23:
        return true;
    default:
        return false;
    }
}

bool AwardObj::bytesReadAward(client::IoBuffer* buffer, int version)
{
    m_type = buffer->readUnsignedByte();
    // Long amounts came a version earlier for experience, together with its flag.
    int firstLong = m_type == experience ? 4 : 5;
    // currentVersion is negative and so needs its own test. At version 4 experience has a long
    // amount, while type 8 still has an int.
    bool isLong = version == currentVersion || version >= firstLong;
    if (m_type == experience && isLong)
        m_expUp = buffer->readBoolean();
    m_num = isLong ? buffer->readLongLong() : buffer->readInt();
    if (m_num != 0 && hasSid(m_type))
        m_propSid = buffer->readUnsignedShort();
    return m_num != 0;
}

std::vector<AwardObj> AwardObj::bytesReadAwards(client::IoBuffer* buffer, int version)
{
    // A type byte and a four-byte amount make the shortest entry.
    constexpr int smallestAward = 5;
    std::vector<AwardObj> awards;
    int count = buffer->limitCount(buffer->readUnsignedByte(), smallestAward);
    awards.reserve(static_cast<std::size_t>(count));
    // An entry of amount 0 must still be read to reach the next one; it is then taken off again.
    for (int i = count; i > 0; --i)
        if (!awards.emplace_back().bytesReadAward(buffer, version))
            awards.pop_back();
    return awards;
}

std::vector<Ref<Object>> AwardObj::asObjects(const std::vector<AwardObj>& awards)
{
    std::vector<Ref<Object>> objects;
    for (const AwardObj& award : awards)
        objects.push_back(make<AwardItem>(award));
    return objects;
}
