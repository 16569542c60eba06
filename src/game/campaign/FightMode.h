#pragma once

// A way to fight beyond the campaign: from which level on, and whether something is left to do there
struct FightMode {
    int level;
    bool (*hasWork)();

    static const FightMode arena;
    static const FightMode king;
    static const FightMode equipment;
    static const FightMode ruins;
    static const FightMode escort;
    static const FightMode greatChannel;
    static const FightMode tournament;
    static bool isWorkLeft(); // in any of them that the player has reached

    static inline bool areSeen = false; // by the player, since he logged in or reached a new one
};
