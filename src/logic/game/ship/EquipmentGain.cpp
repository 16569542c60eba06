/*
 * Turns the numbers of an equipment bonus into the texts, values and icon names that screens show.
 * The list comes from of(), which pairs up the piece's numbers and adds its ship style to each
 * pair; the other methods only read those three fields. The style picks the text for attributes
 * after Life, and together with the attribute it decides whether an amount is in hundredths.
 */
#include "game/ship/EquipmentGain.h"

#include "common/AttributeId.h"
#include "common/ShipType.h"
#include "engine/base/Format.h"
#include "game/core/Global.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int lastCommon = AttributeId::Life; // attributes after this one have a text for each type of ships

bool isSkill(int attribute) { return attribute >= AttributeId::Ambush && attribute <= AttributeId::SilentOrders; }
// text() and value() must both ask this, or one would show 250 where the other shows 2.5.
bool isInHundredths(const EquipmentGain& gain) { return gain.style == ShipType::Stealth && isSkill(gain.attribute); }

constexpr struct {
    int attribute;
    const char* icon;
} icons[] = { { AttributeId::Attack, "pro_ship_attack.png" }, { AttributeId::Accuracy, "skill_01.png" },
    { AttributeId::Evasion, "skill_02.png" }, { AttributeId::Critical, "skill_03.png" }, { AttributeId::Steadiness, "skill_04.png" },
    { AttributeId::Life, "pro_ship_life.png" }, { AttributeId::AgainstAll, "skill_14.png" }, { AttributeId::Protection, "skill_15.png" },
    { AttributeId::Speed, "skill_16.png" } };

} // namespace

std::vector<EquipmentGain> EquipmentGain::of(const Equipment& piece, int level)
{
    std::vector<int> pairs = piece.getGain(level);
    std::vector<EquipmentGain> gains;
    // The numbers alternate between attribute and amount; a last one without a partner is dropped.
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        gains.push_back({ pairs[i], pairs[i + 1], piece.getStyle() });
    return gains;
}

std::string EquipmentGain::text() const
{
    std::string key = "gain_des_" + std::to_string(attribute);
    if (attribute > lastCommon)
        key += "_" + std::to_string(style);
    if (isInHundredths(*this))
        return Global::translate(key, amount / 100.0);
    return Global::translate(key, amount);
}

std::string EquipmentGain::value() const
{
    // %g drops trailing zeros: 250 becomes "+2.5%", and 300 becomes "+3%".
    if (isInHundredths(*this))
        return formatText("+%g%%", amount / 100.0);
    // Speed is shown as a plain number, the others as percentages.
    return "+" + std::to_string(amount) + (attribute == AttributeId::Speed ? "" : "%");
}

std::string EquipmentGain::brief() const
{
    return isSkill(attribute) ? Global::translate("eq_newship_skill_" + std::to_string(attribute)) : value();
}

std::string EquipmentGain::icon() const
{
    if (attribute == AttributeId::AgainstPrey || attribute == AttributeId::AgainstHunter)
        return (attribute == AttributeId::AgainstPrey ? "equipment_retrain_" : "equipment_unretrain_") + std::to_string(style) + ".png";
    if (isSkill(attribute))
        return "eq_newship_skill_" + std::to_string(attribute) + ".png";
    const auto* found = std::ranges::find(icons, attribute, &std::remove_extent_t<decltype(icons)>::attribute);
    return found == std::end(icons) ? "" : found->icon;
}
