/*
 * Builds a boss from the server's data, with its chests, the player's formation and the reports of
 * strikes. The fields have no marks of their own, so each part must be read in full for the next
 * to start at the right place.
 */
#include "game/boss/PersonalBossInfo.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "sample/RecordReader.h"

using namespace engine;

namespace {
constexpr int firstBag = 42000; // the server sends a bag's sid less this number
} // namespace

Ref<PersonalBossInfo> PersonalBossInfo::bytesReadBossInfo(client::IoBuffer& buffer)
{
    // Bytes per record, to bound the counts: a chest is two shorts; a report has four integers and
    // a double, 24 bytes, and then the name.
    constexpr int boxSize = 4, reportSize = 25;
    auto boss = make<PersonalBossInfo>();
    boss->m_bossId = buffer.readInt();
    boss->m_level = buffer.readInt();
    boss->m_isMine = buffer.readBoolean();
    // Sent for the player's own boss only; for a friend's, both flags stay false.
    if (boss->m_isMine) {
        boss->m_hasAskedForHelp = buffer.readBoolean();
        boss->m_isKillRewardTaken = buffer.readBoolean();
    }
    boss->m_endTime = client::readMoment(buffer);
    boss->m_remainBlood = static_cast<float>(buffer.readDouble());
    boss->m_killBag = firstBag + buffer.readUnsignedShort();
    boss->m_isDead = buffer.readBoolean();
    boss->m_hurtValue = static_cast<float>(buffer.readDouble());
    boss->m_nextAttackTime = client::readMomentFromNow(buffer);
    boss->m_awardState = buffer.readInt();
    int count = buffer.limitCount(buffer.readUnsignedByte(), boxSize);
    for (int i = 0; i < count; ++i) {
        Box box { buffer.readUnsignedShort(), firstBag + buffer.readUnsignedShort() };
        // Surplus chests are read but not stored. Missing ones keep bag 0, which isBoxOpen() takes
        // as closed.
        if (i < boxes)
            boss->m_boxes[static_cast<std::size_t>(i)] = box;
    }
    boss->m_fleets = readRecords<Fleet>(buffer, buffer.readUnsignedByte());
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), reportSize); i > 0; --i)
        boss->m_reports.push_back(PersonalBossFightReport::bytesReadFightReport(buffer));
    return boss;
}
