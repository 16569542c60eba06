#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

// The boss that haunts the player alone for a while.
class PersonalBossDataManager : public PlayerPart {
public:
    static constexpr int eventAppeared = 2969;

    static PersonalBossDataManager& instance() { return ofPlayer<PersonalBossDataManager>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    // Against the bosses of friends
    int getHelpCnt() const { return m_helpCount; }
    void setHelpCnt(int count) { m_helpCount = count; }
    int getHelpCntLimit() const { return m_helpLimit; }

    int getBossID() const { return m_bossId; }
    void setBossID(int id) { m_bossId = id; }
    int getBossTime() const { return m_bossTime; } // when it leaves, by the server's clock
    void setBossTime(int time) { m_bossTime = time; }

private:
    int m_helpCount = 0;
    int m_helpLimit = 0;
    int m_bossId = 0;
    int m_bossTime = 0;
};

extern const ForePort::Pushes personalBossPushes;
