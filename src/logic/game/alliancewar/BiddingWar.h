#pragma once

#include "game/alliancewar/AllianceWarFightReport.h"
#include "game/alliancewar/AllianceWarIslandInfo.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/role/PlayerPart.h"

// The older war of the alliances, in which they bid for islands and then fight for them. Nothing opens its screen. At a
// login, the server tells of it only if Global::useNewAllianceWar is false.
class BiddingWar : public PlayerPart {
public:
    static constexpr int eventFleet = 1745; // fired when the fleet with which the player has enrolled has changed
    static constexpr int eventReports = 1756;
    static constexpr int eventStage = 1757;
    static constexpr int eventIslands = 1758;
    static constexpr int eventNextFight = 1759;
    static constexpr int eventOutbid = 1760;

    enum Stage { Between = 1, Bidding, Enrolment, War };
    using Islands = std::vector<engine::Ref<AllianceWarIslandInfo>>;
    using Reports = std::vector<engine::Ref<AllianceWarFightReport>>;

    static BiddingWar& instance() { return ofPlayer<BiddingWar>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void transmit(int type, client::IoBuffer& buffer);
    void bytesReadBriefInfo(client::IoBuffer& buffer);
    void bytesReadIslandInfoArray(client::IoBuffer& buffer);
    void setRegisteredFleet(const FleetPreset& fleet); // called when the server has accepted the fleet

    const Islands& getTheIslandInfoArray() const { return m_islands; }
    AllianceWarIslandInfo* getOneIslandInfoWithId(int id) const;
    const Reports& getTheFightReportArray() const { return m_reports; }
    const FleetPreset& getRegisteredFleet() const { return m_fleet; }
    int getNearestStage() const { return m_stage; }
    int getNearestStageEndTime() const { return m_stageEndTime; }
    bool getHasWonBet() const { return m_hasWonBet; }
    bool getAlreadyEnrolled() const { return m_isEnrolled; }
    int getBattleCount() const { return m_battleCount; } // the number of the next fight
    int getBattleStartTime() const { return m_battleStartTime; }

private:
    void readBattle(client::IoBuffer& buffer);
    void readReports(client::IoBuffer& buffer);
    void updateFightersStatusWithData(client::IoBuffer& buffer);

    Islands m_islands; // in the order in which the server first named them
    Reports m_reports;
    FleetPreset m_fleet;
    int m_stage = 0;
    int m_stageEndTime = 0;
    bool m_hasWonBet = false;
    bool m_isEnrolled = false;
    int m_battleCount = 0;
    int m_battleStartTime = 0;
};
