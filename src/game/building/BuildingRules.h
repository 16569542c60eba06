#pragma once

#include <string>
#include <vector>

// What the building screens keep while they aren't open, and tables that the static data fills for them. Each screen
// inherits its own.

struct BuildingConvertSceneRules {
    static inline int resourcesBuildingConvertConst = 25; // in honour coins
    static inline int buildingConvertConst = 50;
};

struct PortSceneRules {
    struct BuildTip {
        int commandLevel;
        int site;
        std::string text; // a key
    };
    static inline std::vector<BuildTip> buildTips;
};
