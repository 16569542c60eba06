#pragma once

#include "server/sea/Battle.h"

#include <optional>

namespace practice {

// What a player reads about a battle, in his mail or elsewhere.
struct BattleReport {
    struct Prosperity {
        int value = 0;
        int limit = 0;
    };

    void write(client::IoBuffer& buffer, const Battle& battle) const;

    int fightType = 0; // a ReportKind: the battle from his side
    bool isWon = false; // by the reader
    std::string attacker;
    std::string attackerAlliance;
    int attackerCell = -1;
    std::string defender;
    std::string defenderAlliance;
    std::string protector; // who defends in his place
    std::string target;
    int targetCell = 0;
    int islandSid = 0; // 0: a player's island
    int honour = 0;
    int feats = 0;
    std::vector<RewardState> rewards;
    std::map<int, int> resources; // won or lost, by kind
    std::optional<std::array<Prosperity, 2>> prosperity; // the attacker's and the defender's
    int prosperityLost = 0; // by the defender
};

} // namespace practice
