#pragma once

#include "sample/officer/OfficerInfo.h"

namespace engine {
class Node;
}

// An officer as he is and as he can become, with arrows at what rises. A screen's document includes one of these and hands
// the included node over:
//   officerComparison.ccbi   both, with what they add to the ships (606 x 556)
//   officerAwakening.ccbi    the same with their skills (606 x 700)
class OfficerComparison {
public:
    // Texts' keys
    struct Titles {
        const char* now;
        const char* next;
    };
    // Without a next form he stands alone in the middle.
    static void fill(engine::Node& node, const OfficerInfo& now, const OfficerInfo* next, const Titles& titles);
    // More room for the skills, before they are filled in
    static void heighten(engine::Node& node, float extra);
    static void fillWithSkills(engine::Node& node, const OfficerInfo& now, const OfficerInfo& next);
    // Another kind, rank or level of him, with his super chips
    static engine::Ref<OfficerInfo> formOf(const OfficerInfo& officer, int sid, int rank, int level);
};
