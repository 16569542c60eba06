#pragma once

struct SweepResult;

// Shows what sweeps have brought, in a pane over the screen that has ordered them.
struct SweepPane {
    static void show(const SweepResult& result, const char* titleKey);
};
