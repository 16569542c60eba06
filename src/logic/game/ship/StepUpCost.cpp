/*
 * Works out what a piece needs for its next tier and whether the player has it. of() splits the
 * piece's list into pairs of id and amount, and costOf() tells from the id what kind of thing is
 * meant and compares the amount with the player's stock. checkUpStepsEnable() looks at the levels
 * first and at the costs last, so a level that is too low hides a missing part.
 */
#include "game/ship/StepUpCost.h"

#include "common/ItemSid.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int lastResource = 9;

StepUpCost costOf(int id, int amount)
{
    const Player& player = *Global::player;
    auto cost = [=](StepUpCost::Kind kind, bool isMet, std::string icon) {
        return StepUpCost { kind, id, amount, isMet, std::move(icon) };
    };
    if (id <= lastResource) {
        // Ids start at 1 but the icons at 0; an id outside the list of icons gets an empty name.
        bool hasIcon = id >= 1 && id <= static_cast<int>(Equipment::resourceIcons.size());
        return cost(StepUpCost::Resource, Equipment::checkConsume(id, amount),
            hasIcon ? Equipment::resourceIcons[static_cast<std::size_t>(id - 1)] : "");
    }
    if (id == ItemSid::skillBook)
        return cost(StepUpCost::Prop, player.getPropNum(id) >= amount, {});
    // The player needs one piece more than the cost, since the piece that he upgrades can't be used up.
    if (const auto* piece = EquipmentFactory::instance()->getSample<Equipment>(id))
        return cost(StepUpCost::Piece, static_cast<int>(player.getEquip(id).size()) > amount, piece->getIcon());
    if (const auto* material = EquipmentFactory::instance()->getSample<EquipmentMaterial>(id))
        return cost(StepUpCost::Material, player.getEquipmentMaterialNumBySid(id) >= amount, material->getIcon());
    // An id that fits none of the kinds counts as met, so it can't block the upgrade.
    return cost(StepUpCost::Unknown, true, {});
}

} // namespace

std::vector<StepUpCost> StepUpCost::of(const Equipment& piece)
{
    std::vector<int> pairs = piece.getConsume();
    std::vector<StepUpCost> costs;
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        costs.push_back(costOf(pairs[i], pairs[i + 1]));
    return costs;
}

StepUpCost::State StepUpCost::checkUpStepsEnable(const Equipment& piece)
{
    const auto* next = EquipmentFactory::instance()->getSample<Equipment>(piece.getNextSid());
    // Without a sample for the next piece, only the level of this piece is checked.
    if (piece.Equipment::getLevel() < piece.getMaxLevel() || (next && Global::player->getLevel() < next->getLimitLevel()))
        return LevelTooLow;
    return std::ranges::all_of(of(piece), &StepUpCost::isMet) ? Possible : SomethingMissing;
}
