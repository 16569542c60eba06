#pragma once

#include "engine/draw/Sprite.h"

#include <string>

// One tile of a generated map. Remembers its picture's name and its kind.
class MyGridNode : public engine::Sprite {
public:
    // From a sheet's frame or, where there is none, from a picture file; null where there is neither.
    static engine::Ref<MyGridNode> create(const std::string& name);
    bool initWithSpriteFrameName(const std::string& name) override;

    std::string theFrameName;
    std::string theTypeName;
};
