#pragma once

#include "engine/widget/Slider.h"

// The engine's slider, which can also be made from the names of three picture files.
class ControlSlider : public engine::Slider {
public:
    static engine::Ref<ControlSlider> create(const engine::Ref<engine::Sprite>& background, const engine::Ref<engine::Sprite>& progress,
        const engine::Ref<engine::Sprite>& thumb)
    {
        return engine::createNode<ControlSlider>(background, progress, thumb);
    }
    static engine::Ref<ControlSlider> create(const std::string& background, const std::string& progress, const std::string& thumb)
    {
        return create(engine::Sprite::create(background), engine::Sprite::create(progress), engine::Sprite::create(thumb));
    }
};
