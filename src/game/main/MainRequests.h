#pragma once

// Whoever fires one of these has the main screen lead there or show that.
struct MainRequests {
    static constexpr int eventPort = 1065;
    static constexpr int eventIsland = 1066;
    static constexpr int eventWorld = 1067;
    static constexpr int eventWorkshop = 1085;
    static constexpr int eventLaboratory = 1086; // as eventResearch
    static constexpr int eventShipyard = 1087; // one that has nothing to do, if there is one
    static constexpr int eventBuildings = 1088;
    static constexpr int eventResearch = 1101;
    static constexpr int eventCommander = 1102;
    static constexpr int eventCommanderSkills = 1103;
    static constexpr int eventRepair = 1105;
    static constexpr int eventFleets = 1136;
    static constexpr int eventLabSkills = 1237;
    static constexpr int eventPowerTip = 2062; // see tellPower
    static constexpr int eventSpyTarget = 2724; // the sea, where the player chooses the port that his spy goes to
    static constexpr int eventLevelBanner = 2727;
    static constexpr int eventRankBanner = 2728;
    static constexpr int eventFeast = 2943; // in the port

    // Nobody fires these now.
    static constexpr int eventCommand232 = 1090; // to the server; also GuideLayer::eventForgetTouch
    static constexpr int eventYard = 1104; // the shipyard at the site that changeI gives
    static constexpr int eventOnlineReward = 1282; // what floats on the main screen is placed anew
    static constexpr int eventBindingReason = 1294; // Global::bindReasonText, and the way to bind the account
    static constexpr int eventReinforceBanner = 2729;

    // The player has seen a reward. What it has changed of his battle power is told now.
    static void tellPower(int reward);
};
