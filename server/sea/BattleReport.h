#pragma once

#include "server/sea/Battle.h"

#include <optional>

namespace practice {

// What one player reads about a battle, in his mail or elsewhere.
struct BattleReport {
    struct Prosperity {
        int value = 0;
        int limit = 0;
    };

    void write(client::IoBuffer& buffer, const Battle& battle) const;

    int fightType = 0; // a ReportKind, which tells how the report's reader took part
    bool isWon = false; // whether the report's reader has won
    std::string attacker;
    std::string attackerAlliance;
    int attackerCell = -1;
    std::string defender;
    std::string defenderAlliance;
    std::string protector; // the player whose fleet protects the defender
    std::string target;
    int targetCell = 0;
    int islandSid = 0; // template of the island, 0 for a player's home
    int honour = 0;
    int feats = 0;
    std::vector<RewardState> rewards;
    std::map<int, int> resources; // resources that the report's reader has won or lost in the battle, by kind
    std::optional<std::array<Prosperity, 2>> prosperity; // of the attacker and of the defender
    int prosperityLost = 0; // what the defender has lost
};

} // namespace practice
