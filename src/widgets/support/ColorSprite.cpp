/*
 * Draws a sprite through shaders that brighten, pulse, scroll, ripple or mask it, for a time or
 * without end. The show methods set a bit in m_effects, build a program from the remembered
 * sources and then set its uniforms. update() advances the clocks, clouds and ripples of the
 * effects that are set, sends them to the program and, once the show time is over, goes back to
 * the plain shader. draw() takes over from Sprite only for the water's mesh and for the mask's
 * second texture. All effects share one program and one show time.
 */
#include "support/ColorSprite.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"

#include <GLES2/gl2.h>

#include <cmath>
#include <cstddef>
#include <numbers>

using namespace engine;

namespace {

constexpr int meshColumns = 120;
constexpr int meshRows = 80;
// Each of the 121 grid lines across a row gives two vertices, so a row is a strip of 242 vertices,
// or 240 triangles.
constexpr int verticesInRow = (meshColumns + 1) * 2;
constexpr float frameTime = 1.f / 60; // seconds; scrolling and waves move by the same distance in each frame, however long that takes

// T swings around 1.4 by 0.4 / 1.57, so between about 1.15 and 1.65, once in 3.14 seconds. The
// alpha of 1.0 makes the picture opaque.
constexpr const char* pulseShader = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_time;
void main()
{
    float T = 1.4 + 0.4 * sin(2.0 * u_time) / (3.1415 / 2.0);
    gl_FragColor = vec4(texture2D(u_texture, v_texCoord).rgb * T, 1.0);
}
)";

// The gaps are filled with the minimum, half the range and the angular speed. The shift by a
// quarter turn starts the sine at its lowest point, so that the effect begins at the minimum.
constexpr const char* brightenShader = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float m_loopTime1;
void main()
{
    float T =%f+ %f*(sin(m_loopTime1*%f-3.1415926*0.5)+1.0);
    gl_FragColor = vec4(texture2D(u_texture, v_texCoord).rgb * T, 1.0);
}
)";

// The mask is scaled around the middle of its unscaled picture.
constexpr const char* maskShader = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform sampler2D u_mask;
uniform vec2 theTextureSize;
uniform vec2 theMaskTextureSize;
uniform vec2 theMaskPosition;
uniform float theMaskScaleX;
uniform float theMaskScaleY;
uniform float theMaskAlpha;
void main()
{
    vec2 scale = vec2(theMaskScaleX, theMaskScaleY);
    vec2 place = vec2(v_texCoord.x, 1.0 - v_texCoord.y) * theTextureSize;
    vec2 corner = theMaskPosition + (1.0 - scale) * theMaskTextureSize * 0.5;
    vec2 inMask = (place - corner) / (scale * theMaskTextureSize);
    float mask = 0.0;
    if (inMask.x >= 0.0 && inMask.x <= 1.0 && inMask.y >= 0.0 && inMask.y <= 1.0)
        mask = texture2D(u_mask, vec2(inMask.x, 1.0 - inMask.y)).a;
    gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord) * theMaskAlpha * (1.0 - mask);
}
)";

void logErrors(const char* function, int line)
{
    if (unsigned error = glGetError())
        logError("OpenGL error 0x%04X in %s %s %d\n", error, __FILE__, function, line);
}

void point(int attribute, int count, unsigned type, bool normalised, const Vertex* first, std::size_t offset)
{
    // The address points into ordinary memory, so no buffer may be bound to GL_ARRAY_BUFFER:
    // OpenGL would take the address as an offset into it.
    glVertexAttribPointer(attribute, count, type, normalised, sizeof(Vertex), reinterpret_cast<const char*>(first) + offset);
}

void pointAttributes(const Vertex* first)
{
    point(0, 3, GL_FLOAT, false, first, offsetof(Vertex, x));
    point(1, 4, GL_UNSIGNED_BYTE, true, first, offsetof(Vertex, color));
    point(2, 2, GL_FLOAT, false, first, offsetof(Vertex, u));
}

} // namespace

Ref<ColorSprite> ColorSprite::create() { return createNode<ColorSprite>(); }

Ref<ColorSprite> ColorSprite::create(const std::string& file, const std::string& vertexSource, const std::string& fragmentSource)
{
    auto sprite = create();
    return sprite->initWithFile(file, vertexSource, fragmentSource) ? sprite : nullptr;
}

bool ColorSprite::initWithFile(const std::string& file, const std::string& vertexSource, const std::string& fragmentSource)
{
    Ref<Texture> texture = TextureCache::instance().add(file);
    return texture && initWithTexture(texture, { {}, texture->getSize() }, vertexSource, fragmentSource);
}

bool ColorSprite::initWithTexture(
    const Ref<Texture>& texture, const Rect& rect, const std::string& vertexSource, const std::string& fragmentSource)
{
    m_elapsed = 0;
    if (!initWithTexture(texture, rect))
        return false;
    mySetTheShader(vertexSource, fragmentSource);
    return true;
}

Ref<ColorSprite> ColorSprite::create(const std::string& file, int shaderType)
{
    if (shaderType != Plain && shaderType != Pulse)
        return nullptr;
    auto sprite = shaderType == Plain ? create(file, "", "") : create(file, ShaderProgram::defaultVertexSource(), pulseShader);
    if (sprite)
        sprite->m_effects = shaderType; // update() counts the time, which the pulse's shader needs, only while an effect is set
    return sprite;
}

bool ColorSprite::init()
{
    if (!Sprite::init())
        return false;
    restoreDefaultDisplay();
    scheduleUpdate();
    return true;
}

// Clears the effects and clocks but keeps clouds, ripples, mesh and mask, which update() and
// draw() ignore while no effect is set. The default sources must be stored here, because
// mySetTheShader() completes a single new source with the stored other one.
void ColorSprite::restoreDefaultDisplay()
{
    m_effects = 0;
    m_elapsed = m_showTime = 0;
    m_loopTime[0] = m_loopTime[1] = 0;
    m_vertexSource = ShaderProgram::defaultVertexSource();
    m_fragmentSource = ShaderProgram::defaultFragmentSource();
    setShaderProgram(ShaderProgram::plain());
}

std::string ColorSprite::myGetContentStringWithFileName(const std::string& file) { return Files::instance().read(file).value_or(""); }

// Replaces only the sources that are given: after the water effect, a call with just a fragment
// source still uses the water's vertex source. The new program has none of the old one's uniform
// values, so callers must set theirs after this call.
void ColorSprite::mySetTheShader(const std::string& vertexSource, const std::string& fragmentSource)
{
    if (vertexSource.empty() && fragmentSource.empty())
        return;
    if (!vertexSource.empty())
        m_vertexSource = vertexSource;
    if (!fragmentSource.empty())
        m_fragmentSource = fragmentSource;
    setShaderProgram(make<ShaderProgram>(m_vertexSource, m_fragmentSource));
}

// Here, an empty source means the default one, not the last one used, because nothing is
// remembered for the other node.
void ColorSprite::mySetTheShaderWithNode(const std::string& vertexSource, const std::string& fragmentSource, Sprite& node)
{
    if (vertexSource.empty() && fragmentSource.empty())
        return;
    node.setShaderProgram(make<ShaderProgram>(vertexSource.empty() ? ShaderProgram::defaultVertexSource() : vertexSource,
        fragmentSource.empty() ? ShaderProgram::defaultFragmentSource() : fragmentSource));
}

// Effects add up. A positive showTime replaces the one for all running effects, 0 leaves it, and
// when it is over, they end together.
void ColorSprite::start(int effects, float showTime)
{
    m_effects |= effects;
    if (showTime > 0)
        m_showTime = showTime;
}

// Texture coordinates count rows from the top, points from the bottom: in a texture of 200 by 100,
// (50, 25) becomes (0.25, 0.75). Measures by the whole texture, even if the sprite shows only a
// part. Without a texture, the size of 1 by 1 avoids a division by zero.
Point ColorSprite::myGetCoordPosWithPosInPoint(Point place) const
{
    Size size = getTexture() ? getTexture()->getSize() : Size { 1, 1 };
    return { place.x / size.width, 1 - place.y / size.height };
}

void ColorSprite::setTextureSize()
{
    Size size = getTexture() ? getTexture()->getSize() : Size {};
    getShaderProgram()->setUniform("theTextureSize", size.width, size.height);
}

void ColorSprite::showBrightenEffectWithBrightnessMinValue_MaxValue_LoopInterval_TotalShowTime(
    float min, float max, float interval, float showTime)
{
    start(Brighten, showTime);
    // Equals the sine's period, so that the clock falls back to 0 where the brightness is at its
    // minimum anyway.
    m_loopInterval[0] = interval;
    // For 1 to 1.5 in 2 seconds, T is 1 + 0.25 * (sin(3.14 * t - 1.57) + 1): 1 at the start, 1.5
    // after one second and 1 again after two. The interval must not be 0, which would put an
    // infinite number into the source.
    mySetTheShader(ShaderProgram::defaultVertexSource(),
        formatText(brightenShader, min, (max - min) / 2, 2 * std::numbers::pi / static_cast<double>(interval)));
}

void ColorSprite::showCloudEffectWithTotalShowTime(float showTime)
{
    start(Clouds, showTime);
    mySetTheShader(ShaderProgram::defaultVertexSource(), myGetContentStringWithFileName("cloud.fs"));
    setTextureSize();
}

// Turns the end values into speeds: from (0, 0) to (100, 0) with radii 10 and 30 and a life of 4,
// the cloud moves 25 points and grows by 5 in each second. life must not be 0. startTime is
// compared with m_elapsed, so it doesn't count from this call.
void ColorSprite::createOneCloud(Point from, Point to, float startRadius, float endRadius, float life, float startTime)
{
    m_clouds.push_back({ from, to, myGetCoordPosWithPosInPoint(from), (to - from) * (1 / life), 0, startRadius, life, startTime,
        (endRadius - startRadius) / life });
}

void ColorSprite::setMoveSpeed(Point pointsPerSecond)
{
    setTextureSize();
    getShaderProgram()->setUniform("moveSpeedVec", pointsPerSecond.x, pointsPerSecond.y);
    Size size = getTexture() ? getTexture()->getSize() : Size {};
    // The time in which the picture moves by its own width: 512 points at 64 a second take 8
    // seconds, in either direction. A speed of 0 gives infinity, so that this clock never
    // restarts.
    m_loopInterval[0] = std::abs(size.width / pointsPerSecond.x);
    m_loopInterval[1] = std::abs(size.height / pointsPerSecond.y);
}

void ColorSprite::showLoopMoveWithMoveSpeedVec_TotalShowTime(Point pointsPerSecond, float showTime)
{
    start(LoopMove, showTime);
    mySetTheShader("", myGetContentStringWithFileName("loopMove.fs"));
    setMoveSpeed(pointsPerSecond);
}

void ColorSprite::showWaterEffectWithTotalShowTime(float showTime)
{
    // The mesh must exist before Water is set, because draw() then reads it. It takes the size
    // that the texture has at this moment.
    tesselate();
    start(Water, showTime);
    mySetTheShader(myGetContentStringWithFileName("waterEffect.vs"), "");
    setTextureSize();
}

void ColorSprite::showWaterLoopMoveWithMoveSpeedVec_TotalShowTime(Point pointsPerSecond, float showTime)
{
    tesselate();
    start(Water | LoopMove, showTime);
    mySetTheShader(myGetContentStringWithFileName("waterEffect.vs"), myGetContentStringWithFileName("loopMove.fs"));
    setMoveSpeed(pointsPerSecond);
}

void ColorSprite::CreateRipple(
    Point center, float strength, float lifeSpan, float radius, float extendSpeed, float waveInterval, float startRunTime)
{
    m_ripples.push_back({ center, myGetCoordPosWithPosInPoint(center), radius, strength, startRunTime, startRunTime * extendSpeed, lifeSpan,
        extendSpeed, waveInterval, startRunTime });
}

// Builds one strip for each row, with vertices on its two edges by turns, as GL_TRIANGLE_STRIP
// needs them. With a texture of 240 by 160, column 1 of row 0 gives (2, 0) and (2, 2).
// Neighbouring rows repeat their common edge, since each is drawn alone.
void ColorSprite::tesselate()
{
    Size size = getTexture() ? getTexture()->getSize() : Size {};
    m_mesh.clear();
    for (int row = 0; row < meshRows; ++row)
        for (int column = 0; column <= meshColumns; ++column)
            for (int edge = 0; edge < 2; ++edge) {
                float u = static_cast<float>(column) / meshColumns;
                float v = static_cast<float>(row + edge) / meshRows;
                m_mesh.push_back({ u * size.width, v * size.height, 0, {}, u, 1 - v });
            }
}

void ColorSprite::showScissorWithK_A_Sign_TotalShowTime(float k, float a, float sign, float showTime)
{
    start(Scissor, showTime);
    mySetTheShader("", myGetContentStringWithFileName("scissor.fs"));
    setTextureSize();
    getShaderProgram()->setUniform("k", k);
    getShaderProgram()->setUniform("a", a);
    getShaderProgram()->setUniform("theSign", sign);
}

void ColorSprite::showWaveEffectWithTheT_TotalShowTime(float period, float showTime)
{
    start(Wave, showTime);
    mySetTheShader("", myGetContentStringWithFileName("newWaterEffectMoveByPhysics.fs"));
    setTextureSize();
    getShaderProgram()->setUniform("theT", period);
    m_loopInterval[0] = m_loopInterval[1] = period;
}

void ColorSprite::showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScale_MaskAlpha(
    const std::string& mask, Point position, float scale, float alpha, float showTime)
{
    showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(mask, position, scale, scale, alpha, showTime);
}

// The mask shader reads the mask's texture from edge to edge, so a frame from a sheet is first
// copied into a texture of its own, or its neighbours would count as well. A name that isn't a
// frame is loaded as a file.
Ref<Texture> ColorSprite::maskTexture(const std::string& name) const
{
    Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(name);
    if (!frame)
        return TextureCache::instance().add(name);
    // Paints the frame into the middle of a texture that is larger by this much.
    constexpr float edge = 5;
    Ref<Sprite> sprite = Sprite::createWithSpriteFrame(frame);
    auto width = static_cast<int>(frame->getSize().width + edge);
    auto height = static_cast<int>(frame->getSize().height + edge);
    sprite->setPosition(static_cast<float>(width / 2), static_cast<float>(height / 2));
    auto canvas = RenderTexture::create(width, height);
    canvas->paint(sprite);
    return canvas->getTexture();
}

void ColorSprite::showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(
    const std::string& mask, Point position, float scaleX, float scaleY, float alpha, float showTime)
{
    Ref<Texture> texture = maskTexture(mask);
    if (!texture)
        return; // the new mask's picture is missing, so the last mask stays
    // Set before the Mask bit, since draw() uses m_mask without a test.
    m_mask = texture;
    start(Mask, showTime);
    mySetTheShader("", maskShader);
    setTextureSize();
    ShaderProgram& program = *getShaderProgram();
    program.setUniform("theMaskTextureSize", m_mask->getSize().width, m_mask->getSize().height);
    // The lower left corner of the unscaled mask, in the texture's points. A mask 100 wide at 50
    // with scale 2 gets its corner at 50 - 50 = 0 and reaches to 200, still around 100.
    program.setUniform("theMaskPosition", position.x, position.y);
    program.setUniform("theMaskScaleX", scaleX);
    program.setUniform("theMaskScaleY", scaleY);
    // Fades the whole picture; where the mask is opaque, the shader leaves nothing of the picture.
    program.setUniform("theMaskAlpha", alpha);
    // The number of the texture unit to which draw() binds the mask.
    program.setUniform("u_mask", 1);
}

void ColorSprite::update(float seconds)
{
    if (m_effects == 0)
        return;
    m_elapsed += seconds;
    if (m_showTime > 0 && m_elapsed > m_showTime) {
        restoreDefaultDisplay();
        return;
    }
    getShaderProgram()->setUniform("u_time", m_elapsed);
    if (m_effects & Brighten)
        updateLoopTimes(seconds);
    if (m_effects & Clouds)
        updateClouds(seconds);
    if (m_effects & LoopMove)
        updateLoopTimes(frameTime);
    if (m_effects & Water)
        updateRipples(seconds);
    if (m_effects & Wave)
        updateLoopTimes(frameTime);
}

// The two clocks restart separately: scrolling 512 by 256 points at (64, 64) restarts the first
// after 8 seconds and the second after 4.
void ColorSprite::updateLoopTimes(float seconds)
{
    for (int i = 0; i < 2; ++i) {
        m_loopTime[i] += seconds;
        if (m_loopTime[i] > m_loopInterval[i])
            m_loopTime[i] = 0;
    }
    getShaderProgram()->setUniform("m_loopTime1", m_loopTime[0]);
    getShaderProgram()->setUniform("m_loopTime2", m_loopTime[1]);
}

void ColorSprite::updateClouds(float seconds)
{
    std::erase_if(m_clouds, [&](_CloudData& cloud) {
        // A cloud that waits for its start stays in the list with a run time of 0, and is sent to
        // the shader too.
        if (cloud.start_time > m_elapsed)
            return false;
        cloud.run_time += seconds;
        if (cloud.run_time >= cloud.total_time)
            return true;
        if (std::abs(cloud.target.x - cloud.center.x) + std::abs(cloud.target.y - cloud.center.y) > 0.1f) {
            cloud.center = cloud.center + cloud.speed * seconds;
            cloud.coor_center = myGetCoordPosWithPosInPoint(cloud.center);
        }
        cloud.current_radius += cloud.radius_speed * seconds;
        return false;
    });
    ShaderProgram& program = *getShaderProgram();
    // The remaining clouds are packed at the front of the shader's list; entries from cloudNum on
    // keep old values.
    program.setUniform("cloudNum", static_cast<int>(m_clouds.size()));
    for (std::size_t i = 0; i < m_clouds.size(); ++i) {
        const _CloudData& cloud = m_clouds[i];
        std::string name = formatText("theCloudDataList[%d].", i);
        program.setUniform(name + "center", cloud.center.x, cloud.center.y);
        program.setUniform(name + "coor_center", cloud.coor_center.x, cloud.coor_center.y);
        program.setUniform(name + "run_time", cloud.run_time);
        program.setUniform(name + "current_radius", cloud.current_radius);
    }
}

void ColorSprite::updateRipples(float seconds)
{
    std::erase_if(m_ripples, [seconds](_rippleData& ripple) {
        ripple.run_time += seconds;
        // The run time loops from its start value: with a start of 1 and an interval of 3, it goes
        // from 1 to 4, and at a speed of 20 the radius from 20 to 80.
        if (ripple.run_time - ripple.start_run_time >= ripple.waveInterval)
            ripple.run_time = ripple.start_run_time;
        ripple.current_radius = ripple.extend_speed * ripple.run_time;
        // A life_span of 0 or less means that the ripple has no end.
        return ripple.life_span > 0 && ripple.run_time >= ripple.life_span;
    });
    ShaderProgram& program = *getShaderProgram();
    program.setUniform("ripple_num", static_cast<int>(m_ripples.size()));
    for (std::size_t i = 0; i < m_ripples.size(); ++i) {
        const _rippleData& ripple = m_ripples[m_ripples.size() - 1 - i]; // from the newest ripple to the oldest
        std::string name = formatText("ripples[%d].", i);
        program.setUniform(name + "center", ripple.center.x, ripple.center.y);
        program.setUniform(name + "coor_center", ripple.coor_center.x, ripple.coor_center.y);
        program.setUniform(name + "run_time", ripple.run_time);
        program.setUniform(name + "current_radius", ripple.current_radius);
        program.setUniform(name + "radius", ripple.radius);
        program.setUniform(name + "life_span", ripple.life_span);
        program.setUniform(name + "strength", ripple.strength);
        program.setUniform(name + "extend_speed", ripple.extend_speed);
        program.setUniform(name + "waveInterval", ripple.waveInterval);
    }
}

void ColorSprite::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!getTexture() || !(m_effects & (Water | Mask))) {
        Sprite::draw(renderer, toWorld);
        return;
    }
    renderer.drawCustom([&] {
        renderer.useProgram(*getShaderProgram(), toWorld);
        renderer.setBlendFunction(getBlendFunction());
        renderer.bindTexture(getTexture()->getName());
        // With both bits set, the water's mesh is drawn and no mask is bound.
        if (m_effects & Water) {
            for (int row = 0; row < meshRows; ++row) {
                pointAttributes(&m_mesh[static_cast<std::size_t>(row) * verticesInRow]);
                glDrawArrays(GL_TRIANGLE_STRIP, 0, verticesInRow);
            }
        } else {
            glActiveTexture(GL_TEXTURE1);
            glBindTexture(GL_TEXTURE_2D, m_mask->getName());
            // Back to unit 0, because later calls that bind a texture act on the active unit.
            glActiveTexture(GL_TEXTURE0);
            pointAttributes(getQuad().data());
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        }
        logErrors("draw", __LINE__);
    });
}
