/*
 * Numbers the requests, grouped by the port that receives them. The port chooses the struct, the
 * first byte chooses the request in it, and for a few requests a later byte, from a second enum in
 * the same struct, says more exactly what is wanted. The same number therefore recurs with other
 * meanings: 1 is BuildingRequest::Build, but ChatRequest::TellWorld on another port. Game and
 * server must use the same values, so an existing number has to keep its meaning on both sides.
 * Numbers go up to 232, so the byte must be read as unsigned: in a signed one, 232 would become
 * -24.
 */
#pragma once

// What the game asks and orders: the byte with which a request begins, for each port of the server (ServerPort.h).

struct BuildingRequest {
    enum {
        Build = 1,
        Upgrade = 2,
        CancelJob = 3,
        MakeShips = 4,
        CancelOrder = 5,
        Remove = 6,
        Research = 12,
        Hurry = 13, // ends a building's job, an order or a voyage early, for gems
        MakeProps = 14,
        RefitShips = 15,
        AdvanceShips = 16,
        SwitchAutoBuild = 19,
        FinishAtOnce = 21,
        AskForHelp = 22,
        HelpFriend = 23,
        HelpAllFriends = 24,
        Convert = 25,
    };
    // What Hurry and AskForHelp are about: the byte behind the building's site
    enum {
        // With the building's site between the two bytes, 13, PortSite::firstYard and 2 together
        // hurry an order at the first yard. With 1 at the end, the same request is about the
        // yard's own job, so the last byte must not be left at a default.
        Job = 1,
        Order = 2,
        Voyage = 3,
    };
};

// Things to show mostly come in threes: to the world, then the alliance at the next number, then a
// friend at the one after. A ship has 18, 19 and 20. Battle reports break this pattern with 64,
// 128 and 5, so the number for an audience can't be reckoned from the first one in general.
struct ChatRequest {
    enum {
        TellWorld = 1,
        TellAlliance = 2,
        Whisper = 4,
        ShowReportToFriend = 5,
        ShowAchievementToWorld = 9,
        ShowAchievementToAlliance = 10,
        ShowAchievementToFriend = 11,
        ReportPlayer = 12,
        ShowEquipmentToWorld = 13,
        ShowEquipmentToAlliance = 14,
        ShowEquipmentToFriend = 15,
        GetLatest = 16,
        ShowShipToWorld = 18,
        ShowShipToAlliance = 19,
        ShowShipToFriend = 20,
        ShowOfficerToWorld = 22,
        ShowOfficerToAlliance = 23,
        ShowOfficerToFriend = 24,
        ShowSpyReportToWorld = 28,
        ShowSpyReportToAlliance = 29,
        ShowSpyReportToFriend = 30,
        ShowWarReportToWorld = 34,
        ShowWarReportToAlliance = 35,
        ShowWarReportToFriend = 36,
        ShowReportToWorld = 64,
        // This is above 127, so it would turn negative in a signed byte and no longer match the
        // constant.
        ShowReportToAlliance = 128,
    };
};

// Only binding and passwords are here. Locking, unlocking and giving up an account, and switching
// roles, are in PlayerRequest.
struct AccountRequest {
    enum {
        BindGuest = 2,
        ChangePassword = 3,
        BindRole = 10,
        BindUnlocked = 11,
    };
};

struct TaskRequest {
    enum {
        Complete = 1,
        // Prices::fame lists what a player can do for reputation once a day, with the price: its
        // second entry takes 10 gems and gives 80 reputation.
        ClaimReputation = 2,
        Accept = 4,
        RenewForGems = 6,
        CompleteForGems = 7,
        Cancel = 8,
        Reset = 9,
        Renew = 10,
    };
};

// Fights against the sea's different opponents share this struct, even where the rest of a feature
// lies elsewhere. For the great channel, FightChannel and ReplayChannel are here, ChooseDegree is
// in ChannelRequest, OpenChannelChest in PlayerRequest and GetChannel in RankingRequest. Whoever
// changes such a feature has to look in all these places.
struct FleetRequest {
    enum {
        SaveDefence = 1,
        FightPoint = 2,
        Attack = 3,
        Scout = 4,
        GetHome = 5,
        Repair = 6,
        Recall = 9,
        Protect = 10,
        SendGuestBack = 11,
        ChooseGuest = 12, // a fleet of another player, to defend the home
        DismissGuest = 13,
        FightRift = 14,
        ResetRift = 15,
        GetRift = 16,
        FightRuins = 17,
        // RuinsEnemy::draw makes the enemy fleets out of a seed. Game and server must start with
        // the same one, or they would draw different ships, numbers and places.
        GetRuinsSeed = 18,
        GetRuinsPeriod = 19,
        FightRuinsAgain = 20, // with the fleets of the fight before
        FightConvoy = 21,
        ResetConvoy = 22,
        SweepConvoy = 23,
        SweepPoint = 24,
        StorePreset = 25,
        GetPresets = 26,
        OpenChapterChest = 27,
        FightDuel = 28,
        SweepDuel = 29,
        OpenRuinsChest = 30,
        // A point and the whole rift have separate requests, 32 and 34; the ruins have 33 and 35
        // in the same way.
        SweepRiftPoint = 32,
        SweepRuinsPoint = 33,
        SweepRift = 34,
        SweepRuins = 35,
        FightChannel = 36,
        ReplayChannel = 37,
        RepairStealthShips = 38,
        AttackLeviathan = 39,
        SaveLeviathanFleet = 40,
        ClaimLeviathanReward = 41,
        OpenLeviathanChest = 42,
        AskForLeviathanHelp = 43,
        GetLeviathan = 44,
        ReplayLeviathan = 45,
        DeclineLeviathanHelp = 46,
        GetMonster = 47,
    };
};

struct ShopRequest {
    enum {
        UseProp = 1,
        BuyProp = 2,
        BuyAndUseProp = 3,
        EnterCode = 4,
        BuyDiscount = 5,
        BuyVipOffer = 6,
        SendAddress = 8, // for a prize that the post brings
        BuyPackage = 9,
        BuyForGems = 10,
        BuyForHonour = 11,
    };
};

struct RankingRequest {
    enum {
        GetPower = 1,
        GetResources = 2,
        GetHonour = 3,
        GetAchievements = 4,
        GetChannel = 5,
        GetChannelRecords = 6,
    };
};

// The port for the player also takes whatever has no port of its own, which is why friends, draws,
// meals, titles and bookmarks meet here. Gaps are left between the numbers, so the next free one
// can't be told from the last line: 232 is far above its neighbours.
struct PlayerRequest {
    enum {
        PromoteRank = 1,
        PromoteLeader = 2,
        ClaimLoginAward = 3,
        BuyEnergy = 4,
        BuyBuildQueue = 5,
        PromoteLeaderForGems = 6,
        ReportDevice = 7,
        AddBookmark = 8,
        ChangeBookmarks = 9,
        FinishGuide = 10,
        GetInvitationLink = 14,
        GetVersion = 15,
        SkipGuide = 16,
        GetCard = 17, // what others can see of a player
        // Prices::forgettingSkills sets the price, 28 gems.
        ForgetSkills = 18,
        DealBoxes = 19,
        // A player without a ticket pays Prices::lowDraw, 10 gems, and for DrawHigh
        // Prices::highDraw, 50 gems.
        DrawLow = 20,
        DrawHigh = 21,
        InviteFriend = 22,
        RemoveFriend = 23,
        Block = 24,
        Unblock = 25,
        // AlliancePush uses the same two numbers, 26 and 27, for its pushes about bookmarks. That
        // is a coincidence of values and not a rule on which code can build.
        AddAllianceBookmark = 26,
        ChangeAllianceBookmarks = 27,
        ClaimFirstPurchase = 28,
        SpinGemWheel = 29,
        SwitchRole = 33,
        OpenDayBox = 36,
        GetGemWheel = 37,
        SaveBoxLesson = 38,
        BeginDay = 39,
        ClaimOnlineReward = 48,
        DrawLuckyLotto = 49,
        GetOnlineReward = 50,
        GiveUpAccount = 51,
        GetUnlockWait = 53,
        MailUnlockCode = 54,
        UnlockAccount = 55,
        ClaimReinforcements = 56,
        LockAccount = 57,
        SaveLuck = 58, // tells the server how much the commander's failed promotions have raised the chance of the next one
        SaveGuideStep = 59,
        DrawFree = 60,
        ClaimMeal = 61,
        JoinGrowthPlan = 62,
        ClaimPlanForLevel = 63,
        ClaimPlanForMembers = 64,
        RestoreProsperity = 68,
        ActivateChapterBuff = 69,
        UseFrame = 70,
        UseHead = 71,
        DrawFriendPrize = 72,
        SendPower = 73, // greets one friend, or with id 0 all of them
        TakePower = 74,
        AnswerFriend = 75,
        WearTitle = 78,
        // This belongs to a point in the state ChannelPoint::ChestReady; once the player has taken
        // the contents, the point is Emptied.
        OpenChannelChest = 79,
        ReportTitleEnd = 80,
        ClaimFreePackage = 82,
        CatchPlane = 83,
        GetDraws = 85,
        GetRecommended = 86,
        DrawTenFriendPrizes = 88,
        GiveGift = 89,
        ExchangeCoins = 90,
        SpinOwnWheel = 91,
        SpinCommonWheel = 92,
        Command232 = 232, // what MainRequests::eventCommand232 sends
    };
    // The second byte of DrawLow and DrawHigh that opens one of the boxes that DealBoxes has dealt
    enum {
        // DealBoxes has to come first, since this opens a box that it has dealt. The bytes 20 and
        // 9 open a box of the low draw, 21 and 9 one of the high draw. As a first byte, 9 would be
        // ChangeBookmarks.
        OpenDealtBox = 9,
    };
};

// SendMail is 0, so an empty or zeroed first byte can't be taken for "no request" on this port.
// System mails have numbers of their own, 30 to 33, for clearing, getting, counting and checking,
// beside those for received mails, reports and sent mails.
struct MailRequest {
    enum {
        SendMail = 0,
        RemoveSome = 1,
        ClearReceived = 2,
        ClearReports = 3,
        ClearSent = 4,
        GetReceived = 5,
        GetReports = 6,
        GetSent = 7,
        GetText = 8,
        CountAll = 9,
        GetReport = 10,
        CheckForNew = 11,
        GetSharedReport = 12,
        SendToAlliance = 13,
        ClaimRewards = 20,
        GetConvoyReports = 21,
        ClearSystem = 30,
        GetSystem = 31,
        CountSystem = 32,
        CheckForNewSystem = 33,
    };
};

struct MapRequest {
    enum {
        GetBlock = 1,
        GetNeighbours = 2,
    };
};

struct MoveRequest {
    enum {
        MoveAnywhere = 1,
        MoveWithProp = 2,
        MoveForGems = 3,
    };
};

// Wars are spread over several structs: declaring and answering one is here, while
// AllianceBattleRequest, AllianceWarRequest and NewAllianceWarRequest each number their requests
// anew. Donate is 18 here and 1 in AllianceWarRequest, so the struct's name matters as much as the
// constant's.
struct AllianceRequest {
    enum {
        // Founding an alliance costs Prices::alliance, 1000 money and not gems.
        Create = 1,
        GetAlliances = 2,
        Search = 3,
        GetInfo = 4,
        Apply = 5,
        TakeBackRequest = 6,
        Quit = 7,
        Dissolve = 8,
        GetRank = 9,
        ChangeTexts = 10,
        GetLog = 11,
        Accept = 12,
        RefuseAll = 13,
        Expel = 15,
        SetOffice = 16,
        Refuse = 17,
        Donate = 18,
        GetCandidates = 19,
        Invite = 20,
        GetInvitations = 21,
        AcceptInvitation = 22,
        RefuseInvitation = 23,
        MarkEnemy = 24,
        UnmarkEnemy = 25,
        SetJoinRules = 26,
        AboutBoxes = 27,
        SetBanner = 28,
        DeclareWar = 29,
        AnswerWar = 30,
        SendEnvelope = 31,
        GrabEnvelope = 32,
        GetShares = 33, // of a red envelope
        GetPossibleEnemies = 34,
        GetBattles = 35,
        GetWarResults = 36,
        ReplayBattle = 37,
        GetStageWinners = 38,
        GetStageFights = 39,
        DonateAll = 40,
        OpenDoubling = 41,
    };
    // The second byte of AboutBoxes
    enum {
        // These count only behind AboutBoxes: 27 and 1 open a box, whereas a first byte of 1 is
        // Create.
        GetBoxes = 0,
        OpenBox = 1,
        ClaimRankReward = 2,
        GetRanking = 3,
    };
};

struct StageRequest {
    enum {
        Fight = 1,
        GetShips = 2,
        OpenChest = 3,
        OpenChests = 4,
    };
};

// The arena and the king of the seas share one port. The king's requests are 30 to 32, and he has
// a wait of his own to skip, apart from SkipWait.
struct ArenaRequest {
    enum {
        GetInfo = 1,
        GetRanking = 2,
        ClaimReward = 3,
        Attack = 4,
        SaveFormation = 5,
        SkipWait = 6,
        GetReports = 14,
        ClearReports = 15,
        GetReport = 16,
        CountReports = 17,
        RemoveReports = 18,
        GetReward = 19,
        ChallengeKing = 30,
        SkipKingsWait = 31,
        OpenKingsChest = 32,
    };
};

struct SeaBossRequest {
    enum {
        GetBoss = 1,
        GetBosses = 2,
    };
};

// Many activities share this port, and three of them pack several requests into one number. For
// AboutSeaDays, AboutGemDays and AboutQuestionnaire, the first byte names the activity and the
// second what to do with it, so a handler must read both before it acts.
struct ActivityRequest {
    enum {
        GetPromotions = 1,
        ClaimLimitedAward = 2,
        ClaimForGemsBought = 3,
        ClaimForGemsSpent = 4,
        GetNian = 5,
        FindNian = 6,
        GetRating = 7,
        ClaimForRating = 8,
        ReportRating = 9,
        ClaimForPort = 10,
        GetPortSteps = 11,
        ClaimForInvitation = 12,
        ReportInvitation = 13,
        GetInvitation = 14,
        GetRankPrizes = 15,
        ClaimRankPrize = 16,
        GetFirstRanks = 17,
        GetTornChart = 18,
        DrawPieces = 19,
        ClaimForChart = 20,
        BuyPiece = 21,
        AboutSeaDays = 22,
        AboutGemDays = 23,
        AboutQuestionnaire = 24,
        SailToPort = 26,
        GetPortFinds = 27,
        DrawPlace = 28,
        GetBags = 29,
        BuyBag = 30,
        ClaimStep = 31,
        ArriveAtStep = 32,
        ShuffleCards = 33,
        RenewCards = 34,
        TurnCardOver = 35,
        BuySpecialPackage = 36,
        ClaimSailingEra = 38,
        GetGiantShip = 39,
        BeginShipChallenge = 40,
        EndShipChallenge = 41,
        RaiseGiantShip = 42,
        GetShipRewards = 43,
        ClaimShipReward = 44,
        GetShipRanking = 45,
        GetGoodsForGems = 46,
        ClaimForSpending = 47,
        GetSpending = 48,
        GetGoodsForHonour = 49,
        GetTreasureIsland = 50,
        ThrowDie = 51,
        ThrowGoldDie = 52,
        PlayHands = 53,
        BuyOnIsland = 54,
        GetTreasureRanking = 55,
    };
    // The second byte of AboutSeaDays and AboutGemDays
    enum {
        // Both kinds of days use this enum: 22 and 1 claim a day at sea, 23 and 1 a gem day.
        GetDays = 0,
        ClaimDay = 1,
        BuyBackDay = 2,
    };
    // The second byte of AboutQuestionnaire
    enum {
        // Here a second byte of 1 claims the reward for the answers, and 2 submits one; for the
        // days, 2 means BuyBackDay. The first byte has to decide which enum applies.
        GetQuestions = 0,
        ClaimForAnswers = 1,
        SubmitAnswer = 2,
    };
};

struct LabRequest {
    enum {
        Upgrade = 1,
        Reset = 2,
        GetGemValue = 3,
    };
};

struct AllianceBattleRequest {
    enum {
        GiveShips = 1,
        GetOwnReports = 2,
        GetNewHolders = 3,
        Attack = 4,
        Withdraw = 5,
        GetDonors = 6,
        GetGiven = 7,
        GetGifts = 8,
        SetRefill = 9,
        StartYard = 11,
        HurryYard = 12,
        Replay = 13,
        GetGarrison = 14,
        FillUp = 15,
    };
};

struct AchievementRequest {
    enum {
        ClaimReward = 1,
        ReportShare = 2,
    };
};

struct ForgottenPasswordRequest {
    enum {
        MailCode = 1,
        SetPassword = 2,
    };
};

struct BulletinRequest {
    enum {
        GetBulletin = 1,
        ClaimAward = 2,
        GetBulletins = 3,
        CheckForNew = 4,
    };
};

struct EquipmentRequest {
    enum {
        MakeMaterials = 40,
        Sell = 41,
        PutOn = 42,
        // Prices::roomForEquipment sets the price, 50 gems.
        ExpandStore = 43,
        Advance = 44,
        StepUp = 45,
        SaveLesson = 46,
        TakeOff = 47,
    };
};

struct RenameRequest {
    enum {
        RenamePlayer = 1,
        RenameAlliance = 2,
    };
};

// The server demands a verification with VerificationPush::Demand, number 63; the result goes back
// as 1. Pushes and requests are numbered separately.
struct VerificationRequest {
    enum {
        ReportResult = 1,
    };
};

struct OfficerRequest {
    enum {
        LowSearch = 1,
        HighSearch = 2,
        Summon = 3,
        SetPlaces = 4,
        Train = 5,
        Promote = 6,
        Read = 7,
        CompileBook = 8,
        Dismiss = 9,
        SaveGuideStep = 10,
        SkipGuide = 11,
        BuyOffer = 12,
        RenewOffers = 13,
        GetSearchLimits = 14,
        StartMine = 15,
        EndMine = 16,
        DigDeep = 17,
        RaiseSuperChip = 18,
        // The officer needs OfficerRules::superChipLevel, 90, for this as well as for super chips.
        Awaken = 19,
        // FormationStage::CanActivate comes before this: the player must have all officers of the
        // formation.
        ActivateFormation = 20,
        UpgradeFormation = 21,
        OpenBox = 22,
    };
};

struct RaceRequest {
    enum {
        GetRanking = 0,
        ClaimPrize = 1,
        ClaimStep = 2,
        ThrowOnce = 3,
        ThrowTen = 4,
    };
};

// Numbers begin at 0 here and in RaceRequest, so 0 is a valid request on both ports.
struct RecruitRequest {
    enum {
        ClaimFreeAward = 0,
        ClaimVipAward = 1,
        ClaimTaskAward = 2,
        BuyOffer = 3,
    };
};

struct AllianceWarRequest {
    enum {
        Donate = 1,
        GetBuildings = 2,
        Enrol = 3,
        Bid = 4,
        GetReport = 6,
        Improve = 7,
        Exchange = 8,
        GetBiddingWar = 9,
    };
};

struct ComradeRequest {
    enum {
        ClaimReward = 2,
    };
};

struct LadderRequest {
    enum {
        RenewOpponents = 1,
        Exchange = 2,
        GetRanking = 3,
        SaveFleet = 4,
        Fight = 5,
        GetOpponent = 6,
        GetLadder = 7,
        BuyFight = 8,
        Enter = 9,
    };
};

struct EscortRequest {
    enum {
        DrawShipType = 1,
        GetConvoys = 2,
        GetFleets = 3,
        GetOwner = 4,
        Plunder = 5,
        SendConvoy = 6,
        // Until the player does this, a convoy that has come in stays at EscortProgress::Arrived.
        Collect = 7,
        GetShipTypes = 8,
    };
};

struct ChannelRequest {
    enum {
        ChooseDegree = 1,
        GetRankAward = 2,
        ClaimRankAward = 3,
    };
};

struct SpyRequest {
    enum {
        Unlock = 2,
        RaiseEquipment = 3,
        BuyExperience = 4,
        ChangeSkill = 5,
        UseSkill = 6,
        RaiseRank = 7,
        Dispatch = 9,
        Investigate = 10,
        GetReports = 11,
        GetReport = 12,
        DeleteReport = 13,
        ReleaseEnergy = 14,
        GetWork = 15,
        CallBack = 16,
        GetSpies = 17,
        SaveGuideStep = 18,
        // A spy must have reached rank 3 for this, OpeningLevels::spyForTraining.
        Train = 19,
        ResetTrainings = 20,
        SaveFirstTraining = 21,
    };
};

struct HornRequest {
    enum {
        Sound = 1,
        Switch = 2,
    };
};

struct NewAllianceWarRequest {
    enum {
        GetWar = 1,
        CheckEnrolment = 2,
        EnrolAlliance = 3,
        EnrolPlayer = 4,
        GetTeam = 5,
        GetFights = 6,
        GetRanking = 7,
        GetReport = 8,
        CountRemaining = 9,
        // Though far from the others, 112 still fits in the byte, even in a signed one.
        GetReports = 112,
    };
};

struct TournamentRequest {
    enum {
        SaveFleets = 2,
        GetReport = 3,
        // Prices::bets lists the stakes and the VIP levels they need: 500 gems are open to
        // everyone, 1000 need VIP level 5 and 2000 need level 7.
        Bet = 4,
        GetPopularity = 5,
        GetCaptain = 6,
        ClaimReward = 7,
        MarkReports = 8,
    };
};

struct PaymentRequest {
    enum {
        Order = 1,
        Deliver = 2,
    };
};

struct NewsRequest {
    enum {
        GetNews = 1,
    };
};
