#pragma once

// How far a player is with a reward of Gem Days, for which he has to buy gems on a certain number of days
struct GemDay {
    enum State { TooLate, Claimable, Claimed, NotYet };
};

// How far a player is with a day's reward of Days at Sea. One that he has missed can be bought.
struct DayAtSea {
    enum State { NotYet, Claimable, Missed, Claimed };
};

// The points of Step by Step that stand beside the way: a player claims the first for coming, the second for gems that he buys.
struct StepBesideWay {
    enum Type { Login = 1, Recharge };
};

// How far a player is with a task that follows on another one, and with its reward
struct ChainStep {
    enum Step : int { NotYet, ToDo, Done, Claimed };
};

// What a player can raise for his taps on the ship of war
struct TapAttribute {
    enum Attribute { ClickDamage, ClickCriticalChance, ClickCriticalDamage, ClickGold, attributes };
};

// What a square of the treasure island brings
struct IslandSquare {
    enum Kind { None, Beach, Money, Chest, GoldDie, HandGame, Wish, Tunnel, Market };
};
