#pragma once

// What the server says of a receipt. Settled: it had brought its gems before.
struct ReceiptResult {
    enum Result { Credited = 1, Refused, Settled };
};

// What a player has bought for money
struct PaymentKind {
    enum Kind { GemPack, MonthCard, CoinPack };
};

// How often a player can buy a package for VIP players
struct PackagePeriod {
    enum Period { Day = 1, Week };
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
