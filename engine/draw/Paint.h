#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

// The node's displayed colour and opacity as a colour for vertices. If the blend function expects it, the colour is
// multiplied by alpha.
Color4 paintOf(const Node& node, BlendFunction blend);

// Draws a part of the texture (in points, from the texture's upper left corner) into the rectangle place of a node's
// space.
void addQuad(Renderer& renderer, Texture& texture, BlendFunction blend, const Transform& toWorld, const Rect& place, const Rect& part,
    Color4 color, ShaderProgram* program = nullptr);

} // namespace engine
