#include "game/boss/PersonalBossDataManager.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"

using client::IoBuffer;

PersonalBossDataManager& PersonalBossDataManager::instance()
{
    static PersonalBossDataManager manager;
    return manager;
}

void PersonalBossDataManager::bytesRead(IoBuffer& buffer)
{
    m_helpCount = buffer.readInt();
    m_helpLimit = buffer.readInt();
    m_bossId = buffer.readInt();
    m_bossTime = buffer.readInt();
}

namespace {

void appear(Player&, IoBuffer& buffer)
{
    auto& boss = PersonalBossDataManager::instance();
    boss.setBossID(buffer.readInt());
    boss.setBossTime(buffer.readInt());
    Global::globalListenerList->change(nullptr, PersonalBossDataManager::eventAppeared);
}

} // namespace

const ForePort::Pushes personalBossPushes { { 111, appear } };
