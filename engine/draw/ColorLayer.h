#pragma once

#include "engine/scene/Layer.h"

namespace engine {

class ColorLayer : public Layer {
public:
    static Ref<ColorLayer> create(Color4 color, float width, float height);
    // Makes the layer as large as the design area.
    static Ref<ColorLayer> create(Color4 color);
    using Layer::init;
    bool init(Color4 color, Size size);

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;
};

} // namespace engine
