#pragma once

#include "common/ClaimState.h"
#include "sample/task/Task.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A task with several stages. The player gets a reward for each stage.
class Achievement : public engine::Copying<Achievement, Task> {
public:
    using enum AchievementGroup::Group;

    // Reads only the sid. Null for an achievement that this client doesn't know.
    static engine::Ref<Achievement> bytesReadAchievement(client::IoBuffer* buffer);
    Achievement()
        : Copying(std::make_shared<Stages>())
    {
    }
    int getMaxProgress() const { return static_cast<int>(stages().achievementCondition.size()); }
    // Looks up the goal of the current stage in the data.
    void updateMaxValue();

    // Each list has an entry for each stage.
    std::vector<int>& getAchievementCondition() { return stages().achievementCondition; }
    std::vector<int>& getAchievementCondition2() { return stages().achievementCondition2; }
    std::vector<std::string>& getAchievementCondition3() { return stages().achievementCondition3; }
    std::vector<int>& getAchievementPoints() { return stages().achievementPoints; }
    std::vector<std::vector<std::string>>& getAchievementAward() { return stages().achievementAward; }

    const std::string& getDetailed_description() const { return stages().detailed_description; }
    void setDetailed_description(std::string detailed_description)
    {
        static_cast<Stages&>(ownData()).detailed_description = std::move(detailed_description);
    }
    int getAchievementProgress() const { return m_achievementProgress; }
    void setAchievementProgress(int achievementProgress) { m_achievementProgress = achievementProgress; }
    std::int64_t getAchievementValue() const { return m_achievementValue; }
    void setAchievementValue(std::int64_t achievementValue) { m_achievementValue = achievementValue; }
    std::int64_t getMaxValue() const { return m_maxValue; }
    void setMaxValue(std::int64_t maxValue) { m_maxValue = maxValue; }
    int getSortNum() const { return m_sortNum; }
    void setSortNum(int sortNum) { m_sortNum = sortNum; }
    int getComplete() const { return m_complete; }
    void setComplete(int complete) { m_complete = complete; }

private:
    // What the data says of the task and of each stage
    struct Stages : Data {
        std::shared_ptr<Data> copy() const override { return std::make_shared<Stages>(*this); }

        std::string detailed_description; // the key of a text
        std::vector<int> achievementCondition; // the value that each stage asks for
        std::vector<int> achievementCondition2;
        std::vector<std::string> achievementCondition3;
        std::vector<int> achievementPoints;
        std::vector<std::vector<std::string>> achievementAward;
    };
    Stages& stages() const { return static_cast<Stages&>(*m_data); }

    int m_achievementProgress = 0; // for how many stages the player has claimed the reward
    std::int64_t m_achievementValue = 0; // how far the player is; the stage is finished at m_maxValue
    std::int64_t m_maxValue = 0; // the value that the current stage asks for
    int m_sortNum = 0; // a value of AchievementGroup
    int m_complete = 0;
};
