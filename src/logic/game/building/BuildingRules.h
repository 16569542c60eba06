#pragma once

#include <string>
#include <vector>

// Values from the static data that the building screens read. Each screen inherits its own struct.

struct BuildingConvertSceneRules {
    static inline int resourcesBuildingConvertConst = 25; // price in honour coins for converting a building that makes resources
    static inline int buildingConvertConst = 50;
};

struct PortSceneRules {
    struct BuildTip {
        int commandLevel;
        int site;
        std::string text; // the key of the tip's text
    };
    static inline std::vector<BuildTip> buildTips;
};
