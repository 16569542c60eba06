#pragma once

#include "engine/draw/Sprite.h"

// A sprite in shades of grey, for buttons that are disabled or things that are locked. It ignores its colour, but not
// its opacity.
class GraySprite : public engine::Sprite {
public:
    // Returns null and writes a log line if no loaded sprite sheet has the frame.
    static engine::Ref<GraySprite> createWithSpriteFrameName(const std::string& name);
    static engine::Ref<GraySprite> createWithSpriteFrame(const engine::Ref<engine::SpriteFrame>& frame);
    static engine::Ref<GraySprite> createWithTexture(const engine::Ref<engine::Texture>& texture, const engine::Rect& rect);
    static engine::Ref<GraySprite> create(const std::string& file);
    static void turnGrey(engine::Sprite& sprite); // makes any sprite look like a grey one

    bool initWithTexture(const engine::Ref<engine::Texture>& texture, const engine::Rect& rect) override;
};
