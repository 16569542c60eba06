/*
 * Reads the personal boss's state in full from a buffer, and renews the boss alone when push 111
 * announces one.
 */
#include "game/boss/PersonalBossDataManager.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"

using client::IoBuffer;

void PersonalBossDataManager::bytesRead(IoBuffer& buffer)
{
    m_helpCount = buffer.readInt();
    m_helpLimit = buffer.readInt();
    m_bossId = buffer.readInt();
    m_bossTime = buffer.readInt();
}

namespace {

Delegating<PersonalBossDataManager> _PersonalBossDataManager("PersonalBossDataManager");

// The help counts and `theBossInfo` stay as they are. The event comes last, so listeners see both
// new values.
void appear(Player&, IoBuffer& buffer)
{
    auto& boss = PersonalBossDataManager::instance();
    boss.setBossID(buffer.readInt());
    boss.setBossTime(buffer.readInt());
    Global::globalListenerList->change(nullptr, PersonalBossDataManager::eventAppeared);
}

} // namespace

const ForePort::Pushes personalBossPushes { { 111, appear } };
