#pragma once

#include "sample/campaign/CheckPoint.h"

// A point of a tear chapter.
class TearPoint : public engine::Copying<TearPoint, CheckPoint> {
public:
};
