#pragma once

// A mode in which the player can fight besides the campaign: the level that opens it, and whether he can do something there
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
    static bool isWorkLeft(); // whether the player can do something in any mode that his level opens

    // Whether the player has seen the list of fight modes since the login, or since his level opened another one
    static inline bool areSeen = false;
};
