#pragma once

#include "game/boss/PersonalBossInfo.h"
#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

// The boss that haunts the player, and the boss that he looks at, which may be a friend's
class PersonalBossDataManager : public PlayerPart {
public:
    static constexpr int eventChanged = 2965; // fired when theBossInfo has changed, except its formation and its reports
    static constexpr int eventFleet = 2966; // fired when theBossInfo has another formation
    static constexpr int eventAppeared = 2969;
    static constexpr int eventReport = 2971; // fired when theBossInfo has other reports of strikes

    static PersonalBossDataManager& instance() { return ofPlayer<PersonalBossDataManager>(); }
    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override { theBossInfo = static_cast<const PersonalBossDataManager&>(before).theBossInfo; }

    // How many bosses of friends the player has struck today
    int getHelpCnt() const { return m_helpCount; }
    void setHelpCnt(int count) { m_helpCount = count; }
    int getHelpCntLimit() const { return m_helpLimit; }

    int getBossID() const { return m_bossId; }
    void setBossID(int id) { m_bossId = id; }
    int getBossTime() const { return m_bossTime; } // when the player's boss leaves, by the server's clock
    void setBossTime(int time) { m_bossTime = time; }

    void flushTheBossBlood(int bossId, float percent);
    PersonalBossInfo* find(int bossId) const { return theBossInfo && theBossInfo->getBossID() == bossId ? theBossInfo.get() : nullptr; }

    engine::Ref<PersonalBossInfo> theBossInfo; // the boss that the player has looked at last; null if there is none

private:
    int m_helpCount = 0;
    int m_helpLimit = 0;
    int m_bossId = 0;
    int m_bossTime = 0;
};

extern const ForePort::Pushes personalBossPushes;
