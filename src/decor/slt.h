#pragma once

#include "engine/text/Label.h"

// Outlines for texts.
namespace slt {

// The outline alone, in place around the label.
engine::Ref<engine::Sprite> createStroke(const engine::Ref<engine::Label>& label, float width, engine::Color3 color);
// A node with the outline and the label, which must not have a parent.
engine::Ref<engine::Node> createStrokeLabelTTF(const engine::Ref<engine::Label>& label, float width, engine::Color3 color);

} // namespace slt
