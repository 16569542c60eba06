#pragma once

#include "game/fleet/FleetChoicer.h"

// Makes a fleet of the ships in the alliance's pool, from which all members choose.
class AllianceFleetChoicer : public FleetChoicer {
public:
    static int limitOfAlliance();
    int getLimit() const override { return limitOfAlliance(); }

protected:
    std::map<int, int> ownedShips() const override;
};
