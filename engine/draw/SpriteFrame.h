#pragma once

#include "engine/draw/Texture.h"

#include <string>

namespace engine {

// A named part of a texture: a rectangle, counted from the texture's upper left corner.
class SpriteFrame : public Object {
public:
    SpriteFrame(Ref<Texture> texture, Rect rect, std::string name = {})
        : m_texture(std::move(texture))
        , m_rect(rect)
        , m_name(std::move(name))
    {
    }

    const Ref<Texture>& getTexture() const { return m_texture; }
    const Rect& getRect() const { return m_rect; }
    const Size& getSize() const { return m_rect.size; }
    const std::string& getName() const { return m_name; }

private:
    Ref<Texture> m_texture;
    Rect m_rect;
    std::string m_name;
};

} // namespace engine
