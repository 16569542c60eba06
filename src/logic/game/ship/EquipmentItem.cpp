/*
 * Converts between objects and the numbers that name them: of() reads the numbers, and piece() and
 * prop() look them up again in what the player has now.
 */
#include "game/ship/EquipmentItem.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

EquipmentItem EquipmentItem::of(const Object& item)
{
    if (const auto* prop = dynamic_cast<const EquipmentMaterial*>(&item))
        return { prop->getUid(), prop->getSid() };
    // An object of neither class gives 0 for both numbers.
    const auto* piece = dynamic_cast<const Equipment*>(&item);
    return { piece ? piece->getUid() : 0, 0 };
}

Ref<Equipment> EquipmentItem::piece() const { return Ref<Equipment>(isProp() ? nullptr : Global::player->getEquipMentByUid(uid)); }

Ref<EquipmentMaterial> EquipmentItem::prop() const
{
    const auto& props = Global::player->getExpPropArray();
    // Both numbers must match, not the uid alone.
    auto found = std::ranges::find_if(
        props, [this](const Ref<EquipmentMaterial>& prop) { return prop->getUid() == uid && prop->getSid() == propSid; });
    return found == props.end() ? nullptr : *found;
}
