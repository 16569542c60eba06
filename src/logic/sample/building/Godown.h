#pragma once

#include "sample/building/Building.h"

#include <vector>

// A warehouse.
class Godown : public engine::Copying<Godown, Building> {
public:
    int getCapacity() const;
    int getNewCapacity() const;

    std::vector<int>& getCapacityArray() { return m_capacityArray; }

private:
    std::vector<int> m_capacityArray; // what the warehouse can hold, by level
};
