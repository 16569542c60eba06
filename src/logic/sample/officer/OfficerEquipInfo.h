#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A super chip of one level. It fits in one of an officer's slots.
class OfficerEquipInfo : public engine::Copying<OfficerEquipInfo, Sample> {
public:
    enum Type { Locked, Implantable, Implanted, Strengthenable };

    // Also looks up what the next level costs. Null where the data has no such chip.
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
    bool hasWhatItNeeds() const; // the player has all that the next level costs
    std::vector<float>& getAddValueArray() { return m_addValueArray; }
    std::vector<int>& getNeedProps() { return m_needProps; }
    // What the next level costs: props and materials, each with the needed number as its count.
    const std::vector<engine::Ref<Sample>>& getComposeAndIntensifyNeededArray() const { return m_composeAndIntensifyNeededArray; }

private:
    void resetComposeAndIntensifyNeededArray();

    std::string m_name;
    std::string m_imageName;
    std::string m_des;
    int m_nextLvSid = 0;
    int m_indexType = 0; // the officer's slot for the chip
    int m_lv = 0; // 0: the chip isn't implanted
    std::vector<float> m_addValueArray; // what the chip adds to each attribute
    std::vector<int> m_needProps; // what the next level costs: sids and counts by turns
    std::vector<engine::Ref<Sample>> m_composeAndIntensifyNeededArray;
};
