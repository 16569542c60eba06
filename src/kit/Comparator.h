#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <vector>

// Brings objects into an order. Screens mix it in to sort what they show.
class Comparator {
public:
    virtual ~Comparator() = default;

    // -1: a comes first, 1: b does, 0: either may.
    virtual int compare(engine::Object* a, engine::Object* b) = 0;

    // Ascending, or the other way round. Equals keep their order.
    template <class T> static void shellSort(std::vector<engine::Ref<T>>& list, Comparator* comparator, bool descending = false)
    {
        std::stable_sort(list.begin(), list.end(), [=](const engine::Ref<T>& a, const engine::Ref<T>& b) {
            return comparator->compare(a.get(), b.get()) == (descending ? 1 : -1);
        });
    }
};
