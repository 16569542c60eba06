#pragma once

#include "sample/officer/OfficerInfo.h"

namespace engine {
class Node;
}

// Shows an officer as he is beside what he can become, with arrows at attributes that rise. A screen's layout document includes
// one of these documents and hands the included node over:
//   officerComparison.ccbi   both cards, with the attributes (606 x 556)
//   officerAwakening.ccbi    both cards, with attributes and skills (606 x 700)
class OfficerComparison {
public:
    // Keys of the texts above the two cards
    struct Titles {
        const char* now;
        const char* next;
    };
    // Fills officerComparison.ccbi. If there is no next form, the officer stands alone in the middle.
    static void fill(engine::Node& node, const OfficerInfo& now, const OfficerInfo* next, const Titles& titles);
    // Makes officerAwakening.ccbi higher, so that there is more room for the skills. Call it before fillWithSkills().
    static void heighten(engine::Node& node, float extra);
    static void fillWithSkills(engine::Node& node, const OfficerInfo& now, const OfficerInfo& next);
    // Copies an officer with another kind, rank or level. The copy keeps his super chips.
    static engine::Ref<OfficerInfo> formOf(const OfficerInfo& officer, int sid, int rank, int level);
};
