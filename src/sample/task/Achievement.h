#pragma once

#include "sample/task/Task.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A task with stages, each with a reward of its own.
class Achievement : public engine::Copying<Achievement, Task> {
public:
    enum SortGroup { Claimable = 1, InProgress, Done };

    // Null where there is no such achievement; its record has the same length for all.
    static engine::Ref<Achievement> bytesReadAchievement(client::IoBuffer* buffer);
    Achievement()
        : Copying(std::make_shared<Stages>())
    {
    }
    int getMaxProgress() const { return static_cast<int>(stages().achievementCondition.size()); }
    // Takes the current stage's goal from the data.
    void updateMaxValue();

    // By stage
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
    // What the data says of each stage, and of any task
    struct Stages : Data {
        std::shared_ptr<Data> copy() const override { return std::make_shared<Stages>(*this); }

        std::string detailed_description; // a key
        std::vector<int> achievementCondition; // what the counter must reach
        std::vector<int> achievementCondition2;
        std::vector<std::string> achievementCondition3;
        std::vector<int> achievementPoints;
        std::vector<std::vector<std::string>> achievementAward;
    };
    Stages& stages() const { return static_cast<Stages&>(*m_data); }

    int m_achievementProgress = 0; // stages done
    std::int64_t m_achievementValue = 0; // the counter
    std::int64_t m_maxValue = 0; // that the current stage needs
    int m_sortNum = 0; // a SortGroup
    int m_complete = 0; // a mark of the task screen
};
