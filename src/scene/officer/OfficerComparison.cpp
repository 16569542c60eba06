/*
 * Fills layouts that put two forms of an officer side by side. fill() handles cards and attributes
 * and is also the first step of fillWithSkills(), which adds a skill view for each form. formOf()
 * builds the second officer for such a comparison. Nothing is stored here: the state lives in the
 * nodes passed in.
 */
#include "scene/officer/OfficerComparison.h"

#include "engine/scene/Node.h"
#include "game/core/Global.h"
#include "scene/officer/OfficerCard.h"

#include <tuple>

using namespace engine;

namespace {

// Nodes of officerComparison.ccbi
constexpr int nowPart = 1;
constexpr int nextPart = 2;
constexpr int arrow = 3;
constexpr int card = 1;
constexpr int properties = 2;

// Nodes of officerAwakening.ccbi
constexpr int comparison = 1;
constexpr int nowSkills = 2;
constexpr int nextSkills = 3;
constexpr int nowGround = 4;
constexpr int nextGround = 5;

// compared is the officer against whom the attributes are measured; null shows them without a
// comparison.
void show(Node& part, const OfficerInfo& officer, const OfficerInfo* compared, const char* title)
{
    OfficerCard::setOfficerInfo(officer, *part.getChildByTag(card));
    Node& panel = *part.getChildByTag(properties);
    OfficerCard::setOfficerPropertyNew(officer, panel, compared);
    OfficerCard::setPropertyTitle(panel, Global::translate(title));
}

} // namespace

void OfficerComparison::fill(Node& node, const OfficerInfo& now, const OfficerInfo* next, const Titles& titles)
{
    constexpr float leftX = 3;
    Node& left = *node.getChildByTag(nowPart);
    Node& right = *node.getChildByTag(nextPart);
    show(left, now, nullptr, titles.now);
    // Without a next form, the left card is centred: in a node 606 wide, a card of 300 goes to x =
    // (606 - 300) / 2 = 153. With one, it returns to its usual place, so the same node can be
    // filled again either way.
    left.setPositionX(next ? leftX : (node.getContentSize().width - left.getContentSize().width) / 2);
    right.setVisible(next != nullptr);
    node.getChildByTag(arrow)->setVisible(next != nullptr);
    if (next)
        show(right, *next, &now, titles.next);
}

void OfficerComparison::heighten(Node& node, float extra)
{
    // The extra is added to the present size, so a second call heightens the node again. The cards
    // move up by the same amount to make way for the taller skill areas.
    for (int tag : { nowSkills, nextSkills, nowGround, nextGround }) {
        Node& room = *node.getChildByTag(tag);
        room.setContentSize({ room.getContentSize().width, room.getContentSize().height + extra });
    }
    Node& officers = *node.getChildByTag(comparison);
    officers.setPositionY(officers.getPositionY() + extra);
}

void OfficerComparison::fillWithSkills(Node& node, const OfficerInfo& now, const OfficerInfo& next)
{
    fill(*node.getChildByTag(comparison), now, &next, { "officerawake_ago", "officerawake_after" });
    // Each side is compared with the other one, in both directions. The old views are removed
    // first, so that filling the node twice doesn't stack them, and the new ones take their size
    // from the room, which is why heighten() has to come before.
    for (const auto& [place, officer, other] : { std::tuple(nowSkills, &now, &next), { nextSkills, &next, &now } }) {
        Node& room = *node.getChildByTag(place);
        room.removeAllChildren();
        room.addChild(OfficerCard::createOfficerSkillView(*officer, room.getContentSize(), other));
    }
}

Ref<OfficerInfo> OfficerComparison::formOf(const OfficerInfo& officer, int sid, int rank, int level)
{
    // Only the chips are taken over from the officer; the rest follows from sid, rank and level.
    auto other = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level);
    for (const Ref<OfficerEquipInfo>& chip : officer.getEquipInfoArray())
        other->replaceEquip(0, chip);
    return other;
}
