/*
 * Looks up storage by level; a new warehouse counts as level 1.
 */
#include "sample/building/Godown.h"

#include "game/core/Global.h"

int Godown::getCapacity() const { return Global::valueForLevel(m_capacityArray, getLevel()); }
int Godown::getNewCapacity() const { return Global::valueForLevel(m_capacityArray, 1); }
