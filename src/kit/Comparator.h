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

    // Ascending, or the other way round. An object passes an earlier one only where the comparator says so clearly, so
    // that equals keep their order even where it calls them smaller than each other.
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
