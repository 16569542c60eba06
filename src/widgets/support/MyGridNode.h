#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class MyGridNode : public engine::Sprite {
public:
    // Uses a frame of a loaded sheet or, if there is none, a picture file. Returns null if there is neither.
    static engine::Ref<MyGridNode> create(const std::string& name);
    bool initWithSpriteFrameName(const std::string& name) override;

    std::string theFrameName;
    std::string theTypeName;
};
