#pragma once

// Gems or honour coins that were earned or spent: the number rises and fades.
class CurrencyNumber {
public:
    enum Kind { Gems, HonourCoins };
    static void show(Kind kind, bool isGain, int amount);
};
