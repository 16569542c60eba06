#pragma once

// Events that make the main screen open something or show something
struct MainRequests {
    static constexpr int eventPort = 1065;
    static constexpr int eventIsland = 1066;
    static constexpr int eventWorld = 1067;
    static constexpr int eventWorkshop = 1085;
    static constexpr int eventLaboratory = 1086; // opens the screen for research, as eventResearch does
    static constexpr int eventShipyard = 1087; // opens an idle shipyard if there is one, or else a busy one
    static constexpr int eventBuildings = 1088;
    static constexpr int eventResearch = 1101;
    static constexpr int eventCommander = 1102;
    static constexpr int eventCommanderSkills = 1103;
    static constexpr int eventRepair = 1105;
    static constexpr int eventFleets = 1136;
    static constexpr int eventLabSkills = 1237;
    static constexpr int eventPowerTip = 2062; // tells how a reward has changed the battle power; fired by tellPower
    static constexpr int eventSpyTarget = 2724; // opens the sea, where the player chooses the port that his spy goes to
    static constexpr int eventLevelBanner = 2727;
    static constexpr int eventRankBanner = 2728;
    static constexpr int eventFeast = 2943; // opens the port, where the feast takes place

    // The game fires none of the next five events now.
    static constexpr int eventCommand232 = 1090; // sends command 232 to the server; GuideLayer takes it for its eventForgetTouch
    static constexpr int eventYard = 1104; // opens the shipyard at the site that changeI gives
    static constexpr int eventOnlineReward = 1282; // places the icons that float over the port anew
    static constexpr int eventBindingReason = 1294; // shows Global::bindReasonText, and the way to bind the account
    static constexpr int eventReinforceBanner = 2729;

    // Called once the player has seen a reward: tells how it has changed his battle power. Nobody reads which reward it was.
    static void tellPower(int reward);
};
