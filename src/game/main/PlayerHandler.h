#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/social/PlayerCard.h"

#include <functional>
#include <string>

// Orders and questions about the player himself. One object an order.
class PlayerHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventPlanLevelTaken = 2059; // an award of the growth plan
    static constexpr int eventPlanNumberTaken = 2060;
    static constexpr int eventGuide = 1123; // the commander has learnt, while the tutorial runs
    static constexpr int eventGuideSkipped = 1079;

    void promoteRank() { send(1, 1023); }
    void promoteLeader() { send(2, 1024); }
    void getDailyHonor() { send(3, 1026); }
    void buyEnergy() { send(4, 1028); }
    void buyBuilder() { send(5, 1036); }
    void buyAndPromoteLeader() { send(6, 1035); }
    void finishGuide(int index, bool flag);
    void skipGuide(int index, const std::string& name);
    // What others can see of a player
    void getPlayerInfo(const std::string& name, std::function<void(const PlayerCard& card)> show);
    void clearSkill() { send(18, 1168); }
    void saveLuckyRate();
    void saveGuideIndex(const std::string& name);
    void joinGrowUp() { send(62, 62); }
    void getGrowUpLevelAward(int level);
    void getGrowUpNumAward(int count);
    void recoverBoom();
    void sendActionBuff(int sid);

    void action(client::ActionEvent& event) override;

private:
    struct Answer;
    static const Answer answers[];

    // A command byte, then what it needs.
    template <class Write> void send(int command, int action, Write write);
    // The same without holding the player up.
    template <class Write> void report(int command, int action, Write write);
    void send(int command, int action);
    void leaderPromoted(client::IoBuffer& reply, bool withProp);

    int m_guideIndex = 0;
    std::string m_name; // of whom the player asks about
    std::function<void(const PlayerCard& card)> m_show;
};
