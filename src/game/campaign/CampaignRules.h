#pragma once

#include "sample/island/ChoiceFleet.h"

#include <vector>

// Tables of the static data. Each screen inherits its own.

struct StorySceneRules {
    static inline bool isInStoryScene = false; // the chart is open
    static inline FleetPreset fleetDeploy; // last sent from there
    static inline std::vector<int> chapterBuffArray; // as the chart shows them
};

struct EquipmentChapterSceneRules {
    static inline std::vector<int> chapterArray; // points in their order
};

struct OfficerChallengeRules {
    static inline std::vector<int> chapterArray; // points in their order
};
