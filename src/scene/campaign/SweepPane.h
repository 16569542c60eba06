#pragma once

struct SweepResult;

// What sweeps have brought, in a pane over the screen that asked for them.
struct SweepPane {
    static void show(const SweepResult& result);
};
