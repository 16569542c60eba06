#pragma once

#include "engine/draw/Sprite.h"

namespace engine {

// Shows a text's picture. Where it stands upright and in its own size, it lies pixel on pixel, or the
// letters would blur.
class TextSprite : public Sprite {
public:
    static Ref<TextSprite> createWithTexture(const Ref<Texture>& texture);
    void draw(Renderer& renderer, const Transform& toWorld) override;
};

} // namespace engine
