#pragma once

#include "sample/task/GreatCondition.h"

#include <string>
#include <vector>

// A task for the player in a battle at a point of the great channel
class GreatTask : public Sample {
public:
    // Nobody copies these tasks: the game uses the templates.
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return nullptr; }
    void initConditionArray(const std::vector<int>& sids);

    void setDescription(std::string description) { m_description = std::move(description); }
    int getAwardSid() const { return m_awardSid; }
    void setAwardSid(int awardSid) { m_awardSid = awardSid; }
    std::vector<engine::Ref<GreatCondition>>& getConditionArray() { return m_conditionArray; }

private:
    std::string m_description; // the key of a text
    int m_awardSid = 0;
    std::vector<engine::Ref<GreatCondition>> m_conditionArray;
};
