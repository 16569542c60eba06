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

Ref<AwardObj> AwardObj::bytesReadAward(client::IoBuffer* buffer, int version)
{
    auto award = make<AwardObj>();
    award->m_type = buffer->readUnsignedByte();
    // Long amounts came a version earlier for experience, together with its flag.
    int firstLong = award->m_type == experience ? 4 : 5;
    bool isLong = version == currentVersion || version >= firstLong;
    if (award->m_type == experience && isLong)
        award->m_expUp = buffer->readBoolean();
    award->m_num = isLong ? buffer->readLongLong() : buffer->readInt();
    if (award->m_num == 0)
        return nullptr;
    if (hasSid(award->m_type))
        award->m_propSid = buffer->readUnsignedShort();
    return award;
}

std::vector<Ref<AwardObj>> AwardObj::bytesReadAwards(client::IoBuffer* buffer)
{
    std::vector<Ref<AwardObj>> awards;
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 9); i > 0; --i)
        if (Ref<AwardObj> award = bytesReadAward(buffer))
            awards.push_back(award);
    return awards;
}
