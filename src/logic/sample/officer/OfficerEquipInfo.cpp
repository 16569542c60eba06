/*
 * Builds a super chip together with the list of what its next level costs, then derives the chip's
 * state from that list. The state isn't stored: each call checks the cost against what the player
 * owns at that moment.
 */
#include "sample/officer/OfficerEquipInfo.h"

#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerEquipMaterial.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

bool isHeld(const Ref<Sample>& need)
{
    // The number in stock must cover the count that createAmount() put on the needed object. With
    // no player, a prop counts as missing.
    if (const auto* prop = as<NormalProp>(need))
        return Global::player && Global::player->checkOwnProp(prop->getSid(), prop->getCount());
    const auto* material = as<OfficerEquipMaterial>(need);
    return material && OfficerSystem::instance().getTheOfficerEquipMaterialNumBySid(material->getSid()) >= material->getCount();
}

} // namespace

Ref<OfficerEquipInfo> OfficerEquipInfo::create(int sid)
{
    Ref<OfficerEquipInfo> chip = OfficerEquipFactory::instance()->create<OfficerEquipInfo>(sid);
    if (chip)
        chip->resetComposeAndIntensifyNeededArray();
    return chip;
}

void OfficerEquipInfo::resetComposeAndIntensifyNeededArray()
{
    m_composeAndIntensifyNeededArray.clear();
    // Takes sids and counts in pairs: {5, 2, 9, 1} gives 2 of sid 5 and 1 of sid 9. An odd last
    // number and unknown sids are skipped.
    for (std::size_t i = 0; i + 1 < m_needProps.size(); i += 2)
        if (Ref<Sample> need = OfficerEquipMaterial::createAmount(m_needProps[i], m_needProps[i + 1]))
            m_composeAndIntensifyNeededArray.push_back(need);
}

bool OfficerEquipInfo::getIsMaxLv() const { return m_lv >= OfficerSystem::officerEquipMentMaxLv; }

// An empty cost list also gives true, so a caller must ask getIsMaxLv() separately.
bool OfficerEquipInfo::hasWhatItNeeds() const { return std::ranges::all_of(m_composeAndIntensifyNeededArray, isHeld); }

OfficerEquipInfo::Type OfficerEquipInfo::getTheType() const
{
    if (getIsInUse())
        return hasWhatItNeeds() ? Strengthenable : Implanted;
    return hasWhatItNeeds() ? Implantable : Locked;
}
