#pragma once

#include "game/boss/PersonalBossInfo.h"
#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

// The boss that haunts the player alone for a while, and those of friends whom he helps.
class PersonalBossDataManager : public PlayerPart {
public:
    static constexpr int eventChanged = 2965; // theBossInfo, but for what follows
    static constexpr int eventFleet = 2966; // another one fights theBossInfo
    static constexpr int eventAppeared = 2969;
    static constexpr int eventReport = 2971; // somebody has struck the boss that is shown

    static PersonalBossDataManager& instance() { return ofPlayer<PersonalBossDataManager>(); }
    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override { theBossInfo = static_cast<const PersonalBossDataManager&>(before).theBossInfo; }

    // Against the bosses of friends
    int getHelpCnt() const { return m_helpCount; }
    void setHelpCnt(int count) { m_helpCount = count; }
    int getHelpCntLimit() const { return m_helpLimit; }

    int getBossID() const { return m_bossId; }
    void setBossID(int id) { m_bossId = id; }
    int getBossTime() const { return m_bossTime; } // when it leaves, by the server's clock
    void setBossTime(int time) { m_bossTime = time; }

    void flushTheBossBlood(int bossId, float percent);
    // Null where another one is shown, or none.
    PersonalBossInfo* find(int bossId) const { return theBossInfo && theBossInfo->getBossID() == bossId ? theBossInfo.get() : nullptr; }

    engine::Ref<PersonalBossInfo> theBossInfo; // that was last looked at; null until one was

private:
    int m_helpCount = 0;
    int m_helpLimit = 0;
    int m_bossId = 0;
    int m_bossTime = 0;
};

extern const ForePort::Pushes personalBossPushes;
