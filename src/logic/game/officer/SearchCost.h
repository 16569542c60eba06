#pragma once

// The warrants that a search for officers' chips costs
struct SearchCost {
    static SearchCost of(bool isHigh, int searches);
    bool isMet() const;

    int item = 0;
    int count = 0; // 0 if the search is free
};
