#pragma once

// What an entry of a player's news about friends tells. All but the first two tell what has become of a friendship.
struct FriendEventType {
    enum Type { HelpRequest, Invitation, Accepted, Declined, Parted };
};

struct HelpType {
    enum Type { helpWithBuilding = 1, helpWithProp, helpWithBoss };
};

// What a player's recruits have to reach for his rewards: gems that they buy, a level, or power
struct ComradeReward {
    enum Group { Recharge = 1, Level, Combat };
};

// The marks that a bookmark can have, also several at once
struct BookmarkType {
    enum Type { Favourite = 1, Hostile = 2, Friendly = 4 };
};

// What a player does to a bookmark; Change is a new name and a new type.
struct BookmarkChange {
    enum Operation { Delete = 1, Change, Rename, SetType, None };
};

// Why a player doesn't hear what is whispered to him
struct Unheard {
    enum Reason { Unknown = 1, Offline };
};

struct RankingKind {
    enum Kind { Power, Resources, Honour, Achievements };
};

// Which title's time is over: the one that the player wears, or another one of his
struct TitleNotice {
    enum Notice : int { Ended, OtherEnded };
};
