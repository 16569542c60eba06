#pragma once

#include "engine/draw/Sprite.h"

#include <string>

namespace engine {

// A picture that nodes are painted into. A sprite of it stands upright. Needs an OpenGL context.
class RenderTexture : public Object {
public:
    // In points. The picture gets as many pixels as it would cover on the screen.
    static Ref<RenderTexture> create(int width, int height);
    RenderTexture(int width, int height);
    ~RenderTexture() override;

    // The pixels get the colour as it is: one without alpha still shows where a sprite covers what lies behind.
    void clear(Color4 color = { 0, 0, 0, 0 });
    // Paints the node with its subtree where it stands, as if the picture were its parent.
    void paint(const Ref<Node>& node);
    // The same for several drawings; the renderer draws into the picture until end.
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
