#pragma once

#include "game/alliancewar/AllianceInBattleInfo.h"

class AllianceIsland;

// An island of the bidding war: who bids for it, and who fights there.
class AllianceWarIslandInfo : public engine::Object {
public:
    struct Competitor {
        int id = 0; // id of the alliance
        std::string name;
        int bet = 0;
    };
    using Alliances = std::vector<engine::Ref<AllianceInBattleInfo>>;

    void bytesRead(client::IoBuffer* buffer); // can be called again with newer data
    void clearTheAllianceInBattleData() { m_alliances.clear(); }
    AllianceInBattleInfo* getAllianceInBattle(int id) const;

    int getSid() const { return m_sid; }
    int getId() const { return m_id; } // the island's number in this war
    const AllianceIsland* getSample() const { return m_sample; } // the island's template; null if the data has none
    int getProduction() const { return m_production; }
    const std::string& getOccupierName() const { return m_occupierName; } // empty while nobody holds the island
    int getInitialBet() const;
    // The highest of the opening price, the last competitor's bid and the own bid
    int getCurrentInitialBet() const { return m_currentInitialBet; }
    bool getHasBet() const { return m_hasBet; } // whether the player's alliance has bid
    int getOwnBet() const { return m_ownBet; } // bid of the player's alliance, which others may have outbid
    const std::vector<Competitor>& getCompetitors() const { return m_competitors; }
    const Alliances& getTheAllianceInBattleInfoArray() const { return m_alliances; }

private:
    void readCompetitors(client::IoBuffer& buffer);

    int m_sid = 0;
    int m_id = 0;
    const AllianceIsland* m_sample = nullptr;
    int m_production = 0;
    std::string m_occupierName;
    int m_currentInitialBet = 0;
    bool m_hasBet = false;
    int m_ownBet = 0;
    std::vector<Competitor> m_competitors;
    Alliances m_alliances;
};
