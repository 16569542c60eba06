#pragma once

#include "sample/building/PropBuilding.h"

#include <string>
#include <vector>

// Makes the weapons that defend the island. The player can't upgrade this building.
class DefenceBuilding : public engine::Copying<DefenceBuilding, PropBuilding> {
public:
    bool checkUpgrade(Player*) override { return false; }
    int getCapacityLimit(Player* player) const;
    std::string toString() const override;

    void setDefenceNum(int defenceNum) { m_defenceNum = defenceNum; }
    void setDefenceType(int defenceType) { m_defenceType = defenceType; }
    void setUnitSid(int unitSid) { m_unitSid = unitSid; }
    std::vector<int>& getDefenceCapacityArray() { return m_defenceCapacityArray; }

private:
    int m_defenceNum = 0;
    int m_defenceType = 0;
    int m_unitSid = 0;
    std::vector<int> m_defenceCapacityArray; // how many weapons the building can hold, by the player's level
};
