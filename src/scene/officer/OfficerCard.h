#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerInfo.h"

#include <string>

namespace engine {
class Sprite;
}

// Draws an officer in the same way on every screen. The screen's layout document includes one of these documents and hands
// the included node over:
//   officerCard.ccbi       his portrait with name, rank and level (240 x 320)
//   officerProperty.ccbi   a panel with up to eight attributes (290 x 320)
//   officerDetail.ccbi     both side by side, as tags 1 and 2 (540 x 320)
// The ground of a small head is the frame OfficerInfo::getOfficerHeadBackSpriteName().
class OfficerCard {
public:
    enum DetailPart { DetailCard = 1, DetailProperties }; // nodes of officerDetail.ccbi
    enum CellPart { Portrait = 1, Frame, Mark, TapArea }; // nodes of officerchoiceforchipNode.ccbi

    static std::string getOfficerBackSpriteName(int quality);
    static std::string getOfficerNameBackSpriteName(int quality);

    // Fills officerCard.ccbi. An awakened officer's card glows.
    static void setOfficerInfo(const OfficerInfo& officer, engine::Node& card, bool showNamePlate = true, bool showStoryButton = false);

    // Shows an officer's head, scaled to a frame of this width.
    static void setOfficerHead(const OfficerInfo& officer, engine::Sprite& head, engine::Sprite& frame, float width);

    // Fills officerProperty.ccbi with the officer's basic attributes, or with the additional ones. Arrows mark attributes that
    // are higher than those of the compared officer.
    static void setOfficerProperty(
        const OfficerInfo& officer, engine::Node& panel, bool isBasic, const OfficerInfo* comparedOfficer = nullptr);
    // Fills officerProperty.ccbi with all attributes of the officer. Attributes that super chips raise are green.
    static void setOfficerPropertyNew(const OfficerInfo& officer, engine::Node& panel, const OfficerInfo* comparedOfficer = nullptr);
    static void setPropertyTitle(engine::Node& panel, const std::string& title);
    // Shows the first six attributes as 0, for a place in the fleet without an officer.
    static void setNoProperty(engine::Node& panel);

    // Lists the officer's skills, and below them his combination skills, of which the active ones are green. Returns
    // null if he has no skills.
    static engine::Ref<engine::Node> createOfficerSkillNode(const OfficerInfo& officer, float width);
    // Makes the list of createOfficerSkillNode() fit into a room of this size: smaller letters if it is too long, and scrolling
    // if it is still too long.
    static engine::Ref<engine::Node> createOfficerSkillView(
        // If there is a neighbour, the texts of both officers get letters of the same size.
        const OfficerInfo& officer, engine::Size size, const OfficerInfo* neighbour = nullptr);

    static void showOfficerBgStory(const OfficerInfo& officer);
};
