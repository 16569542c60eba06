#pragma once

#include "game/crossserver/CrossServerRules.h"
#include "game/crossserver/LadderRecords.h"
#include "sample/role/PlayerPart.h"

// The player's place on the ladder of all servers: his points, the fleet that fights for him, his opponents, and what his
// tokens buy.
class CrossServerChallenge : public PlayerPart, public CrossServerChallengeRules {
public:
    static constexpr int eventOpponents = 2076;
    static constexpr int eventCounts = 2078; // fired when the player has bought fights on the ladder, or goods in its shop
    static constexpr int eventInfo = 2080;
    static constexpr int eventShop = 2081;
    static constexpr int eventReplaced = 2082; // fired when the server has pushed the player's whole state on the ladder
    static constexpr int eventLoaded = 2083; // fired when the server has answered with the player's whole state on the ladder
    static constexpr int eventFleet = 2084; // fired when the player has saved another fleet for the ladder

    static CrossServerChallenge& instance() { return ofPlayer<CrossServerChallenge>(); }

    // Reads the ladder's part of the login.
    void bytesRead(client::IoBuffer& buffer) override;
    // Reads the player's whole state on the ladder. Each function after this one reads a part of it.
    void byteRead(client::IoBuffer& buffer);
    void byteReadInfo(client::IoBuffer& buffer);
    void byteReadChallengerAIArray(client::IoBuffer& buffer);
    void byteReadFleetDic(client::IoBuffer& buffer);
    void byteReadIntegrateProp(client::IoBuffer& buffer);

    bool getCrossServerChallengeIsEnable() const { return m_isEnabled; }
    int getIntegrate() const { return m_points; }
    int getToken() const { return m_tokens; }
    void setToken(int tokens) { m_tokens = tokens; }
    int getRank() const { return m_rank; }
    // Takes the player's rank and points from the ranking, since other captains' fights change them, too.
    void follow(const CrossServerIntegrateChallenger& own);
    int getCurrentChallengeCount() const { return m_fights; }
    int getChallengeCountLimit() const { return m_mostFights; }
    void setChallengeCountLimit(int limit) { m_mostFights = limit; }
    bool isFightLeft() const { return m_fights < m_mostFights; }
    int getAddChallengeCountGemCost() const; // price of one more fight on the ladder, in gems
    int getFlushCount() const { return m_refreshes; }
    void setFlushCount(int count) { m_refreshes = count; }
    int getFreeFlushChallengerListCount() const;
    bool getIsVisibleChallenge() const { return m_isOpen; }
    int getFlushIntegratePropListTime() const { return m_shopEndsAt; }

    const std::vector<engine::Ref<CrossServerIntegrateChallenger>>& getTheChallengerAIArray() const { return m_opponents; }
    const std::vector<engine::Ref<IntegrateProp>>& getIntegratePropArray() const { return m_goods; }
    IntegrateProp* getIntegrateProp(int propSid) const; // null if the shop doesn't sell it
    const std::vector<engine::Ref<Fleet>>& getFleetDic() const { return m_fleets; }
    void setFleetDic(std::vector<engine::Ref<Fleet>> fleets) { m_fleets = std::move(fleets); }

private:
    bool m_isEnabled = false;
    int m_points = 0;
    int m_tokens = 0;
    int m_rank = 0;
    int m_fights = 0; // number of the player's fights on the ladder today
    int m_mostFights = freeChallengeCount;
    int m_refreshes = 0; // how often the player has asked for other opponents on the ladder today
    bool m_isOpen = true;
    int m_shopEndsAt = 0; // when the ladder's shop gets other goods, by the server's clock
    std::vector<engine::Ref<CrossServerIntegrateChallenger>> m_opponents;
    std::vector<engine::Ref<IntegrateProp>> m_goods;
    std::vector<engine::Ref<Fleet>> m_fleets;
};
