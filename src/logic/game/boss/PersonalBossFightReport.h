#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

class PersonalBossFightReport : public engine::Object {
public:
    static engine::Ref<PersonalBossFightReport> bytesReadFightReport(client::IoBuffer& buffer);

    int getReportID() const { return m_reportId; }
    int getBossLv() const { return m_bossLevel; }
    int getFightTime() const { return m_fightTime; } // when the boss was struck, by the server's clock
    const std::string& getName() const { return m_name; } // the attacker's name
    int getHurtValue() const { return m_damage; }
    float getHurtPercent() const { return m_percent; } // damage in percent of the boss's whole life

private:
    int m_reportId = 0;
    int m_bossLevel = 0;
    int m_fightTime = 0;
    int m_damage = 0;
    float m_percent = 0;
    std::string m_name;
};
