#pragma once

#include "common/AllianceTerms.h"
#include "game/alliancewar/AllianceWarRules.h"
#include "game/alliancewar/NewAllianceWar_fightShowData.h"
#include "game/alliancewar/allianceWarRankPlayer.h"
#include "game/alliancewar/enemyAlliance.h"
#include "game/core/ForePort.h"
#include "sample/alliance/allianceWarAward.h"
#include "sample/role/PlayerPart.h"

#include <string>
#include <vector>

namespace engine {
class Node;
}

// The war that the player's alliance fights against an alliance of another server, round by round. The war's screen asks for the
// data when it opens, and again after each push that doesn't tell everything. Screens that show the war draw it anew on
// eventChanged.
class NewAllianceWarManager : public PlayerPart, public NewAllianceWarInfo {
public:
    static constexpr int eventNotEnrolled = 2843; // fired when the alliance isn't enrolled, and it is too late for this war
    static constexpr int eventLoaded = 2844; // fired when the war's screen can open now
    static constexpr int eventChanged = 2845;
    static constexpr int eventRanks = 2847;
    static constexpr int eventBubble = 2849; // fired when the server has told whether the player can enrol himself or his alliance
    static constexpr int eventEnrolmentShown = 2853;
    static constexpr int eventFights = 2855; // comes by changeO: an Integer, the round, and an Array of NewAllianceWar_fightShowData
    static constexpr int eventRound = 2856; // comes by changeO with an Integer: the round that the war has reached
    static constexpr int eventStage = 2858;
    static constexpr int eventAllianceEnrolled = 2859; // comes by changeI with the alliance's id
    static constexpr int eventPlayersEnrolled = 2860; // comes by changeI with the number of players
    static constexpr int eventRemaining = 2862; // fired when the numbers of fighters who haven't been beaten have arrived
    static constexpr int eventFinished = 2863;

    using enum HegemonyStage::Stage;
    static constexpr int Unknown = 0; // the stage until the server has told it

    static NewAllianceWarManager& getInstance() { return ofPlayer<NewAllianceWarManager>(); }

    void bytesReadData(client::IoBuffer* reply);
    void bytesReadRanks(client::IoBuffer* reply);

    int getNewAllianceWarStage() const { return m_stage; }
    bool getenrollStage() const { return m_isAllianceEnrolled; }
    void setenrollStage(bool isEnrolled) { m_isAllianceEnrolled = isEnrolled; }
    bool getPlayerEnrollStage() const { return m_isPlayerEnrolled; }
    void setPlayerEnrollStage(bool isEnrolled) { m_isPlayerEnrolled = isEnrolled; }
    int getMyAllianceId() const { return m_myAllianceId; }
    void setMyAllianceId(int myAllianceId) { m_myAllianceId = myAllianceId; }
    int getEnrollPlayerNum() const { return m_enrollPlayerNum; }
    void setEnrollPlayerNum(int enrollPlayerNum) { m_enrollPlayerNum = enrollPlayerNum; }
    int getRemainingPlayerNum() const { return m_remainingPlayerNum; }
    void setRemainingPlayerNum(int remainingPlayerNum) { m_remainingPlayerNum = remainingPlayerNum; }
    int getAlliancePower() const { return m_alliancePower; }
    const std::string& getMyServerName() const { return m_myServerName; }
    int getEnemyAllianceId() const { return m_enemyAllianceId; }
    int getAllianceWarRounds() const { return m_round; } // the current round
    void setAllianceWarRounds(int round) { m_round = round; }
    int getAllianceWarAllRounds() const { return m_allRounds; }
    // Whether the winner of the war is known
    bool isDecided() const { return m_stage == Finished || (m_stage == Fighting && m_round >= m_allRounds); }

    enemyAlliance theEnemyAlliance;
    bool isMyAllianceWin = false;
    std::vector<engine::Ref<NewAllianceWar_fightShowData>> theFightShowDataArray; // fights of the current round
    std::vector<engine::Ref<allianceWarRankPlayer>> theRankArray1; // fighters of the player's alliance
    std::vector<engine::Ref<allianceWarRankPlayer>> theRankArray2; // fighters of the enemy's alliance

    // Whether the player is an officer of an alliance with a level that is high enough. The server checks all other conditions.
    static bool canEnrollnNewAllianceWar();
    static void enrollAllianceWar();
    void no_enroll_stage_check();

    std::string getNowCenterTime() const; // day and time by the clock that all servers in the war share
    static std::vector<engine::Ref<allianceWarAward>> getAwardArray(); // in the order in which the screen shows the prizes
    engine::Ref<engine::Node> createWinNode() const; // the banner over the winner's side

private:
    void readWar(client::IoBuffer* reply);

    int m_stage = Unknown;
    bool m_isAllianceEnrolled = false;
    bool m_isPlayerEnrolled = false;
    int m_centerTime = 0; // seconds between the war's clock and the server's
    int m_myAllianceId = 0;
    int m_enrollPlayerNum = 0;
    int m_remainingPlayerNum = 0;
    int m_alliancePower = 0;
    std::string m_myServerName;
    int m_enemyAllianceId = 0;
    int m_round = 0;
    int m_allRounds = 0;
};

extern const ForePort::Pushes newAllianceWarPushes;
