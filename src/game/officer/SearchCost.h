#pragma once

// What a search for officers takes out of the bag
struct SearchCost {
    static SearchCost of(bool isHigh, int searches);
    bool isMet() const;

    int item = 0;
    int count = 0; // 0: it is free
};
