/*
 * Turns an alliance or one of its skills into texts, a colour, a percentage and a flag, so that a
 * widget can draw either without knowing the rules of levelling. DonationTarget::of chooses
 * between the two show functions by sid. Whatever they don't set keeps its default: white state, 0
 * percent, closed. Nothing is kept between calls, so a caller has to ask again after a change.
 */
#include "scene/alliance/DonationTarget.h"

#include "common/AllianceLimits.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"

using namespace engine;

namespace {

constexpr Color3 red { 255, 120, 100 };
constexpr Color3 yellow { 255, 255, 0 };

void showExp(DonationTarget& target, int exp, int needed)
{
    target.state = std::to_string(exp) + "/" + std::to_string(needed);
    // 30 of 120 gives 25 percent. A need of 0 gives 0 instead of a division by zero.
    target.percentage = needed > 0 ? 100.f * static_cast<float>(exp) / static_cast<float>(needed) : 0;
}

DonationTarget show(const Alliance& alliance)
{
    DonationTarget target { .picture = "bldg_lian_meng.png",
        .name = Global::translate("allianceName", alliance.getName(), alliance.getLevel()),
        .isOpen = alliance.getLevel() < AllianceLimits::highestLevel };
    if (target.isOpen)
        showExp(target, alliance.getExp(), alliance.getExpRequire());
    else
        target.state = Global::translate("allianceLevelMax");
    return target;
}

// A skill's level can be one above the alliance's.
DonationTarget show(const AllianceSkill& skill, int allianceLevel)
{
    DonationTarget target { .picture = skill.getStyle(),
        .name = Global::translate("allianceSkillName", Global::translate(skill.getName()), skill.getLevel()) };
    auto demand = [&target](int level, Color3 color) {
        target.state = Global::translate("allianceSkillNeedallianceLevel", level);
        target.stateColor = color;
    };
    // This check comes first, so a finished skill doesn't ask for a higher alliance level. Both
    // early returns leave the target closed.
    if (skill.getLevel() >= skill.getMaxLevel()) {
        target.state = Global::translate("allianceSkillLevelMax");
        return target;
    }
    if (allianceLevel < skill.getLevelLimit()) {
        demand(skill.getLevelLimit(), red);
        return target;
    }
    showExp(target, skill.getExp(), skill.getExpRequire());
    // With the alliance at level 5, a skill at 5 is open, but one at 6 has to wait: demand then
    // replaces the text from showExp, while the percentage stays.
    target.isOpen = allianceLevel >= skill.getLevel();
    if (!target.isOpen)
        demand(skill.getLevel(), yellow);
    return target;
}

} // namespace

DonationTarget DonationTarget::of(int sid)
{
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return {};
    if (sid == 0)
        return show(*alliance);
    Ref<AllianceSkill> skill = alliance->getAllianceSkill(sid);
    return skill ? show(*skill, alliance->getLevel()) : DonationTarget();
}
