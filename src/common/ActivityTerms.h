#pragma once

// How far a player is with a day's reward of Gem Days. Once they are over, a day without gems counts no more.
struct GemDay {
    enum State { TooLate, Claimable, Claimed, NotYet };
};

// The same of Days at Sea, where a player can still buy the reward of a day that he has missed
struct DayAtSea {
    enum State { NotYet, Claimable, Missed, Claimed };
};

// The points of Step by Step that stand beside the way: a player claims the first for coming, the second for gems that he buys.
struct StepBesideWay {
    enum Type { Login = 1, Recharge };
};

// What a square of the treasure island brings
struct IslandSquare {
    enum Kind { None, Beach, Money, Chest, GoldDie, HandGame, Wish, Tunnel, Market };
};
