#pragma once

#include "sample/island/Fleet.h"
#include "sample/island/PlayerEvent.h"

#include <string>
#include <vector>

class Player;

// A fleet that sails out or home. One that has arrived is a StayEvent.
class AttackEvent : public PlayerEvent {
public:
    int schedule(int now) const override;
    void run(int now, Island* island) override;
    void bytesRead(client::IoBuffer* buffer) override;
    // Whether the player has sent this fleet.
    virtual bool isOf(const Player& player) const;
    // Whether the fleet's mission is to protect another player's island.
    virtual bool isCoverEvent() const;

    int getTargetIndex() const { return m_targetIndex; }
    void setTargetIndex(int targetIndex) { m_targetIndex = targetIndex; }
    int getSourceIndex() const { return m_sourceIndex; }
    void setSourceIndex(int sourceIndex) { m_sourceIndex = sourceIndex; }
    const std::string& getOwnerName() const { return m_ownerName; }
    void setOwnerName(std::string ownerName) { m_ownerName = std::move(ownerName); }
    const std::string& getTargetName() const { return m_targetName; }
    void setTargetName(std::string targetName) { m_targetName = std::move(targetName); }
    int getEndTime() const { return m_endTime; }
    void setEndTime(int endTime) { m_endTime = endTime; }
    void setTotalTime(int totalTime) { m_totalTime = totalTime; }
    std::vector<engine::Ref<Fleet>>& getFleets() { return m_fleets; }
    void setMissionKind(int missionKind) { m_missionKind = missionKind; }

protected:
    void readFleets(client::IoBuffer* buffer);
    void setTargetByIsland();

private:
    int m_targetIndex = -1; // this and the next value are cells of the world map
    int m_sourceIndex = 0;
    std::string m_ownerName; // the name of the player who has sent the fleet
    std::string m_targetName;
    int m_endTime = 0;
    int m_totalTime = 0;
    std::vector<engine::Ref<Fleet>> m_fleets;
    int m_missionKind = 0;
};
