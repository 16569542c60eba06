#pragma once

#include "game/fleet/FleetChoicer.h"

// Makes a fleet of the ships that the alliance has for the battle over the islands. All members choose from the same.
class AllianceFleetChoicer : public FleetChoicer {
public:
    static int limitOfAlliance();
    int getLimit() const override { return limitOfAlliance(); }

protected:
    std::map<int, int> ownedShips() const override;
};
