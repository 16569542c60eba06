#pragma once

#include "kit/Comparator.h"

// The order that is done first stands first.
class ProductComparator : public Comparator {
public:
    int compare(engine::Object* a, engine::Object* b) override;
};
