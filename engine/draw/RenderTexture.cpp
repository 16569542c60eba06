/*
 * Gives a texture a framebuffer of its own, so that nodes can be drawn into it. The constructor
 * builds texture, stencil buffer and framebuffer, then clears the picture. Painting, clearing and
 * reading all run between begin() and end(), which push and pop a target of the Director's
 * renderer, so the two have to come in pairs.
 */
#include "engine/draw/RenderTexture.h"

#include "engine/base/Log.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>

namespace engine {

namespace {

Renderer& renderer() { return Director::instance().getRenderer(); }

Ref<Texture> emptyTexture(int width, int height)
{
    // Rounds points to whole pixels, at least one: 101 points at a scale of 1.5 are 151.5, so 152
    // pixels. The texture still gets its size in points.
    auto pixels = [](int points, float scale) { return std::max(static_cast<int>(std::lround(static_cast<float>(points) * scale)), 1); };
    const Director& director = Director::instance();
    Image empty { pixels(width, director.getViewScaleX()), pixels(height, director.getViewScaleY()), {} };
    return make<Texture>(std::move(empty), Size { static_cast<float>(width), static_cast<float>(height) }, PixelFormat::Rgba8888);
}

} // namespace

Ref<RenderTexture> RenderTexture::create(int width, int height) { return make<RenderTexture>(std::max(width, 1), std::max(height, 1)); }

RenderTexture::RenderTexture(int width, int height)
    : m_texture(emptyTexture(width, height))
{
    renderer().prepare();
    // Creation can happen while another target is being drawn to, so the binding found here is put
    // back below.
    int former = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &former);
    glGenFramebuffers(1, &m_framebuffer);
    glGenRenderbuffers(1, &m_stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, m_stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, m_texture->getWidth(), m_texture->getHeight());
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture->getName(), 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_stencil);
    check(glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE, "there is no texture to draw into");
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(former));
    clear();
}

RenderTexture::~RenderTexture()
{
    glDeleteFramebuffers(1, &m_framebuffer);
    glDeleteRenderbuffers(1, &m_stencil);
}

Renderer& RenderTexture::begin()
{
    Size pixels { static_cast<float>(m_texture->getWidth()), static_cast<float>(m_texture->getHeight()) };
    renderer().pushTarget(m_framebuffer, pixels, { {}, m_texture->getSize() });
    return renderer();
}

void RenderTexture::end() { renderer().popTarget(); }

void RenderTexture::clear(Color4 color)
{
    // pushTarget turns off scissor and stencil test and opens the stencil mask, so glClear reaches
    // the whole picture.
    begin();
    auto share = [](std::uint8_t channel) { return static_cast<float>(channel) / 255; };
    glClearColor(share(color.red), share(color.green), share(color.blue), share(color.alpha));
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    end();
}

void RenderTexture::paint(const Ref<Node>& node)
{
    node->visit(begin(), {});
    end();
}

Image RenderTexture::readPixels()
{
    Image image { m_texture->getWidth(), m_texture->getHeight(), {} };
    image.pixels.resize(static_cast<std::size_t>(image.width) * image.height * 4);
    // begin() also flushes what was collected before. Since targets are drawn upside down, the
    // first row read is the picture's top one.
    begin();
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    end();
    return image;
}

} // namespace engine
