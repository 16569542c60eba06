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

std::optional<AwardObj> AwardObj::bytesReadAward(client::IoBuffer* buffer, int version)
{
    std::optional<AwardObj> award(std::in_place);
    award->m_type = buffer->readUnsignedByte();
    // Long amounts came a version earlier for experience, together with its flag.
    int firstLong = award->m_type == experience ? 4 : 5;
    bool isLong = version == currentVersion || version >= firstLong;
    if (award->m_type == experience && isLong)
        award->m_expUp = buffer->readBoolean();
    award->m_num = isLong ? buffer->readLongLong() : buffer->readInt();
    if (award->m_num == 0)
        return std::nullopt;
    if (hasSid(award->m_type))
        award->m_propSid = buffer->readUnsignedShort();
    return award;
}

std::vector<AwardObj> AwardObj::bytesReadAwards(client::IoBuffer* buffer)
{
    std::vector<AwardObj> awards;
    int count = buffer->limitCount(buffer->readUnsignedByte(), 9);
    awards.reserve(static_cast<std::size_t>(count));
    for (int i = count; i > 0; --i)
        if (std::optional<AwardObj> award = bytesReadAward(buffer))
            awards.push_back(*award);
    return awards;
}

std::vector<Ref<Object>> AwardObj::asObjects(const std::vector<AwardObj>& awards)
{
    std::vector<Ref<Object>> objects;
    for (const AwardObj& award : awards)
        objects.push_back(make<AwardItem>(award));
    return objects;
}
