/*
 * Keeps the data of one challenge point: its texts, star, counts of challenges and resets, and the
 * lists of gem costs and enemy troops. The setters store what they get without checking it against
 * the other fields. Code that changes a count must therefore look at the limit beside it first.
 * The two lists are handed out by reference and filled in place.
 */
#pragma once

#include "sample/Sample.h"
#include "sample/island/EnemyTroop.h"

#include <string>
#include <vector>

// A point where ship equipment is won.
class EQChallengePoint : public engine::Copying<EQChallengePoint, Sample> {
public:
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    int getStar() const { return m_star; }
    void setStar(int star) { m_star = star; }
    int getLimitCount() const { return m_limitCount; }
    void setLimitCount(int limitCount) { m_limitCount = limitCount; }
    int getChallengeCount() const { return m_challengeCount; }
    // Takes a count above the limit as it is; getLimitCount has to be compared by the caller.
    void setChallengeCount(int challengeCount) { m_challengeCount = challengeCount; }
    int getResetCount() const { return m_resetCount; }
    void setResetCount(int resetCount) { m_resetCount = resetCount; }
    int getResetLimitCount() const { return m_resetLimitCount; }
    void setResetLimitCount(int resetLimitCount) { m_resetLimitCount = resetLimitCount; }
    int getPrevPoint() const { return m_prevPoint; }
    void setPrevPoint(int prevPoint) { m_prevPoint = prevPoint; }
    // This is the list itself and not a copy, so what a caller appends or clears stays with the
    // point.
    std::vector<int>& getGemCost() { return m_gemCost; }
    std::vector<engine::Ref<CheckPointTroopInfo>>& getTroopArray() { return m_troopArray; }

private:
    std::string m_description;
    std::string m_name;
    std::string m_style; // a picture's name
    int m_star = 0;
    int m_limitCount = 0;
    int m_challengeCount = 0; // used today
    int m_resetCount = 0;
    int m_resetLimitCount = 0;
    int m_prevPoint = 0;
    std::vector<int> m_gemCost; // of each reset
    std::vector<engine::Ref<CheckPointTroopInfo>> m_troopArray;
};
