#pragma once

#include "engine/draw/Sprite.h"

namespace engine {

// Shows a text's picture. If the sprite is neither turned nor scaled, it is drawn exactly on the screen's pixels, since
// letters would blur between them.
class TextSprite : public Sprite {
public:
    static Ref<TextSprite> createWithTexture(const Ref<Texture>& texture);
    void draw(Renderer& renderer, const Transform& toWorld) override;
};

} // namespace engine
