#pragma once

#include "common/ClaimState.h"
#include "common/SocialTerms.h"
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
    int getOfflineTime() const { return m_offlineTime; } // seconds since the comrade left the game; 0 or less: he is online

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
    using enum ClaimState::State;

    void bytesRead(client::IoBuffer& buffer);

    int getId() const { return m_id; }
    int getType() const { return m_type; } // a ComradeReward::Group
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
    int m_status = NotClaimable;
    std::vector<AwardObj> m_rewards;
};

// The player's comrades, and the rewards for what they achieve. Both stay in their lists once the server has told them;
// later records only change them.
class ComradeRecruitment : public PlayerPart {
public:
    static constexpr int eventClaimed = 1958;
    static constexpr int eventComrades = 1959;
    static constexpr int eventAll = 1960; // comrades and rewards have changed

    using enum ComradeReward::Group;
    using Comrades = std::vector<engine::Ref<ComradeInfo>>;
    using Rewards = std::vector<engine::Ref<ComradeRecruitmentRewardInfo>>;

    static ComradeRecruitment& instance() { return ofPlayer<ComradeRecruitment>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void bytesReadComradesInfo(client::IoBuffer& buffer);
    void bytesReadRewardGroupsInfo(client::IoBuffer& buffer);

    // Comrades who are online come first, then those of a higher level.
    Comrades getTheComradesInfoArray() const;
    const Rewards& getRewards(int group) const;
    bool isClaimable(int group) const;

private:
    Comrades m_comrades; // in the order in which they came
    std::map<int, Rewards> m_rewards;
};
