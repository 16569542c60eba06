#pragma once

#include "game/fleet/MultFleetChoicer.h"

#include <gtest/gtest.h>

// What the button "Strongest" chooses, for one fleet and for three

inline FleetChoicer strongestFleet()
{
    FleetChoicer fleet;
    fleet.flashTroopCache();
    EXPECT_TRUE(fleet.maxFire(false));
    return fleet;
}

inline MultFleetChoicer strongestFleets(MultFleetChoicer::Kind kind)
{
    MultFleetChoicer fleets(kind);
    fleets.flashTroopCache();
    EXPECT_TRUE(fleets.maxAllFire());
    return fleets;
}
