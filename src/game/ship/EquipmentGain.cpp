/*
 * Splits a piece's flat list of numbers into gains and tells each as text, value or picture. The
 * attribute's number decides the wording, the unit and the picture. The style of the ships, copied
 * from the piece into each gain, chooses among texts and pictures and decides whether skill
 * amounts count in hundredths.
 */
#include "game/ship/EquipmentGain.h"

#include "engine/base/Format.h"
#include "game/core/Global.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int lastCommon = 108; // attributes after this one have a text for each type of ships
constexpr int shipLevel = 114; // this attribute is an amount, all others are percentages
constexpr int newShips = 16;

bool isSkill(int attribute) { return attribute >= 115 && attribute <= 119; }
// For style 16, an amount of 250 in attributes 115 to 119 reads "+2.5%"; in other styles it reads
// "+250%".
bool isInHundredths(const EquipmentGain& gain) { return gain.style == newShips && isSkill(gain.attribute); }

constexpr struct {
    int attribute;
    const char* icon;
} icons[] = { { 100, "pro_ship_attack.png" }, { 102, "skill_01.png" }, { 103, "skill_02.png" }, { 106, "skill_03.png" },
    { 107, "skill_04.png" }, { 108, "pro_ship_life.png" }, { 112, "skill_14.png" }, { 113, "skill_15.png" }, { 114, "skill_16.png" } };

} // namespace

std::vector<EquipmentGain> EquipmentGain::of(const Equipment& piece, int level)
{
    std::vector<int> pairs = piece.getGain(level);
    std::vector<EquipmentGain> gains;
    // Attribute and amount alternate; a last number without a partner is left out.
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        gains.push_back({ pairs[i], pairs[i + 1], piece.getStyle() });
    return gains;
}

std::string EquipmentGain::text() const
{
    std::string key = "gain_des_" + std::to_string(attribute);
    // Attribute 108 asks for gain_des_108, but 109 with style 16 for gain_des_109_16.
    if (attribute > lastCommon)
        key += "_" + std::to_string(style);
    if (isInHundredths(*this))
        return Global::translate(key, amount / 100.0);
    return Global::translate(key, amount);
}

std::string EquipmentGain::value() const
{
    if (isInHundredths(*this))
        return formatText("+%g%%", amount / 100.0);
    return "+" + std::to_string(amount) + (attribute == shipLevel ? "" : "%");
}

std::string EquipmentGain::brief() const
{
    return isSkill(attribute) ? Global::translate("eq_newship_skill_" + std::to_string(attribute)) : value();
}

std::string EquipmentGain::icon() const
{
    if (attribute == 109 || attribute == 110)
        return (attribute == 109 ? "equipment_retrain_" : "equipment_unretrain_") + std::to_string(style) + ".png";
    if (isSkill(attribute))
        return "eq_newship_skill_" + std::to_string(attribute) + ".png";
    // The table's struct has no name, so its type is taken from the array. An attribute that isn't
    // listed, such as 101, gets an empty name.
    const auto* found = std::ranges::find(icons, attribute, &std::remove_extent_t<decltype(icons)>::attribute);
    return found == std::end(icons) ? "" : found->icon;
}
