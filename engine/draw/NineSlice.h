#pragma once

#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Node.h"

#include <string>

namespace engine {

// A picture that keeps its corners when it is resized: only its middle stretches, and each edge along its own
// direction. If the node is smaller than the corners, they shrink.
class NineSlice : public Node {
public:
    struct Insets {
        float left = 0;
        float top = 0;
        float right = 0;
        float bottom = 0;
    };

    // If no insets are given, each border is a third of the picture.
    static Ref<NineSlice> createWithSpriteFrameName(const std::string& name);
    static Ref<NineSlice> createWithSpriteFrameName(const std::string& name, Insets insets);
    static Ref<NineSlice> createWithSpriteFrame(const Ref<SpriteFrame>& frame);
    static Ref<NineSlice> create(const std::string& file);
    using Node::init;
    // Without a frame the node stays empty.
    bool init(const Ref<SpriteFrame>& frame);

    // Shows another picture; the node keeps its size.
    void setSpriteFrame(const Ref<SpriteFrame>& frame);
    const Ref<SpriteFrame>& getSpriteFrame() const { return m_frame; }
    void setInsets(Insets insets) { m_insets = insets; }

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Ref<SpriteFrame> m_frame;
    Insets m_insets;
};

} // namespace engine
