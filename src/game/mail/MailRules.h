/*
 * Holds a limit of 40 that running code can change.
 */
#pragma once

struct UseHornLayerRules {
    static inline int hornLimitNum = 40; // characters
};
