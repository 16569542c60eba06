#pragma once

// The office of an alliance's member. The text "alliance_military_" with the office's number names it.
struct AllianceOffice {
    enum Office { Ordinary, Deputy, Leader };
};

// What an entry of an alliance's log tells, in the text "alliance_event_tip_" with the number
struct AllianceEventType {
    enum Type {
        Accepted = 1,
        Removed = 2,
        Left = 4,
        CameInvited = 8,
        Founded = 16,
        Appointed = 32,
        StageBeaten = 64,
        LevelUp = 128,
        SkillUp = 129, // a skill, or a building for the alliance's wars, has a new level
        BonusWon = 130,
        HandedOver = 131,
        EnvelopeSent = 132,
        DonationsDoubled = 133,
        Bookmarked = 134,
        BookmarkChanged = 135,
        Renamed = 137,
        IslandBid = 138,
        NewBanner = 139,
        NewEnemy = 140,
        // Victory and Defeat end a battle, the next ones a whole war.
        Victory = 141,
        Defeat = 142,
        WonWar = 143,
        LostWar = 144,
        Draw = 147
    };
};

// What becomes of a player who accepts an alliance's invitation. NoLonger: it has been taken back.
struct InvitationAnswer {
    enum Answer { Joined, Full, NoLonger };
};

// Phases of a war that one alliance has declared on another
struct AllianceWarPhase {
    enum Phase { Declared = 1, Ready, Fighting };
};

// Numbers of the two yards that all members of an alliance share
struct IslandYard {
    enum Yard { Refit = 1, Advance };
};

// What a report tells about the islands for which alliances fight
struct IslandReportType {
    enum Type { NewHolder = 1, FailedAttack, Gain, StandOff = 6 };
};

// Stages of the war between the alliances of all servers
struct HegemonyStage {
    enum Stage { Enrolment = 2, Matching, Fighting, Finished };
};
