#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerInfo.h"

#include <string>

namespace engine {
class Sprite;
}

// How every screen draws an officer. A screen's document includes what it needs and hands the included node over:
//   officerCard.ccbi       his portrait with name, rank and level (240 x 320)
//   officerProperty.ccbi   a panel with up to eight attributes (290 x 320)
//   officerDetail.ccbi     both side by side, as tags 1 and 2 (540 x 320)
// Small heads stand before OfficerInfo::getOfficerHeadBackSpriteName().
class OfficerCard {
public:
    static std::string getOfficerBackSpriteName(int quality); // behind a portrait
    static std::string getOfficerNameBackSpriteName(int quality); // behind the name below a head

    // With the glow of an awakened one
    static void setOfficerInfo(const OfficerInfo& officer, engine::Node& card, bool showNamePlate = true, bool showStoryButton = false);

    // A small head in its frame
    static void setOfficerHead(const OfficerInfo& officer, engine::Sprite& head, engine::Sprite& frame, float width);

    // His basic attributes or the others. Arrows show which are higher than those of the one he is compared with.
    static void setOfficerProperty(
        const OfficerInfo& officer, engine::Node& panel, bool isBasic, const OfficerInfo* comparedOfficer = nullptr);
    // All together; what super chips raise is green.
    static void setOfficerPropertyNew(const OfficerInfo& officer, engine::Node& panel, const OfficerInfo* comparedOfficer = nullptr);
    // Another title than the usual one
    static void setPropertyTitle(engine::Node& panel, const std::string& title);
    // Of a place where nobody is
    static void setNoProperty(engine::Node& panel);

    // His skills, and below them the combination skills, green where they are active. Null where he has none.
    static engine::Ref<engine::Node> createOfficerSkillNode(const OfficerInfo& officer, float width);
    // The same in a room of this size, where it scrolls if it has to
    static engine::Ref<engine::Node> createOfficerSkillView(
        const OfficerInfo& officer, engine::Size size, const OfficerInfo* neighbour = nullptr); // whose letters have the same size

    static void showOfficerBgStory(const OfficerInfo& officer);
};
