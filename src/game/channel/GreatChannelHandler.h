#pragma once

#include "common/ServerPort.h"
#include "game/core/OrderSender.h"

#include <memory>

class MultFleetChoicer;

// One request about the great channel: make<GreatChannelHandler>()->getAward(point). What comes back changes the player's
// GreatChannelManager.
class GreatChannelHandler : public engine::Object, public OrderSender {
public:
    void chooseDegree(int degree);
    // The replay starts when the answer has come.
    void attack(int point, const MultFleetChoicer& fleets);
    // What the player's chest at a point holds
    void getAward(int point);
    // Of the period before
    void drawAward();

    // These change nothing.
    void getRankData(int degree); // the next page
    void renewRankData(int degree); // the first one, in whose place all that was known goes
    void getRankTopData(int degree);
    void backFight(int point); // the replay of the best fight there

    void action(client::ActionEvent& event) override;

private:
    enum Action { Degree = 1, ClaimRankAward = 3, RankPage = 5, TopList, Replay = 37, Chest = 79, Fight = 8001 };

    void askForRanking(int degree);
    void takeFight(client::IoBuffer& reply) const;
    void takeChest(client::IoBuffer& reply) const;
    void takeRankAward(client::IoBuffer& reply) const;

    std::shared_ptr<MultFleetChoicer> m_fleets; // that fight
    int m_page = 0;
    bool m_isAnew = false;
};
