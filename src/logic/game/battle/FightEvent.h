#pragma once

#include "common/FightStep.h"
#include "game/battle/Fighter.h"

#include <cstdint>
#include <string>
#include <vector>

// A step of a battle.
class FightEvent : public engine::Copying<FightEvent, engine::Object>, public BytesReader {
public:
    using enum FightStep::Type;
    static constexpr int WAIT = 9999; // made by FightScene itself, for a pause in the replay

    FightEvent() = default;
    explicit FightEvent(int type)
        : m_type(type)
    {
    }
    FightEvent(const FightEvent& other); // copies the stacks of ships, too

    static engine::Ref<FightEvent> bytesReadFightEvent(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getCurrentRound() const { return m_currentRound; }
    void setCurrentRound(int currentRound) { m_currentRound = currentRound; }
    int getActorUid() const { return m_actorUid; }
    void setActorUid(int actorUid) { m_actorUid = actorUid; }
    int getSkillSid() const { return m_skillSid; }
    void setSkillSid(int skillSid) { m_skillSid = skillSid; }
    int getHurtValue() const { return m_hurtValue; }
    void setHurtValue(int hurtValue) { m_hurtValue = hurtValue; }
    int getNum() const { return m_num; }
    void setNum(int num) { m_num = num; }
    int getTargetUid() const { return m_targetUid; }
    void setTargetUid(int targetUid) { m_targetUid = targetUid; }
    int getWinnerTeamId() const { return m_winnerTeamId; }
    void setWinnerTeamId(int winnerTeamId) { m_winnerTeamId = winnerTeamId; }
    int getOfficerStyle() const { return m_officerStyle; }
    void setOfficerStyle(int officerStyle) { m_officerStyle = officerStyle; }

    const std::string& getDialogText() const { return m_dialogText; }
    void setDialogText(std::string dialogText) { m_dialogText = std::move(dialogText); }
    const std::string& getDialogShowId() const { return m_dialogShowId; }
    void setDialogShowId(std::string dialogShowId) { m_dialogShowId = std::move(dialogShowId); }
    const std::string& getHeadStyle() const { return m_headStyle; }
    void setHeadStyle(std::string headStyle) { m_headStyle = std::move(headStyle); }

    std::int64_t getBlockTime() const { return m_blockTime; }
    void setBlockTime(std::int64_t blockTime) { m_blockTime = blockTime; }

    int getAttackEmptyLocation() const { return m_attackEmptyLocation; }
    std::vector<engine::Ref<Fighter>>& getFighterArray() { return m_fighterArray; }
    const std::vector<engine::Ref<Fighter>>& getFighterArray() const { return m_fighterArray; }

private:
    void readFighters(client::IoBuffer* buffer);

    int m_type = 0;
    int m_currentRound = 0;
    int m_actorUid = 0;
    int m_skillSid = 0;
    int m_hurtValue = 0;
    int m_num = 0; // how many ships the target loses
    int m_targetUid = 0;
    int m_winnerTeamId = 0;
    int m_officerStyle = 0;
    std::string m_dialogText; // key of the text that the speaker says
    std::string m_dialogShowId; // name of the effect with which the text appears
    std::string m_headStyle; // picture of who speaks during the battle; empty if there is none
    std::int64_t m_blockTime = 0; // milliseconds: how long DELAY_EVENT lasts, or the moment when WAIT ends
    int m_attackEmptyLocation = -1;
    std::vector<engine::Ref<Fighter>> m_fighterArray; // the stacks of ships that join the battle with this event
};
