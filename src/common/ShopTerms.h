#pragma once

// What the server says of a receipt. Settled: it had brought its gems before.
struct ReceiptResult {
    enum Result { Credited = 1, Refused, Settled };
};

struct CodeKind {
    enum Kind { Gift = 1, Invitation };
};

// Kinds of rewards for a day's first login.
struct LoginReward {
    enum Kind { Reputation = 1, Gems, Item, VipPoints };
};

struct OfficerGoodType {
    enum Type : int { Item = 1, Chips };
};
