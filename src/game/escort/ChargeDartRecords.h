#pragma once

#include "game/social/PlayerCard.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// What the server tells of convoys

// One that is under way
struct ChargeDartMan : engine::Object {
    static engine::Ref<ChargeDartMan> bytesRead(client::IoBuffer& buffer);

    std::string name; // of its owner, as is the id
    int playerId = 0;
    int type = 0; // of ship, from 1
    bool isHigh = false; // carries several times as much
};

// An attack on the player's own
struct ChargeDartLoss : engine::Object {
    static engine::Ref<ChargeDartLoss> bytesRead(client::IoBuffer& buffer);

    std::string name; // of the attacker
    int mailId = 0; // of the report; 0 where there is none
};

// A type of ship, and what it brings home
struct ChargeDartGoods : engine::Object {
    static engine::Ref<ChargeDartGoods> bytesRead(client::IoBuffer& buffer);

    int type = 0;
    std::vector<AwardObj> awards;
};

// Another player's convoy, as someone sees it who may attack it
struct ChargeDartTargetInfo : engine::Object {
    static engine::Ref<ChargeDartTargetInfo> bytesRead(client::IoBuffer& buffer);

    int playerId = 0;
    PlayerCard card;
    int plundered = 0; // so many times,
    int mostPlunders = 0; // of so many
    int marker = 0; // tells the server which convoy was meant
    std::vector<AwardObj> awards; // of a plunder
};

// What an own one has brought home, and who had taken something of it before
struct ChargeDartResult : engine::Object {
    static engine::Ref<ChargeDartResult> bytesRead(client::IoBuffer& buffer);

    std::vector<AwardObj> awards;
    std::vector<engine::Ref<ChargeDartLoss>> losses;
};
