#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A super chip at one level, for one of an officer's slots.
class OfficerEquipInfo : public engine::Copying<OfficerEquipInfo, Sample> {
public:
    enum Type { Locked, Implantable, Implanted, Strengthenable };

    // With what its level costs; null where the data has no such chip.
    static engine::Ref<OfficerEquipInfo> create(int sid);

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
    bool getIsInUse() const { return m_lv > 0; }
    bool getIsMaxLv() const;
    Type getTheType() const;
    bool hasWhatItNeeds() const; // the player
    std::vector<float>& getAddValueArray() { return m_addValueArray; }
    std::vector<int>& getNeedProps() { return m_needProps; }
    // Each a NormalProp or an OfficerEquipMaterial, whose count is the number needed
    const std::vector<engine::Ref<Sample>>& getComposeAndIntensifyNeededArray() const { return m_composeAndIntensifyNeededArray; }

private:
    void resetComposeAndIntensifyNeededArray();

    std::string m_name;
    std::string m_imageName;
    std::string m_des;
    int m_nextLvSid = 0;
    int m_indexType = 0; // the slot
    int m_lv = 0; // 0: not implanted
    std::vector<float> m_addValueArray; // by attribute
    std::vector<int> m_needProps; // what the next level costs: sids and counts by turns
    std::vector<engine::Ref<Sample>> m_composeAndIntensifyNeededArray;
};
