#pragma once

#include <vector>

// Tables of the static data. Each screen inherits its own.

struct StorySceneRules {
    static inline std::vector<int> chapterBuffArray; // as the chart shows them
};

struct EquipmentChapterSceneRules {
    static inline std::vector<int> chapterArray; // points in their order
};

struct OfficerChallengeRules {
    static inline std::vector<int> chapterArray; // points in their order
};
