#pragma once

#include <algorithm>
#include <initializer_list>

// Battles and reports have each their own numbers, and the same one can mean two things: 3 is a point of the campaign in a
// battle, and a defended home in a report.

// What a battle is about; its replay begins with it. A replay in a report begins with the report's kind instead, and is drawn
// like the battles of that number.
struct BattleKind {
    enum Value {
        Island = 1,
        Home = 2, // and wars between alliances or servers
        Campaign = 3,
        OtherCampaign = 4, // our server fights all points as the first
        HeldIsland = 5,
        AllianceStage = 8,
        Arena = 11,
        WorldBoss = 13,
        AllianceIsland = 15,
        Ruins = 16,
        Nian = 17,
        Ladder = 20, // between servers
        Raid = 21, // on a convoy
        GreatChannel = 22,
        GreatChannelReplay = 23,
        King = 24, // and the Leviathan
        TorpedoOfOthers = 25,
        OwnTorpedo = 26,
        NewAllianceWar = 27,
        EliteMonster = 28,
        Tutorial = 100
    };
    static constexpr bool isTorpedo(int kind) { return kind == TorpedoOfOthers || kind == OwnTorpedo; }
};

// What a report in the mailbox tells its reader.
struct ReportKind {
    enum Value {
        AttackIsland = 1,
        AttackHome,
        DefendHome,
        DefendIsland,
        AttackHeldIsland, // another player's
        ReturnFromOwnIsland,
        ReturnFromProtected,
        ProtectedHome, // a guest has fought for it
        ProtectOther, // as that guest
        ReturnFromAllysIsland,
        Challenge, // in the arena
        Challenged,
        AttackBoss,
        ReturnFromOpenWater,
        AttackNian = 17,
        Raid = 21, // on a convoy
        Raided,
        TorpedoOfOthers = 25,
        OwnTorpedo,
        NewAllianceWar,
        AttackEliteMonster
    };
    static constexpr bool isTorpedo(int kind) { return kind == TorpedoOfOthers || kind == OwnTorpedo; }
};

// For both
constexpr bool isOneOf(int kind, std::initializer_list<int> kinds) { return std::ranges::find(kinds, kind) != kinds.end(); }
