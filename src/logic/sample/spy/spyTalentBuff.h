#pragma once

#include "parser/sample/Sample.h"

#include <string>

// What a talent does to a spy, as reports of fights tell it.
class spyTalentBuff : public engine::Copying<spyTalentBuff, Sample> {
public:
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }

private:
    std::string m_des;
};
