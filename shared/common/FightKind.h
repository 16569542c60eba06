#pragma once

#include <algorithm>
#include <initializer_list>

// Battles and reports are numbered separately, so a number can mean two things: 3 is a campaign battle, but also a
// report on a defended home.

// What a battle is about: the first number of its replay. A replay in a report begins with the report's kind instead,
// and looks like the battle with that number.
struct BattleKind {
    enum Value {
        Island = 1,
        Home = 2, // a player's home; also used for wars between alliances or servers
        Campaign = 3,
        OtherCampaign = 4, // a campaign battle, too; the practice server always sends Campaign instead
        HeldIsland = 5,
        AllianceStage = 8,
        Arena = 11,
        WorldBoss = 13,
        AllianceIsland = 15,
        Ruins = 16,
        Nian = 17,
        Ladder = 20,
        Raid = 21, // an attack on a convoy
        GreatChannel = 22,
        GreatChannelReplay = 23,
        King = 24, // the fight with the server's king, and with the Leviathan
        TorpedoOfOthers = 25,
        OwnTorpedo = 26,
        NewAllianceWar = 27,
        EliteMonster = 28,
        Tutorial = 100
    };
    static constexpr bool isTorpedo(int kind) { return kind == TorpedoOfOthers || kind == OwnTorpedo; }
};

// What a report in the mailbox is about.
struct ReportKind {
    enum Value {
        AttackIsland = 1,
        AttackHome,
        DefendHome,
        DefendIsland,
        AttackHeldIsland, // the reader has attacked an island that another player holds
        ReturnFromOwnIsland,
        ReturnFromProtected,
        ProtectedHome, // another player's fleet has defended the reader's home
        ProtectOther, // the reader's fleet has defended another player's home
        ReturnFromAllysIsland,
        Challenge, // the reader has attacked somebody in the arena
        Challenged,
        AttackBoss,
        ReturnFromOpenWater,
        AttackNian = 17,
        Raid = 21, // the reader has attacked a convoy
        Raided,
        TorpedoOfOthers = 25,
        OwnTorpedo,
        NewAllianceWar,
        AttackEliteMonster
    };
    static constexpr bool isTorpedo(int kind) { return kind == TorpedoOfOthers || kind == OwnTorpedo; }
};

// For kinds of battles and kinds of reports alike
constexpr bool isOneOf(int kind, std::initializer_list<int> kinds) { return std::ranges::find(kinds, kind) != kinds.end(); }
