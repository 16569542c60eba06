#pragma once

#include "sample/campaign/CheckPoint.h"

// A point of the rift.
class TearPoint : public engine::Copying<TearPoint, CheckPoint> {
public:
};
