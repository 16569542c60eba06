#pragma once

#include "sample/campaign/Chapter.h"

// A chapter beside the others, which is fought point by point each day.
class Tear : public engine::Copying<Tear, Chapter> {
public:
};
