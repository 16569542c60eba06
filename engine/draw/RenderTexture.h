#pragma once

#include "engine/draw/Sprite.h"

#include <string>

namespace engine {

// A picture that nodes are painted into, for sprites to show. Needs an OpenGL context.
class RenderTexture : public Object {
public:
    // Width and height are in points. The picture gets as many pixels as this area covers on the screen.
    static Ref<RenderTexture> create(int width, int height);
    RenderTexture(int width, int height);
    ~RenderTexture() override;

    // Fills the picture with exactly this colour, not multiplied by its alpha.
    void clear(Color4 color = { 0, 0, 0, 0 });
    // Paints the node with its subtree where it stands, as if the picture were its parent.
    void paint(const Ref<Node>& node);
    // Lets the caller paint several things: the renderer draws into the picture until end() is called.
    Renderer& begin();
    void end();

    const Ref<Texture>& getTexture() const { return m_texture; }
    Ref<Sprite> createSprite() const { return Sprite::createWithTexture(m_texture); }
    Image readPixels();

private:
    Ref<Texture> m_texture;
    unsigned m_framebuffer = 0;
    unsigned m_stencil = 0;
};

} // namespace engine
