#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A super chip at one level, for one of an officer's slots.
class OfficerEquipInfo : public engine::Copying<OfficerEquipInfo, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    int getNextLvSid() const { return m_nextLvSid; }
    void setNextLvSid(int nextLvSid) { m_nextLvSid = nextLvSid; }
    int getIndexType() const { return m_indexType; }
    void setIndexType(int indexType) { m_indexType = indexType; }
    int getLv() const { return m_lv; }
    void setLv(int lv) { m_lv = lv; }
    std::vector<float>& getAddValueArray() { return m_addValueArray; }
    std::vector<int>& getComposeAndIntensifyNeededArray() { return m_composeAndIntensifyNeededArray; }

private:
    std::string m_name;
    std::string m_imageName;
    std::string m_des;
    int m_nextLvSid = 0;
    int m_indexType = 0; // the slot
    int m_lv = 0; // 0: not implanted
    std::vector<float> m_addValueArray; // by attribute
    std::vector<int> m_composeAndIntensifyNeededArray; // what the level costs: sids and counts by turns
};
