#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A box with officers' chips.
class OfficerBox : public engine::Copying<OfficerBox, Sample> {
public:
    enum Type { Free = 1, Priced };

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getTimeLimit() const { return m_timeLimit; }
    void setTimeLimit(int timeLimit) { m_timeLimit = timeLimit; }
    int getPrice() const { return m_price; }
    void setPrice(int price) { m_price = price; }
    const std::string& getBoxName() const { return m_boxName; }
    void setBoxName(std::string boxName) { m_boxName = std::move(boxName); }
    const std::string& getBgSpriteName() const { return m_bgSpriteName; }
    void setBgSpriteName(std::string bgSpriteName) { m_bgSpriteName = std::move(bgSpriteName); }
    const std::string& getIconSpriteName() const { return m_iconSpriteName; }
    void setIconSpriteName(std::string iconSpriteName) { m_iconSpriteName = std::move(iconSpriteName); }
    const std::string& getRhombusIconSpriteName() const { return m_rhombusIconSpriteName; }
    void setRhombusIconSpriteName(std::string rhombusIconSpriteName) { m_rhombusIconSpriteName = std::move(rhombusIconSpriteName); }
    std::vector<std::string>& getDescriptionsArray() { return m_descriptionsArray; }
    std::vector<int>& getGeneralsProbsArray() { return m_generalsProbsArray; }
    std::vector<std::vector<int>>& getGeneralsSidsArray() { return m_generalsSidsArray; }

private:
    int m_type = 0;
    int m_timeLimit = 0; // how often the player can open the box each day
    int m_price = 0; // price of the box in gems
    std::string m_boxName;
    std::string m_bgSpriteName;
    std::string m_iconSpriteName;
    std::string m_rhombusIconSpriteName; // the small picture in front of each line of the description
    std::vector<std::string> m_descriptionsArray;
    std::vector<int> m_generalsProbsArray; // the chance of each quality, from quality 1
    std::vector<std::vector<int>> m_generalsSidsArray; // each list has a quality, and then the chips of that quality
};
