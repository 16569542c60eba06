#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

// What nodes with pictures of their own shape have in common.
namespace engine {

// A node's displayed colour and opacity, as the vertices of that blend function want it.
Color4 paintOf(const Node& node, BlendFunction blend);

// An upright part of a texture, in points from its upper left corner, shown in a rectangle of a node's space.
void addQuad(Renderer& renderer, Texture& texture, BlendFunction blend, const Transform& toWorld, const Rect& place, const Rect& part,
    Color4 color, ShaderProgram* program = nullptr);

} // namespace engine
