#pragma once

#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Node.h"

#include <string>

namespace engine {

// A picture that keeps its corners when it is resized: only its middle stretches, and its edges along
// themselves. Smaller than its corners, it shrinks them.
class NineSlice : public Node {
public:
    struct Insets {
        float left = 0;
        float top = 0;
        float right = 0;
        float bottom = 0;
    };

    // Without insets, a third of the picture on each side.
    static Ref<NineSlice> createWithSpriteFrameName(const std::string& name);
    static Ref<NineSlice> createWithSpriteFrameName(const std::string& name, Insets insets);
    static Ref<NineSlice> createWithSpriteFrame(const Ref<SpriteFrame>& frame);
    static Ref<NineSlice> create(const std::string& file);
    using Node::init;
    // Without a frame, an empty one.
    bool init(const Ref<SpriteFrame>& frame);

    // Keeps the size.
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
