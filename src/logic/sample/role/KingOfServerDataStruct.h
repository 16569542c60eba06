#pragma once

#include "sample/island/Fleet.h"
#include "sample/officer/OfficerInfo.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

struct KingsFleet {
    engine::Ref<Fleet> fleet;
    std::string fleetInfo;
};

// The king of the seas who reigns now, and how the player stands with him.
class KingOfServerDataStruct : public engine::Object {
public:
    static constexpr int eventKing = 2602; // fired when another king reigns, or none
    static constexpr int eventOwn = 2603; // fired when the player's waiting time, points or chests have changed

    static inline std::vector<int> processPointArray;
    static inline std::vector<int> awardBagArray;
    static inline int airSupportGemCost = 0;

    void bytesRead(client::IoBuffer* buffer);
    void bytesReadKingInfo(client::IoBuffer* buffer);
    void bytesReadPlayerInfo(client::IoBuffer* buffer);

    bool canBeChallenged() const;

    const std::string& getKingName() const { return m_kingName; }
    int getTitleName() const { return m_tittleName; }
    int getHeadFrame() const { return m_headFrame; }
    int getHeadIcon() const { return m_headIcon; }
    int getFightPower() const { return m_fightPower; }
    int getAwardProcess() const { return m_awardProcess; }
    int getAwardState() const { return m_awardState; }
    void setAwardState(int awardState) { m_awardState = awardState; }
    bool getIsFreeSupport() const { return m_isFreeSupport; }
    int getFlushTime() const { return m_flushTime; }
    int getNextChallengeTime() const { return m_nextChallengeTime; }
    void setNextChallengeTime(int nextChallengeTime) { m_nextChallengeTime = nextChallengeTime; }
    bool getIsHaveKing() const { return m_isHaveKing; }
    std::vector<KingsFleet>& getFleetArray() { return m_fleetArray; }
    const std::vector<engine::Ref<OfficerInfo>>& getOfficerArray() const { return m_officerArray; } // their getTheLocation() counts from 0

private:
    std::string m_kingName;
    int m_tittleName = 0;
    int m_headFrame = 0;
    int m_headIcon = 0;
    int m_fightPower = 0;
    int m_awardProcess = 0;
    int m_awardState = 0;
    bool m_isFreeSupport = false;
    int m_flushTime = 0; // when the contest for the crown ends; like m_nextChallengeTime, by the server's clock
    int m_nextChallengeTime = 0;
    bool m_isHaveKing = false;
    std::vector<KingsFleet> m_fleetArray;
    std::vector<engine::Ref<OfficerInfo>> m_officerArray;
};
