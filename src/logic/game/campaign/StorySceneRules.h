#pragma once

#include "sample/island/ChoiceFleet.h"

#include <vector>

struct StorySceneRules {
    static inline bool isInStoryScene = false; // whether the campaign's chart is open
    static inline FleetPreset fleetDeploy; // the fleet that the player has last sent from the campaign's chart
    static inline std::vector<int> chapterBuffArray; // sids of the chapters' buffs, in the order of the chart
};

struct EquipmentChapterSceneRules {
    static inline std::vector<int> chapterArray; // sids of the arms convoys, in their order
};

struct OfficerChallengeRules {
    static inline std::vector<int> chapterArray; // sids of the officers' duels, in their order
};
