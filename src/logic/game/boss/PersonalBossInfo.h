#pragma once

#include "game/boss/PersonalBossFightReport.h"
#include "sample/island/Fleet.h"

#include <array>
#include <vector>

// A boss as the player sees it: his own, or that of a friend whom he helps
class PersonalBossInfo : public engine::Object {
public:
    // A chest that the player's own damage opens. Chests count from 1.
    struct Box {
        int threshold = 0; // damage that opens the chest, in percent of the boss's life
        int bag = 0;
    };
    static constexpr int boxes = 3;

    static engine::Ref<PersonalBossInfo> bytesReadBossInfo(client::IoBuffer& buffer);

    int getBossID() const { return m_bossId; }
    int getBossLv() const { return m_level; }
    bool getIsMineBoss() const { return m_isMine; }
    int getEndTime() const { return m_endTime; } // when the boss leaves, by the server's clock
    int getNextAttackTime() const { return m_nextAttackTime; }
    void setNextAttackTime(int time) { m_nextAttackTime = time; }

    float getHurtValue() const { return m_hurtValue; } // the player's damage in percent of the boss's life
    void setHurtValue(float percent) { m_hurtValue = percent; }
    float getRemainBlood() const { return m_remainBlood; } // what is left of the boss's life, in percent
    void setRemainBlood(float percent) { m_remainBlood = percent; }
    bool getBossIsDead() const { return m_isDead; }
    void setBossIsDead(bool isDead) { m_isDead = isDead; }

    bool getIsRequestHelp() const { return m_hasAskedForHelp; }
    void setIsRequestHelp(bool hasAsked) { m_hasAskedForHelp = hasAsked; }
    bool getIsGetKillReward() const { return m_isKillRewardTaken; }
    void setIsGetKillReward(bool isTaken) { m_isKillRewardTaken = isTaken; }
    int getKillBossAwardBagSid() const { return m_killBag; }

    const Box& getBox(int number) const { return m_boxes[static_cast<std::size_t>(number - 1)]; }
    bool isBoxTaken(int number) const { return m_awardState >> number & 1; }
    bool isBoxOpen(int number) const { return getBox(number).bag && static_cast<float>(getBox(number).threshold) <= m_hurtValue; }
    void setAwardState(int state) { m_awardState = state; }

    // The formation with which the player attacks the boss
    std::vector<engine::Ref<Fleet>>& getFleetArray() { return m_fleets; }
    std::vector<engine::Ref<PersonalBossFightReport>>& getFightReportArray() { return m_reports; }

private:
    int m_bossId = 0;
    int m_level = 0;
    bool m_isMine = false;
    int m_endTime = 0;
    int m_nextAttackTime = 0;
    float m_hurtValue = 0;
    float m_remainBlood = 0;
    bool m_isDead = false;
    bool m_hasAskedForHelp = false;
    bool m_isKillRewardTaken = false;
    int m_killBag = 0;
    int m_awardState = 0; // bits 1 to 3: the chest with this number has been taken
    std::array<Box, boxes> m_boxes;
    std::vector<engine::Ref<Fleet>> m_fleets;
    std::vector<engine::Ref<PersonalBossFightReport>> m_reports;
};
