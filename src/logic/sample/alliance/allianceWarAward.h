#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A prize of the new alliance war.
class allianceWarAward : public engine::Copying<allianceWarAward, Sample> {
public:
    const std::string& gettitleDes() const { return m_titleDes; }
    void settitleDes(std::string titleDes) { m_titleDes = std::move(titleDes); }
    int getGemNum() const { return m_gemNum; }
    void setGemNum(int gemNum) { m_gemNum = gemNum; }
    std::vector<int>& getAwardSidArray() { return m_awardSidArray; }

private:
    std::string m_titleDes;
    int m_gemNum = 0;
    std::vector<int> m_awardSidArray; // sids of props and their numbers by turns
};
