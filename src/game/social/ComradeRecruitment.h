#pragma once

#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <map>
#include <string>
#include <vector>

// Somebody who plays because the player has invited him
class ComradeInfo : public engine::Object {
public:
    static constexpr int smallestRecord = 26; // in bytes

    void bytesRead(client::IoBuffer& buffer);
    bool isOnline() const { return m_offlineTime <= 0; }

    int getId() const { return m_id; }
    int getSid() const { return m_sid; }
    const std::string& getName() const { return m_name; }
    int getHeadSid() const { return m_headSid; }
    int getFrameSid() const { return m_frameSid; }
    int getLevel() const { return m_level; }
    int getBattlePower() const { return m_battlePower; }
    int getOfflineTime() const { return m_offlineTime; } // seconds that he has been away; 0 or less: online

private:
    int m_id = 0;
    int m_sid = 0;
    std::string m_name;
    int m_headSid = 0;
    int m_frameSid = 0;
    int m_level = 0;
    int m_battlePower = 0;
    int m_offlineTime = 0;
};

// What the player gets for something that his comrades have done
class ComradeRecruitmentRewardInfo : public engine::Object {
public:
    enum Status { Unmet, Claimable };

    void bytesRead(client::IoBuffer& buffer);

    int getId() const { return m_id; }
    int getType() const { return m_type; } // its group
    void setType(int type) { m_type = type; }
    const std::string& getRequirement() const { return m_requirement; }
    int getEarnedRewardCount() const { return m_earnedRewardCount; }
    int getMaxEarnedRewardCount() const { return m_maxEarnedRewardCount; }
    int getStatus() const { return m_status; }
    const std::vector<AwardObj>& getTheRewardObjArray() const { return m_rewards; }

private:
    int m_id = 0;
    int m_type = 0;
    std::string m_requirement;
    int m_earnedRewardCount = 0;
    int m_maxEarnedRewardCount = 0;
    int m_status = Unmet;
    std::vector<AwardObj> m_rewards;
};

// The player's comrades, and the rewards for what they achieve. Whoever the server has told once stays; a later record
// changes him.
class ComradeRecruitment : public PlayerPart {
public:
    static constexpr int eventClaimed = 1958;
    static constexpr int eventComrades = 1959;
    static constexpr int eventAll = 1960; // rewards, too

    enum Group { Recharge = 1, Level, Combat };
    using Comrades = std::vector<engine::Ref<ComradeInfo>>;
    using Rewards = std::vector<engine::Ref<ComradeRecruitmentRewardInfo>>;

    static ComradeRecruitment& instance() { return ofPlayer<ComradeRecruitment>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void bytesReadComradesInfo(client::IoBuffer& buffer);
    void bytesReadRewardGroupsInfo(client::IoBuffer& buffer);

    // Those online first, then by level
    Comrades getTheComradesInfoArray() const;
    const Rewards& getRewards(int group) const;
    bool isClaimable(int group) const; // one of them

private:
    Comrades m_comrades; // in the order in which they came
    std::map<int, Rewards> m_rewards; // by group
};
