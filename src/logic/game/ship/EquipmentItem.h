#pragma once

#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"

// Names a piece of equipment or an experience prop of the player by numbers, since the server's pushes replace the objects.
struct EquipmentItem {
    int uid = 0;
    int propSid = 0; // sid of the experience prop; 0 for a piece of equipment

    static EquipmentItem of(const engine::Object& item);
    // piece() and prop() return null if the player no longer has the item, or if it is of the other kind.
    engine::Ref<Equipment> piece() const;
    engine::Ref<EquipmentMaterial> prop() const;

    bool isProp() const { return propSid != 0; }
    bool operator==(const EquipmentItem&) const = default;
};
