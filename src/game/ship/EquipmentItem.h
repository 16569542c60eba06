#pragma once

#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"

// A piece of equipment or an experience prop of the player's, by what stays the same when a push replaces its object.
struct EquipmentItem {
    int uid = 0;
    int propSid = 0; // of an experience prop; 0: a piece

    static EquipmentItem of(const engine::Object& item);
    // Null once the player doesn't have it any more, or where it is of the other kind.
    engine::Ref<Equipment> piece() const;
    engine::Ref<EquipmentMaterial> prop() const;

    bool isProp() const { return propSid != 0; }
    bool operator==(const EquipmentItem&) const = default;
};
