#pragma once

#include "common/Requests.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/social/PlayerCard.h"

#include <functional>
#include <string>

// The player's orders, and his questions about himself and others. Each object sends one.
class PlayerHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventLeaderPromoted = 1024; // fired with changeI; the value is 0 if the commander's promotion has failed
    static constexpr int eventSkillsCleared = 1168;
    static constexpr int eventBuffSent = 69;
    static constexpr int eventPlanLevelTaken = 2059; // fired when the growth plan's award for a level was taken
    static constexpr int eventPlanNumberTaken = 2060;
    static constexpr int eventGuide = 1123; // fired when the player has tried to raise his commander level during the tutorial
    static constexpr int eventGuideSkipped = 1079;
    static constexpr int eventGuideGoesOn = 1080; // fired when the tutorial couldn't be skipped

    void promoteRank() { send(PlayerRequest::PromoteRank); }
    void promoteLeader() { send(PlayerRequest::PromoteLeader); }
    void getDailyHonor(); // comes with the rest of today's login award
    void buyEnergy() { send(PlayerRequest::BuyEnergy); }
    void buyBuilder() { send(PlayerRequest::BuyBuildQueue); }
    void buyAndPromoteLeader() { send(PlayerRequest::PromoteLeaderForGems); }
    void finishGuide(int index, bool flag);
    void skipGuide(int index, const std::string& name);
    // Asks what others can see of a player, and gives his card to `show`.
    void getPlayerInfo(const std::string& name, std::function<void(const PlayerCard& card)> show);
    void clearSkill() { send(PlayerRequest::ForgetSkills); }
    void saveLuckyRate();
    void saveGuideIndex(const std::string& name);
    void joinGrowUp() { send(PlayerRequest::JoinGrowthPlan); }
    void getGrowUpLevelAward(int level);
    void getGrowUpNumAward(int count);
    void recoverBoom();
    void sendActionBuff(int sid);

    void action(client::ActionEvent& event) override;

private:
    struct Request;
    static const Request requests[];

    void send(const Command& request);
    void send(int number) { send(command(number)); }
    // Sends a report, for whose answer the player doesn't wait.
    void report(const Command& request);
    void leaderPromoted(client::IoBuffer& reply, bool withProp);

    int m_guideIndex = 0;
    std::string m_name; // the player whose card is asked for
    std::function<void(const PlayerCard& card)> m_show;
};
