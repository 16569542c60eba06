#pragma once

#include "sample/building/Building.h"

#include <vector>

// A warehouse.
class Godown : public engine::Copying<Godown, Building> {
public:
    int getCapacity() const;
    int getNewCapacity() const; // of a new one

    std::vector<int>& getCapacityArray() { return m_capacityArray; }

private:
    std::vector<int> m_capacityArray; // by level
};
