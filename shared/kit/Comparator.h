#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <vector>

class Comparator {
public:
    virtual ~Comparator() = default;

    // Returns -1 if a comes first, 1 if b comes first, and 0 if the order doesn't matter.
    virtual int compare(engine::Object* a, engine::Object* b) = 0;

    // Sorts the list, in reverse with "descending". Equal objects keep their order: without "descending"
    // even if the comparator answers -1 whichever of them is a.
    template <class T> static void shellSort(std::vector<engine::Ref<T>>& list, Comparator* comparator, bool descending = false)
    {
        const int passes = descending ? -1 : 1;
        for (auto next = list.begin(); next != list.end(); ++next) {
            auto place = next;
            while (place != list.begin() && comparator->compare(std::prev(place)->get(), next->get()) == passes)
                --place;
            std::rotate(place, next, std::next(next));
        }
    }
};
