#pragma once

// Numbers of activities and promotions, by which game and server name them. The names follow the titles that players
// read.
struct PromotionKind {
    enum Kind {
        RichHarvest = 1,
        DrillDays = 2,
        GemFestival = 3,
        WhileStocksLast = 4, // limited offers in the shop
        Sale = 5,
        GemWheel = 6,
        BusyShipyards = 7,
        BuildersDays = 8,
        BrightMinds = 9,
        LuckyLotto = 10,
        GemsComeBack = 12,
        GemsBought = 13,
        GemsSpent = 14,
        FightTheNian = 15,
        TellUsHowYouLikeIt = 16,
        PortGrows = 17,
        InviteFriend = 18,
        FirstFleets = 19,
        FirstInStars = 20,
        FirstInHonour = 21,
        TornChart = 22,
        DaysAtSea = 24,
        GemDays = 25,
        PointsRace = 26,
        YourOpinion = 27,
        FromPortToPort = 28,
        CaptainsDice = 29,
        CrosshairsOnChart = 30,
        DaysOfPeace = 31,
        StepByStep = 35,
        SixCards = 36,
        SailingEra = 38, // shown as a tab of ShipOfWar
        ShipOfWar = 39,
        SpendingPays = 41,
        FeastInPort = 42,
        TreasureIsland = 43,
        QuickWheel = 44,
        DoubleDonations = 45,
        BusyWorkshops = 101,
        FullSacks = 999,
    };
};
