#pragma once

#include "engine/text/Label.h"

namespace slt {

// Makes only the outline of the label's text, at the label's position.
engine::Ref<engine::Sprite> createStroke(const engine::Ref<engine::Label>& label, float width, engine::Color3 color);
// Makes a node that contains the label and its outline. The label must not have a parent.
engine::Ref<engine::Node> createStrokeLabelTTF(const engine::Ref<engine::Label>& label, float width, engine::Color3 color);

} // namespace slt
