#pragma once

#include "game/crossserver/CrossServerRules.h"
#include "game/crossserver/LadderRecords.h"
#include "sample/role/PlayerPart.h"

// The player's place on the ladder of all servers: his points, the fleet that fights for him, his opponents, and what his
// tokens buy.
class CrossServerChallenge : public PlayerPart, public CrossServerChallengeRules {
public:
    static constexpr int eventOpponents = 2076;
    static constexpr int eventCounts = 2078; // of fights, or of what is sold
    static constexpr int eventInfo = 2080;
    static constexpr int eventShop = 2081;
    static constexpr int eventReplaced = 2082; // all of it, by the server
    static constexpr int eventLoaded = 2083; // all of it, as the game has asked
    static constexpr int eventFleet = 2084; // another one has been saved

    static CrossServerChallenge& instance() { return ofPlayer<CrossServerChallenge>(); }

    // As a login tells it
    void bytesRead(client::IoBuffer& buffer) override;
    // The whole state, and its parts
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
    void follow(const CrossServerIntegrateChallenger& own); // as the ranking shows him, which others change, too
    int getCurrentChallengeCount() const { return m_fights; }
    int getChallengeCountLimit() const { return m_mostFights; }
    void setChallengeCountLimit(int limit) { m_mostFights = limit; }
    bool isFightLeft() const { return m_fights < m_mostFights; }
    int getAddChallengeCountGemCost() const; // of one fight more
    int getFlushCount() const { return m_refreshes; }
    void setFlushCount(int count) { m_refreshes = count; }
    int getFreeFlushChallengerListCount() const;
    bool getIsVisibleChallenge() const { return m_isOpen; }
    int getFlushIntegratePropListTime() const { return m_shopEndsAt; }

    const std::vector<engine::Ref<CrossServerIntegrateChallenger>>& getTheChallengerAIArray() const { return m_opponents; }
    const std::vector<engine::Ref<IntegrateProp>>& getIntegratePropArray() const { return m_goods; }
    IntegrateProp* getIntegrateProp(int propSid) const; // null where it isn't sold
    const std::vector<engine::Ref<Fleet>>& getFleetDic() const { return m_fleets; }
    void setFleetDic(std::vector<engine::Ref<Fleet>> fleets) { m_fleets = std::move(fleets); }

private:
    bool m_isEnabled = false;
    int m_points = 0;
    int m_tokens = 0;
    int m_rank = 0;
    int m_fights = 0; // today
    int m_mostFights = freeChallengeCount;
    int m_refreshes = 0; // of the opponents, today
    bool m_isOpen = true;
    int m_shopEndsAt = 0; // by the server's clock
    std::vector<engine::Ref<CrossServerIntegrateChallenger>> m_opponents;
    std::vector<engine::Ref<IntegrateProp>> m_goods;
    std::vector<engine::Ref<Fleet>> m_fleets;
};
