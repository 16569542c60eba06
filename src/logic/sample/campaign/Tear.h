#pragma once

#include "sample/campaign/Chapter.h"

// A chapter of the rift, which the player fights point by point each day.
class Tear : public engine::Copying<Tear, Chapter> {
public:
};
