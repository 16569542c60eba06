#pragma once

#include "game/guide/GuideStep.h"

// A step of the tutorial for ship equipment.
class EquipmentEvent : public GuideStep {
public:
    int getEquipmentIndex() const { return m_equipmentIndex; }
    void setEquipmentIndex(int equipmentIndex) { m_equipmentIndex = equipmentIndex; }
    int getPane() const { return m_pane; }
    void setPane(int pane) { m_pane = pane; }

private:
    int m_equipmentIndex = 0; // the progress that is saved after this step; 0: none
    int m_pane = 0; // number of the list of things lent to the player that opens after this step; 0: none
};
