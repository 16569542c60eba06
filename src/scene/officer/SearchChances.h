#pragma once

// Panels that tell how likely a search is to find officers of each quality
struct SearchChances {
    static void showNomarlSearch();
    static void showHightSearch();
};
