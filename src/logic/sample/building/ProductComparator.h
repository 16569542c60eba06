#pragma once

#include "kit/Comparator.h"

// Sorts orders by the time when they are done.
class ProductComparator : public Comparator {
public:
    int compare(engine::Object* a, engine::Object* b) override;
};
