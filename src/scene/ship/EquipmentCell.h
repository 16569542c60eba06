#pragma once

#include "engine/draw/Sprite.h"

#include <string>

// How pieces of equipment, experience props and materials look in slots and lists.
struct EquipmentCell {
    static std::string iconOf(const engine::Object& item);
    static std::string nameOf(const engine::Object& item); // for the player to read

    // A picture of this width. Without a frame's name it is empty.
    static void setIcon(engine::Sprite& picture, const std::string& icon, float width);
    // A tap on the picture explains the item, without buttons that change it.
    static void explain(engine::Sprite& picture, const engine::Ref<engine::Object>& item);
    // A picture with a count or a level in its corner, red where the player lacks it
    static engine::Ref<engine::Node> create(const std::string& icon, float width, const std::string& corner = {}, bool isLacking = false);
};
