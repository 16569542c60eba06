#pragma once

#include "common/ClaimState.h"
#include "sample/AwardObj.h"

#include <string>

// A gift of a newcomer's first week
struct RecruitAwardInfo {
    using enum ClaimState::State;

    void bytesRead(client::IoBuffer& buffer);
    bool waits(int vipLevel) const; // whether a player with this VIP level can take the gift now

    int state = NotClaimable;
    int limitVipLevel = 0; // the VIP level that the gift asks for; 0: it is free for everybody
    std::vector<AwardObj> awards;
};

// A task of a newcomer's first week, and the reward for it
struct RecruitTask {
    void bytesRead(client::IoBuffer& buffer);

    std::string description; // the task's text, with the player's progress
    int state = RecruitAwardInfo::NotClaimable;
    std::vector<AwardObj> awards;
};

// An item that the player can buy once at half its price
struct HalfDiscount {
    bool isBuy = false;
    int propSid = 0;
};

struct WelfareOneDay {
    void bytesRead(client::IoBuffer& buffer);
    void byteReadTaskWelfare(client::IoBuffer& buffer);

    bool hasDailyAward(int vipLevel) const { return free.waits(vipLevel) || vip.waits(vipLevel); }
    bool hasTaskAward() const;

    RecruitAwardInfo free;
    RecruitAwardInfo vip;
    std::vector<RecruitTask> tasks;
    HalfDiscount discount;
};
