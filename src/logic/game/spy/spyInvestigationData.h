#pragma once

#include "sample/building/Building.h"
#include "sample/island/Troop.h"
#include "sample/role/PlayerPart.h"

#include <string>
#include <vector>

// The port that one of the player's spies has looked at last, as it was at that time, and what his spies do there.
class spyInvestigationData : public PlayerPart {
public:
    static spyInvestigationData& instance() { return ofPlayer<spyInvestigationData>(); }

    void bytesReadSpyInvestigationData(client::IoBuffer* buffer);

    const std::string& getTargetName() const { return m_name; }
    int getTargetLv() const { return m_level; }
    int getTargetRank() const { return m_rank; }
    int getTargetCombat() const { return m_combat; }
    int getTargetAllianceLv() const { return m_allianceLevel; } // 0 if the port's owner has no alliance
    int getTargetProsperous() const { return m_prosperity; }
    int getTargetProsperousMax() const { return m_mostProsperity; }
    int getTargetHead() const { return m_head; }
    int getTargetHeadFrame() const { return m_frame; }

    Building* getBuildingByIndex(int index) const; // null if no building stands there
    const std::vector<engine::Ref<Troop>>& getTheTroopArray() const { return m_troops; }

    // Ids of the player's spies in this port
    const std::vector<int>& getTheSpyIdArray() const { return m_spyIds; }
    bool isThere(int spyId) const;
    void removeSpy(int spyId) { std::erase(m_spyIds, spyId); }

    // When sabotage, great sabotage ("Add") and a torpedo end in this port, by the device's clock
    int getSpyDestructionTime() const { return m_destructionTime; }
    void setSpyDestructionTime(int time) { m_destructionTime = time; }
    int getSpyDestructionTimeAdd() const { return m_destructionTimeAdd; }
    void setSpyDestructionTimeAdd(int time) { m_destructionTimeAdd = time; }
    int getSpyTorpedoTime() const { return m_torpedoTime; }
    void setSpyTorpedoTime(int time) { m_torpedoTime = time; }

private:
    std::string m_name;
    int m_level = 0;
    int m_rank = 0;
    int m_combat = 0;
    int m_allianceLevel = 0;
    int m_prosperity = 0;
    int m_mostProsperity = 0;
    int m_head = 0;
    int m_frame = 0;
    std::vector<engine::Ref<Building>> m_buildings;
    std::vector<engine::Ref<Troop>> m_troops;
    std::vector<int> m_spyIds;
    int m_destructionTime = 0;
    int m_destructionTimeAdd = 0;
    int m_torpedoTime = 0;
};
