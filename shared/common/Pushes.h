/*
 * Numbers the pushes, grouped by the port on which they arrive. A receiver has to look at the port
 * first and only then at the first byte, since a number says nothing without its struct: 1 is
 * NewsPush::Task, AlliancePush::Expelled or SpyPush::Energy. The constants belong to unnamed,
 * unscoped enums, so they turn into int by themselves, and the compiler accepts one struct's
 * constant where another's is meant. Both sides of the connection must agree on the values, so a
 * number can't change on one side alone.
 */
#pragma once

// What the server tells the game unasked: the byte with which a push begins, for each port of the game (ClientPort.h). For the chat,
// MessageKind knows these bytes.

struct NewsPush {
    enum {
        Task = 1,
        NewTask = 2,
        Resources = 3,
        Energy = 4,
        Services = 5,
        Player = 6,
        Bag = 8,
        Tasks = 10,
        Ships = 13,
        Level = 14,
        Voyage = 15,
        DamagedShips = 16,
        Reputation = 17,
        Defence = 18,
        Honour = 19,
        Alarm = 20,
        Building = 21,
        Protection = 22,
        IslandAtSea = 23,
        ServerSwitch = 24,
        Promotions = 25,
        LimitedOffers = 26,
        HolderOfIsland = 27,
        AllianceShips = 28,
        AllianceYards = 29,
        AllianceStrength = 30,
        Sale = 31,
        DrawCounts = 32,
        ChapterBuff = 33,
        Achievement = 34,
        LimitedAwards = 35,
        AllianceInvitation = 36,
        Gems = 38,
        MonthCard = 39,
        FirstPurchase = 40,
        Buildings = 41,
        Tip = 42,
        AutoBuild = 43,
        DayTask = 44,
        Equipment = 45,
        NewBulletin = 46,
        EndedBulletin = 47,
        Switches = 48,
        DailyDiscounts = 49,
        PaymentChoice = 50,
        TimedEvent = 51,
        GemsBought = 52,
        GemsSpent = 53,
        Rebates = 54,
        GemsBoughtStep = 55,
        Marquee = 56,
        Name = 57,
        AllianceName = 58,
        MemberName = 59,
        ArenaDay = 60,
        Power = 61,
        Routes = 62,
        GemDays = 66,
        Meal = 67,
        WarChest = 70,
        GrowthPlan = 71,
        Prosperity = 73,
        Production = 75,
        Head = 77,
        AllianceBanner = 78,
        FriendEvents = 79,
        Friends = 80,
        HelpedProduction = 81,
        HelpRequest = 82,
        HelpedBuilding = 83,
        Title = 84,
        TitleNotice = 85,
        Channel = 86,
        ChannelRecords = 87,
        King = 88,
        KingsChallenger = 89,
        VipPackages = 90,
        ArenaNotice = 93,
        ArenaOpened = 94,
        ArenaClosed = 95,
        Horn = 96,
        GoodsForGems = 97,
        Frames = 99,
        HonourCoins = 101,
        HonourShop = 102,
        HegemonyStage = 105,
        HegemonyAlliance = 106,
        HegemonyPlayers = 107,
        HegemonyRound = 108,
        LeviathanLife = 110,
        NewLeviathan = 111,
        LeviathanFight = 112,
        GiftPack = 114,
        SoldGiftPack = 115,
    };
};

// Zero is a real push here, as in TournamentPush, so 0 can't stand for "no push".
struct MailPush {
    enum {
        NewMails = 0,
        Content = 1,
        Removal = 3,
    };
};

// These numbers are independent of those that the game sends: 12 is Welcome here, but Accept in
// AllianceRequest.
struct AlliancePush {
    enum {
        Expelled = 1,
        NewMember = 2,
        Texts = 3,
        Level = 4,
        MemberLeft = 5,
        Skill = 6,
        Office = 7,
        NewRequest = 8,
        RequestGone = 9,
        Dissolved = 10,
        NoRequests = 11,
        Welcome = 12,
        MemberOnline = 14,
        StageProgress = 15,
        Donations = 16,
        RequestRenamed = 17,
        JoinRules = 18,
        Wars = 19,
        Envelopes = 20,
        NewEnemies = 21,
        Doubling = 22,
        NewBookmark = 26,
        ChangedBookmarks = 27,
        Peace = 40,
    };
};

struct TournamentPush {
    enum {
        Brief = 0,
        Reports = 1,
        Challengers = 2,
        Matches = 3,
        Everything = 4,
        RewardStatuses = 5,
        Rewards = 6,
    };
};

struct VerificationPush {
    enum {
        // OfficerPush::State is 63, too; only the port tells them apart.
        Demand = 63,
    };
};

struct OfficerPush {
    enum {
        State = 63,
        InUse = 65,
        Offers = 72,
        FieldGuide = 76,
        Mines = 100,
        Formations = 113,
    };
};

// Most of these numbers are unused in NewsPush, but 70 and 71 are WarChest and GrowthPlan there,
// so the two structs can't share one switch.
struct ActivityPush {
    enum {
        RaceScores = 64,
        Activities = 68,
        SeaDays = 69,
        Steps = 70,
        SailingEra = 71,
        SpecialPackages = 91,
        TreasureRanking = 103,
        TreasureDice = 104,
    };
};

struct AllianceWarPush {
    enum {
        Reports = 1,
        Brief = 2,
        Islands = 3,
        Battle = 4,
        Chest = 5,
        Goods = 6,
        Donor = 7,
        Points = 8,
        Donations = 9,
        OwnFleet = 10,
        Fighter = 11,
        Outbid = 13,
    };
};

struct RecruitPush {
    enum {
        Week = 1,
        Tasks = 2,
    };
};

// Everything has no common number: it is 2 here, but 4 in LadderPush and TournamentPush.
struct ComradePush {
    enum {
        Comrades = 1,
        Everything = 2,
    };
};

struct LadderPush {
    enum {
        Info = 1,
        Goods = 2,
        Opponents = 3,
        Everything = 4,
    };
};

struct EscortPush {
    enum {
        State = 1,
        Convoys = 2,
        Notice = 3,
    };
};

struct SpyPush {
    enum {
        Energy = 1,
        Growth = 2,
        Work = 3,
        NewReport = 4,
        EndedSkills = 5,
        FoundIsland = 6,
    };
};
