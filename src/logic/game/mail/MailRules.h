#pragma once

struct UseHornLayerRules {
    static inline int hornLimitNum = 40; // most characters of a message to the whole server
};
