#pragma once

#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"

class MultFleetChoicer;

// Sends a request about the great channel: make<GreatChannelHandler>()->getAward(point). The answer changes the
// player's GreatChannelManager.
class GreatChannelHandler : public engine::Object, public OrderSender {
public:
    void chooseDegree(int degree);
    void attack(int point, const MultFleetChoicer& fleets);
    // Claims what waits at a point: its chest, and the rewards of its tasks.
    void getAward(int point);
    // Claims the reward for the player's rank in the previous period.
    void drawAward();

    void getRankData(int degree); // asks for the next page of the ranking
    void renewRankData(int degree); // asks for the first page, which replaces all known ones
    void getRankTopData(int degree);
    void backFight(int point); // asks for the best fight at this point, and shows it

    void action(client::ActionEvent& event) override;

private:
    void askForRanking(int degree);
    void takeFight(client::IoBuffer& reply) const;
    void takeChest(client::IoBuffer& reply) const;
    void takeRankAward(client::IoBuffer& reply) const;

    Asker m_asker;
    int m_page = 0;
    bool m_isAnew = false;
};
