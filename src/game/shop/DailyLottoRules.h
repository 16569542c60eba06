#pragma once

// What the daily draw's icon keeps while it isn't on stage.
struct DailyLottoNodeRules {
    static inline bool isShow = false; // the server offers the draw
};
