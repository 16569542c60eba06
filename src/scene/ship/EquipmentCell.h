#pragma once

#include "engine/draw/Sprite.h"

#include <string>

// Draws pieces of equipment, experience props and materials for slots and lists.
struct EquipmentCell {
    static std::string iconOf(const engine::Object& item);
    static std::string nameOf(const engine::Object& item);

    // Shows an icon, scaled to this width. An empty icon hides the picture.
    static void setIcon(engine::Sprite& picture, const std::string& icon, float width);
    // Opens the tip about an item when the player taps the picture. The tip has no buttons that change the item.
    static void explain(engine::Sprite& picture, const engine::Ref<engine::Object>& item);
    // Makes a picture with a text in its corner, such as a count or a level. The text is red if the player has too few.
    static engine::Ref<engine::Node> create(const std::string& icon, float width, const std::string& corner = {}, bool isLacking = false);
};
