#pragma once

#include "common/MailType.h"
#include "game/battle/FightReader.h"
#include "sample/AwardObj.h"

#include <map>

// A mail or a report in the player's mailbox. The server sends its head first, and the details when the player opens
// it.
class Email : public engine::Object {
public:
    using enum MailType::Type;
    using enum MailType::ReportType;

    struct ShipChange {
        int sid = 0;
        int num = 0; // negative for ships that were lost
    };
    struct Sighting {
        int position = 0;
        int shipSid = 0;
        int num = 0;
    };
    using Awards = std::vector<AwardObj>;

    // Stands between a name and the number of a kind of battle in the titles of shared reports.
    static constexpr const char* splitSymbol = " ";
    // Fewest bytes that a mail's head can have: those of a torpedo report without a name.
    static constexpr int smallestHead = 12;

    static engine::Ref<Email> bytesReadEmail(client::IoBuffer* buffer, bool withDetail);
    virtual void bytesRead(client::IoBuffer* buffer, bool withDetail);

    void readScoutDetail(client::IoBuffer* buffer);
    void readReturnDetail(client::IoBuffer* buffer);
    void readFightDetail(client::IoBuffer* buffer);
    void readChallengeFightDetail(client::IoBuffer* buffer, int version);
    void readPlunderFightDetail(client::IoBuffer* buffer, int version);
    void readCrossServerFightDetail(client::IoBuffer* buffer);
    void readAllianceWarFightDetail(client::IoBuffer* buffer);
    void readNewAllianceWarFightDetail(client::IoBuffer* buffer);
    void readTorpedoDetail(client::IoBuffer* buffer);
    // Reads both sides' losses and the battle.
    void readFightDataAboutBattle(client::IoBuffer* buffer, int version);

    // Decodes the battle anew. Every replay begins with this, since a replay may change the data that it is given.
    void resetAndReadBattlePlayData();
    bool getHasBattlePlayData() const { return m_hasBattlePlayData; }
    const engine::Ref<engine::Dictionary>& getPlayerInfoArray() const { return m_playerInfoArray; }
    const FightReader::Events& getFightEventArray() const { return m_fightEventArray; }
    // Each side's officers, out of getPlayerInfoArray()
    engine::Array* getAttackerOfficerInfoArray() const { return officers("attackerOfficerInfoArray"); }
    engine::Array* getDefenderOfficerInfoArray() const { return officers("defenderOfficerInfoArray"); }

    const Awards& getAwardObjArray() const { return m_awardObjArray; } // rewards that a system mail brings
    const Awards& getAwardInfoArray() const { return m_awardInfoArray; } // rewards that a report lists
    const std::map<int, int>& getResourceInfoDic() const { return m_resourceInfoDic; } // resources that were taken, by kind
    const std::vector<ShipChange>& getAttackShipInfoArray() const { return m_attackShipInfoArray; }
    const std::vector<ShipChange>& getDefenceShipInfoArray() const { return m_defenceShipInfoArray; }
    const std::vector<Sighting>& getScoutArray() const { return m_scoutArray; }
    const std::vector<int>& getBuffIdArray() const { return m_buffIdArray; } // services that help a scouted island

    int getId() const { return m_id; }
    void setId(int id) { m_id = id; }
    const std::string& getTitle() const { return m_title; }
    void setTitle(std::string title) { m_title = std::move(title); }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    const std::string& getSender() const { return m_sender; }
    void setSender(std::string sender) { m_sender = std::move(sender); }
    const std::string& getReceiver() const { return m_receiver; }
    void setReceiver(std::string receiver) { m_receiver = std::move(receiver); }
    int getSendTime() const { return m_sendTime; }
    void setSendTime(int sendTime) { m_sendTime = sendTime; }
    const std::string& getContent() const { return m_content; }
    void setContent(std::string content) { m_content = std::move(content); }
    bool getMassEmail() const { return m_massEmail; }
    void setMassEmail(bool massEmail) { m_massEmail = massEmail; }
    int getState() const { return m_state; }
    void setState(int state) { m_state = state; }
    bool getAwardState() const { return m_awardState; }
    void setAwardState(bool awardState) { m_awardState = awardState; }
    int getDeclareActivityTime() const { return m_declareActivityTime; }
    bool getReplyState() const { return m_replyState; }
    bool isUnanswered() const; // whether this is a declaration of war that the player can still answer
    void setReplyState(bool replyState) { m_replyState = replyState; }

    // The code from which a chat makes the title of a shared report. Empty if the mail can't be shared.
    std::string getSharedTitle() const;
    bool isOfAlliances() const { return m_type == AllianceWarReport || m_type == CrossServerReport; }
    bool getIsShared() const { return m_isShared; } // whether the report was opened from a chat
    void setIsShared(bool isShared) { m_isShared = isShared; }
    int getFightReportType() const { return m_fightReportType; }
    void setFightReportType(int fightReportType) { m_fightReportType = fightReportType; }
    int getFightType() const { return m_fightType; }
    void setFightType(int fightType) { m_fightType = fightType; }
    int getIslandSid() const { return m_islandSid; }
    int getIslandIndex() const { return m_islandIndex; }
    int getAttackerIndex() const { return m_attackerIndex; }
    const std::string& getTitleTargetName() const { return m_titleTargetName; }
    void setTitleTargetName(std::string titleTargetName) { m_titleTargetName = std::move(titleTargetName); }
    const std::string& getTargetName() const { return m_targetName; }
    const std::string& getAttackerName() const { return m_attackerName; }
    const std::string& getAttackerAllianName() const { return m_attackerAllianName; }
    const std::string& getAttackerServerName() const { return m_attackerServerName; }
    const std::string& getDefenderName() const { return m_defenderName; }
    const std::string& getDefenderAllianName() const { return m_defenderAllianName; }
    const std::string& getDefenderServerName() const { return m_defenderServerName; }
    const std::string& getReinforceName() const { return m_reinforceName; }
    bool getFightResult() const { return m_fightResult; }
    int getHonorValue() const { return m_honorValue; }
    int getFeats() const { return m_feats; }
    int getAttackerBoom() const { return m_attackerBoom; }
    int getAttackerBoomLimite() const { return m_attackerBoomLimite; }
    int getDefenderBoom() const { return m_defenderBoom; }
    int getDefenderBoomLimite() const { return m_defenderBoomLimite; }
    int getDefenderBoomLose() const { return m_defenderBoomLose; }
    int getSelfRank() const { return m_selfRank; }
    int getTargetRank() const { return m_targetRank; }
    float getAttackerShipLoseRate() const { return m_attackerShipLoseRate; }
    float getDefenderShipLoseRate() const { return m_defenderShipLoseRate; }
    int getRounds() const { return m_rounds; }

    const std::string& getScoutName() const { return m_scoutName; }
    std::int64_t getMetal() const { return m_metal; }
    std::int64_t getOil() const { return m_oil; }
    std::int64_t getSilicon() const { return m_silicon; }
    std::int64_t getUranium() const { return m_uranium; }
    std::int64_t getMoney() const { return m_money; }
    int getProduction() const { return m_production; }
    bool getIsAllianceEnemy() const { return m_isAllianceEnemy; }
    int getIslandEndTime() const { return m_islandEndTime; }

private:
    void readReport(client::IoBuffer* buffer, bool withDetail);
    void readArenaReport(client::IoBuffer* buffer, bool withDetail);
    void readTorpedoReport(client::IoBuffer* buffer, bool withDetail);
    void readMail(client::IoBuffer* buffer);
    std::string nameOfIsland(const std::string& fallback) const;
    std::string titleOfFight() const;
    bool isAtIsland() const; // whether the player has attacked an island, boss or monster of the static data
    engine::Ref<engine::Dictionary> getCrossServerFightPlayerInfoArray() const;
    engine::Array* officers(const char* side) const;

    int m_id = 0; // the mail's number on the server; in an unsent mail to a whole alliance, the alliance's id
    std::string m_title;
    int m_type = 0;
    std::string m_sender;
    std::string m_receiver;
    int m_sendTime = 0; // when the mail was sent, in seconds since 1970
    std::string m_content;
    bool m_massEmail = false; // whether the mail went to many players
    int m_state = 0; // 1 once the player has read the mail
    bool m_awardState = false; // whether the player has taken the mail's rewards
    int m_declareActivityTime = 0; // until when the player can answer a declaration of war, by the server's clock
    bool m_replyState = false; // whether the declaration of war has been answered
    bool m_isShared = false;
    int m_fightReportType = 0;
    int m_fightType = 0;
    int m_islandSid = 0; // the target's sid in the static data; 0 for a player's island
    int m_islandIndex = -1; // the target's cell on the map; -1 until the details are read
    int m_attackerIndex = -1; // the attacker's cell on the map
    std::string m_titleTargetName;
    std::string m_targetName;
    std::string m_attackerName;
    std::string m_attackerAllianName;
    std::string m_attackerServerName;
    std::string m_defenderName;
    std::string m_defenderAllianName;
    std::string m_defenderServerName;
    std::string m_reinforceName;
    bool m_fightResult = false; // whether the player has won; in an AllianceWarReport or CrossServerReport, whether the attacker has
    int m_honorValue = 0;
    int m_feats = 0;
    int m_attackerBoom = 0; // prosperity of the attacker's island
    int m_attackerBoomLimite = 0;
    int m_defenderBoom = 0;
    int m_defenderBoomLimite = 0;
    int m_defenderBoomLose = 0;
    int m_selfRank = 0; // the player's rank in the arena
    int m_targetRank = 0;
    float m_attackerShipLoseRate = 0;
    float m_defenderShipLoseRate = 0;
    int m_rounds = 0; // the round of an alliance war in which the battle was fought
    std::string m_scoutName;
    std::int64_t m_metal = 0;
    std::int64_t m_oil = 0;
    std::int64_t m_silicon = 0;
    std::int64_t m_uranium = 0;
    std::int64_t m_money = 0;
    int m_production = 0;
    bool m_isAllianceEnemy = false;
    int m_islandEndTime = 0;
    std::string m_attackerCountry;
    std::string m_defenderCountry;
    int m_attackLevel = 0;
    int m_defenceLevel = 0;
    Awards m_awardObjArray;
    Awards m_awardInfoArray;
    std::map<int, int> m_resourceInfoDic;
    std::vector<ShipChange> m_attackShipInfoArray;
    std::vector<ShipChange> m_defenceShipInfoArray;
    std::vector<Sighting> m_scoutArray;
    std::vector<int> m_buffIdArray;

    engine::Ref<client::IoBuffer> m_data; // the battle as the server has sent it
    bool m_hasBattlePlayData = false;
    engine::Ref<engine::Dictionary> m_playerInfoArray = engine::make<engine::Dictionary>();
    FightReader::Events m_fightEventArray;
};
