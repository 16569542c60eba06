#pragma once

#include "sample/role/PlayerPart.h"

// What a spy has found out about his target, and what he does there.
class spyInvestigationData : public PlayerPart {
public:
    static spyInvestigationData& instance() { return ofPlayer<spyInvestigationData>(); }

    // When the effects end, by the device's clock
    int getSpyDestructionTime() const { return m_destructionTime; }
    void setSpyDestructionTime(int time) { m_destructionTime = time; }
    int getSpyDestructionTimeAdd() const { return m_destructionTimeAdd; } // of the advanced one
    void setSpyDestructionTimeAdd(int time) { m_destructionTimeAdd = time; }
    int getSpyTorpedoTime() const { return m_torpedoTime; }
    void setSpyTorpedoTime(int time) { m_torpedoTime = time; }

private:
    int m_destructionTime = 0;
    int m_destructionTimeAdd = 0;
    int m_torpedoTime = 0;
};
