#pragma once

// What the server says of a receipt. Settled: it had brought its gems before.
struct ReceiptResult {
    enum Result { Credited = 1, Refused, Settled };
};

// What a code is that a player types
struct CodeKind {
    enum Kind { Gift = 1, Invitation };
};

// What the static data lists as the reward of a day's first login
struct LoginReward {
    enum Kind { Reputation = 1, Gems, Item, VipPoints };
};

// Kinds of goods in the officers' shop
struct OfficerGoodType {
    enum Type : int { Item = 1, Chips };
};
