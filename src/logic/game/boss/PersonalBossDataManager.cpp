/*
 * Keeps the data about personal bosses up to date from the server's pushes. The table at the end
 * leads each kind of push to a function, which reads its fields, changes the shared instance and,
 * where something has changed, has an event fired. Bosses are looked up by id, and a push about an
 * unknown one changes nothing.
 */
#include "game/boss/PersonalBossDataManager.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using client::IoBuffer;

void PersonalBossDataManager::bytesRead(IoBuffer& buffer)
{
    m_helpCount = buffer.readInt();
    m_helpLimit = buffer.readInt();
    m_bossId = buffer.readInt();
    m_bossTime = buffer.readInt();
}

// At 0 or below the boss is also marked dead; a later, higher value does not take the mark back.
void PersonalBossDataManager::flushTheBossBlood(int bossId, float percent)
{
    PersonalBossInfo* boss = find(bossId);
    if (!boss)
        return;
    boss->setRemainBlood(percent);
    if (percent <= 0)
        boss->setBossIsDead(true);
    fire(eventChanged);
}

namespace {

Delegating<PersonalBossDataManager> personalBossDataManager("PersonalBossDataManager");

void appear(Player&, IoBuffer& buffer)
{
    auto& boss = PersonalBossDataManager::instance();
    boss.setBossID(buffer.readInt());
    boss.setBossTime(buffer.readInt());
    fire(PersonalBossDataManager::eventAppeared);
}

void bleed(Player&, IoBuffer& buffer)
{
    int bossId = buffer.readInt();
    auto left = static_cast<float>(buffer.readDouble());
    PersonalBossDataManager::instance().flushTheBossBlood(bossId, left);
    // Comes after flushTheBossBlood, so that the handler gets the boss with its new blood and mark
    // of death.
    if (PersonalBossInfo* boss = PersonalBossDataManager::instance().find(bossId))
        PersonalBossHandler::dropRequestOfWreck(*boss);
}

void addReport(Player&, IoBuffer& buffer)
{
    PersonalBossInfo* boss = PersonalBossDataManager::instance().find(buffer.readInt());
    if (!boss)
        return;
    // The list is returned by reference, so the report joins the boss's own list, as the last
    // entry.
    boss->getFightReportArray().push_back(PersonalBossFightReport::bytesReadFightReport(buffer));
    fire(PersonalBossDataManager::eventReport);
}

} // namespace

// The functions take a Player that they do not use, because the table wants one signature for all.
const ForePort::Pushes personalBossPushes { { NewsPush::LeviathanLife, bleed }, { NewsPush::NewLeviathan, appear },
    { NewsPush::LeviathanFight, addReport } };
