#pragma once

#include "sample/AwardObj.h"

#include <string>

// What one day of a newcomer's week offers

// A gift that he takes
struct RecruitAwardInfo {
    enum State { NotYet, Claimable, Claimed };

    void bytesRead(client::IoBuffer& buffer);
    bool waits(int vipLevel) const; // for this player

    int state = NotYet;
    int limitVipLevel = 0; // 0: free for everybody
    std::vector<AwardObj> awards;
};

// Something to do, and what it brings
struct RecruitTask {
    void bytesRead(client::IoBuffer& buffer);

    std::string description; // with how far he is
    int state = RecruitAwardInfo::NotYet;
    std::vector<AwardObj> awards;
};

// A thing at half its price, once
struct HalfDiscount {
    bool isBuy = false;
    int propSid = 0;
};

struct WelfareOneDay {
    void bytesRead(client::IoBuffer& buffer);
    void byteReadTaskWelfare(client::IoBuffer& buffer);

    // What waits for the player
    bool hasDailyAward(int vipLevel) const { return free.waits(vipLevel) || vip.waits(vipLevel); }
    bool hasTaskAward() const;

    RecruitAwardInfo free;
    RecruitAwardInfo vip;
    std::vector<RecruitTask> tasks;
    HalfDiscount discount;
};
