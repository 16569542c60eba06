#pragma once

#include "parser/sample/Sample.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// A step of an activity, with what the player gets for it.
class Accumulation : public engine::Copying<Accumulation, Sample> {
public:
    int getSid() const { return m_id; }
    void setSid(int id) { m_id = id; }
    void setType(int type) { m_type = type; }
    void setDescription(std::string description) { m_description = std::move(description); }
    int getTotalNum() const { return m_totalNum; }
    void setTotalNum(int totalNum) { m_totalNum = totalNum; }
    int getCurrentNum() const { return m_currentNum; }
    void setCurrentNum(int currentNum) { m_currentNum = currentNum; }
    bool getState() const { return m_state; }
    void setState(bool state) { m_state = state; }
    int getPercentage() const { return m_percentage; }
    void setPercentage(int percentage) { m_percentage = percentage; }
    int getRequestLevel() const { return m_requestLevel; }
    void setRequestLevel(int requestLevel) { m_requestLevel = requestLevel; }
    int getUpperLimit() const { return m_upperLimit; }
    void setUpperLimit(int upperLimit) { m_upperLimit = upperLimit; }
    int getLowerLimit() const { return m_lowerLimit; }
    void setLowerLimit(int lowerLimit) { m_lowerLimit = lowerLimit; }
    int getAwardState() const { return m_awardState; }
    void setAwardState(int awardState) { m_awardState = awardState; }
    std::vector<AwardObj>& getAward() { return m_award; }

private:
    int m_id = 0; // the server's number for this step of rewards
    int m_type = 0;
    std::string m_description;
    int m_totalNum = 0; // the amount at which the step is reached; or how many of the spent gems come back
    int m_currentNum = 0;
    bool m_state = false;
    int m_percentage = 0;
    int m_requestLevel = 0; // the command centre's level that the step asks for
    int m_upperLimit = 0; // the best rank that gets the rewards; the next value is the worst one
    int m_lowerLimit = 0;
    int m_awardState = 0;
    std::vector<AwardObj> m_award;
};
