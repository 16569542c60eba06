#pragma once

#include "engine/draw/Sprite.h"

// A sprite in grey scale, for what is disabled or locked. Its opacity counts, its colour doesn't.
class GraySprite : public engine::Sprite {
public:
    // Null, and a log line, where no loaded sheet has the frame.
    static engine::Ref<GraySprite> createWithSpriteFrameName(const std::string& name);
    static engine::Ref<GraySprite> createWithSpriteFrame(const engine::Ref<engine::SpriteFrame>& frame);
    static engine::Ref<GraySprite> createWithTexture(const engine::Ref<engine::Texture>& texture, const engine::Rect& rect);
    static engine::Ref<GraySprite> create(const std::string& file);

    bool initWithTexture(const engine::Ref<engine::Texture>& texture, const engine::Rect& rect) override;
};
