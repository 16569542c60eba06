/*
 * Makes sprites grey by giving them a shader program that replaces each pixel's colour with its
 * brightness. The factories for frame names, frames and files all end in createWithTexture(),
 * whose initialisation sets the program, and each returns null if its picture is missing.
 * turnGrey() sets the same program on an existing sprite.
 */
#include "decor/GraySprite.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

using namespace engine;

namespace {

// All grey sprites share this shader program, so that neighbouring ones can be drawn in one step.
const Ref<ShaderProgram>& greyProgram()
{
    // The pointer is never deleted, so the program stays alive until the process ends. The weights
    // add up to 1: white stays white, while pure red becomes a grey of 0.299. Of the sprite's own
    // colour, only alpha is used.
    static auto* program = new Ref<ShaderProgram>(make<ShaderProgram>(ShaderProgram::defaultVertexSource(), R"(
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
uniform sampler2D u_texture;
void main()
{
    float a = v_fragmentColor.a;
    vec4 texel = texture2D(u_texture, v_texCoord);
    float grey = dot(texel.rgb, vec3(0.299, 0.587, 0.114));
    gl_FragColor = vec4(grey * a, grey * a, grey * a, texel.a * a);
}
)"));
    return *program;
}

} // namespace

Ref<GraySprite> GraySprite::createWithSpriteFrameName(const std::string& name)
{
    Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(name);
    if (!check(frame, formatText("Invalid spriteFrameName: %s", name).c_str()))
        return nullptr;
    return createWithSpriteFrame(frame);
}

Ref<GraySprite> GraySprite::createWithSpriteFrame(const Ref<SpriteFrame>& frame)
{
    return frame ? createWithTexture(frame->getTexture(), frame->getRect()) : nullptr;
}

Ref<GraySprite> GraySprite::createWithTexture(const Ref<Texture>& texture, const Rect& rect)
{
    if (!texture)
        return nullptr;
    auto sprite = make<GraySprite>();
    return sprite->initWithTexture(texture, rect) ? sprite : nullptr;
}

Ref<GraySprite> GraySprite::create(const std::string& file)
{
    Ref<Texture> texture = TextureCache::instance().add(file);
    return texture ? createWithTexture(texture, { {}, texture->getSize() }) : nullptr;
}

void GraySprite::turnGrey(Sprite& sprite) { sprite.setShaderProgram(greyProgram()); }

bool GraySprite::initWithTexture(const Ref<Texture>& texture, const Rect& rect)
{
    if (!Sprite::initWithTexture(texture, rect))
        return false;
    // Done after the base class's initialisation, so that a program set there can't replace the
    // grey one.
    turnGrey(*this);
    return true;
}
