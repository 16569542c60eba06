/*
 * Reads one report of a strike from the server's data. The order of the reads is the format, so a
 * changed order would garble the reports that follow.
 */
#include "game/boss/PersonalBossFightReport.h"

#include "client/IoBuffer.h"

engine::Ref<PersonalBossFightReport> PersonalBossFightReport::bytesReadFightReport(client::IoBuffer& buffer)
{
    auto report = engine::make<PersonalBossFightReport>();
    report->m_reportId = buffer.readInt();
    report->m_bossLevel = buffer.readInt();
    report->m_fightTime = buffer.readInt();
    report->m_damage = buffer.readInt();
    report->m_percent = static_cast<float>(buffer.readDouble());
    report->m_name = buffer.readUtf();
    return report;
}
