#pragma once

// Panels that tell how likely a search finds which officers.
struct SearchChances {
    static void showNomarlSearch();
    static void showHightSearch();
};
