#pragma once

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "game/social/RankInfoItem.h"
#include "sample/AwardObj.h"

// The reward for a range of ranks on the treasure island
class AwardRank_New : public engine::Object {
public:
    int rankTop = 0; // the best rank that gets the reward
    int rankBottom = 0;
    std::vector<AwardObj> awards;
};

// A thing that the island's market offers. The player can buy one thing at each visit.
class MarketItem : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getItemSid() const { return m_sid; }
    int getItemNum() const { return m_num; }
    int getItemPrice() const { return m_price; } // in gems
    bool getBuyState() const { return m_isBought; }
    void setBuyState(bool isBought) { m_isBought = isBought; }

private:
    int m_sid = 0;
    int m_num = 0;
    int m_price = 0;
    bool m_isBought = false;
};

// The activity in which the player goes around the treasure island by dice. Squares count from 0. Only the
// activity's end is known from login on; all else comes once the board has asked for it.
class TreasurIslandManager : public ActivityRecord, public TreasurIslandRules {
public:
    static constexpr int type = PromotionKind::TreasureIsland;
    static constexpr int eventMove = 1661;
    static constexpr int eventDice = 1662; // fired when the number of dice has changed, or how many gems count towards new dice
    static constexpr int eventRanking = 1663;
    static constexpr int eventHands = 1664;
    static constexpr int eventOver = 2956;
    static constexpr int eventBought = 2957;

    using enum IslandSquare::Kind;

    struct Find {
        std::vector<AwardObj> awards;
        int wishes = 0; // number of earlier wishes that came true with this find
    };
    // Where the last throw has led the player. The board shows it step by step, while the record may already hold later values.
    struct Move {
        int from = 0;
        int points = 0;
        int reached = 0; // the square that the throw reaches
        int end = 0; // the square behind the tunnel, if the throw reaches a tunnel; otherwise the same as `reached`
        int adventure = None;
        Find find;
        int wishes = 0; // number of wishes that wait for a find, if the player has just made one
    };
    struct Hands {
        int opponents = 0; // the islander's gesture, 1 to 3
        bool isWon = false;
        Find find;
    };

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;

    void bytesInitRead(client::IoBuffer* buffer);
    void bytesMoveRead(client::IoBuffer* buffer, bool isGoldDie);
    void bytesHandsRead(client::IoBuffer* buffer);
    void bytesDiceRead(client::IoBuffer* buffer);
    void bytesRankRead(client::IoBuffer* buffer);

    int getPayS() const { return m_payStep; } // gems that the player has to buy for one more die
    int getCostS() const { return m_costStep; } // gems that the player has to spend for one more die
    int getPayNum() const { return m_payNum; }
    int getCostNum() const { return m_costNum; }
    int getCraps() const { return m_dice; }
    int getGlodCraps() const { return m_goldDice; }
    int getCurCount() const { return m_round; } // the player's round around the island, from 1
    int getRanking() const { return m_ranking; } // the player's rank on the treasure island; 0 if he has none
    int getWishesTimes() const { return m_wishes; }
    int getCurGridIndex() const { return m_square; }
    const Move& getMove() const { return m_move; }
    const Hands& getHands() const { return m_hands; }

    const std::vector<engine::Ref<AwardRank_New>>& getAwardRankSpArray() const { return m_rankAwards; }
    const std::vector<engine::Ref<RankInfoItem>>& getRankDataArray() const { return m_ranks; }
    const engine::Ref<RankInfoItem>& getMyRankData() const { return m_ownRank; } // null until the server has sent the ranking

    // What the market offered when the player last reached it.
    const std::vector<engine::Ref<MarketItem>>& getMarketItemArray() const { return m_market; }
    void setMarketItemArray(const std::vector<engine::Ref<MarketItem>>& market) { m_market = market; }
    bool isHaveCost() const; // whether the player has already bought something at this visit to the market
    MarketItem* noteBought(int sid);

private:
    Find readFind(client::IoBuffer& buffer);
    void readMarket(client::IoBuffer& buffer);

    int m_endTime = 0; // when the activity ends, by the server's clock
    int m_payStep = 0;
    int m_costStep = 0;
    int m_payNum = 0;
    int m_costNum = 0;
    int m_dice = 0;
    int m_goldDice = 0;
    int m_round = 1;
    int m_ranking = 0;
    int m_wishes = 0;
    int m_square = 0;
    Move m_move;
    Hands m_hands;
    std::vector<engine::Ref<AwardRank_New>> m_rankAwards;
    std::vector<engine::Ref<RankInfoItem>> m_ranks;
    engine::Ref<RankInfoItem> m_ownRank;
    std::vector<engine::Ref<MarketItem>> m_market;
};
