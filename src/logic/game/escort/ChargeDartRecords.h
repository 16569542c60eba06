#pragma once

#include "game/social/PlayerCard.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// A convoy at sea
struct ChargeDartMan : engine::Object {
    static engine::Ref<ChargeDartMan> bytesRead(client::IoBuffer& buffer);

    std::string name; // the name of the convoy's owner
    int playerId = 0;
    int type = 0; // type of the convoy's ship, from 1
    bool isHigh = false; // whether the convoy carries several times as much as a usual one
};

// An attack on the player's own convoy
struct ChargeDartLoss : engine::Object {
    static engine::Ref<ChargeDartLoss> bytesRead(client::IoBuffer& buffer);

    std::string name; // the attacker's name
    int mailId = 0; // id of the report about the attack; 0 if there is none
};

// A type of ship, and what it brings home
struct ChargeDartGoods : engine::Object {
    static engine::Ref<ChargeDartGoods> bytesRead(client::IoBuffer& buffer);

    int type = 0;
    std::vector<AwardObj> awards;
};

// Another player's convoy, as the player sees it before he attacks
struct ChargeDartTargetInfo : engine::Object {
    static engine::Ref<ChargeDartTargetInfo> bytesRead(client::IoBuffer& buffer);

    int playerId = 0;
    PlayerCard card;
    int plundered = 0; // how often the convoy has been plundered
    int mostPlunders = 0; // how often the convoy can be plundered in all
    int marker = 0; // tells this convoy from the same player's next one
    std::vector<AwardObj> awards; // what a plunder brings
};

// What the player's convoy has brought home, and who has plundered it on the way
struct ChargeDartResult : engine::Object {
    static engine::Ref<ChargeDartResult> bytesRead(client::IoBuffer& buffer);

    std::vector<AwardObj> awards;
    std::vector<engine::Ref<ChargeDartLoss>> losses;
};
