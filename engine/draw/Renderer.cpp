/*
 * Gathers quads in one vertex array and sends them to OpenGL when something about the drawing
 * changes. addQuads collects; flush sets texture, blend function and program through prepareDraw
 * and uploads the vertices in draw. Whatever alters the target, clip, stencil or alpha threshold
 * flushes first, because collected quads must still be drawn under the old settings. Targets and
 * clips are stacks whose last entries are in force, and applyTarget turns the last target into
 * viewport, matrix and scissor. Bound texture, program and blend function are remembered to skip
 * repeated calls, so code that changes them directly has to be followed by forgetState.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/ShaderProgram.h"
#include "engine/draw/Texture.h"

#include <GLES2/gl2.h>

#include <cstddef>

namespace engine {

namespace {

constexpr std::size_t maxQuads = 16384; // few enough for an index of 16 bits to name each of their vertices

// The locations 0, 1 and 2 match the order in which ShaderProgram.cpp binds its attribute names.
// The pointers refer to the array buffer bound at the time of the call. GL_TRUE turns colour bytes
// of 0 to 255 into 0 to 1.
void pointAttributes(std::size_t offset)
{
    auto at = [offset](std::size_t member) { return reinterpret_cast<const void*>(offset + member); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
}

// Discarded pixels change neither colour nor stencil buffer, which lets a picture's alpha shape a
// stencil. The program is never freed, so its destructor can't reach for the Director's renderer
// at exit.
const Ref<ShaderProgram>& thresholdProgram()
{
    static auto* program = new Ref<ShaderProgram>(make<ShaderProgram>(ShaderProgram::defaultVertexSource(), R"(
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float threshold;
void main()
{
    gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord);
    if (gl_FragColor.a <= threshold)
        discard;
}
)"));
    return *program;
}

// Two triangles per quad share the diagonal from lower right to upper left. Quad 1 gets 4, 5, 6,
// 6, 5, 7; the last quad ends at index 65535.
unsigned makeQuadIndices()
{
    std::vector<std::uint16_t> indices;
    for (unsigned quad = 0; quad < maxQuads; ++quad)
        for (unsigned corner : { 0, 1, 2, 2, 1, 3 })
            indices.push_back(quad * 4 + corner);
    unsigned buffer = 0;
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(indices[0]), indices.data(), GL_STATIC_DRAW);
    return buffer;
}

} // namespace

Renderer::Renderer()
    : m_vertices(maxQuads * 4)
    , m_clips { Rect { {}, { 640, 960 } } }
{
}

Renderer::~Renderer() = default;

void Renderer::prepare()
{
    // OpenGL never hands out 0 as a buffer's name, so 0 means that nothing has been set up yet.
    if (m_vertexBuffer)
        return;
    glGenBuffers(1, &m_vertexBuffer);
    m_indexBuffer = makeQuadIndices();
    forgetState();
}

void Renderer::beginFrame(Size framePixels, Size designPoints)
{
    prepare();
    m_drawCalls = 0;
    m_used = 0;
    m_targets = { { 0, framePixels, { {}, designPoints } } };
    m_clips = { { {}, designPoints } };
    forgetState();
    // Comes before the clearing, since it binds the screen's framebuffer and switches off a
    // scissor left from before, which would limit glClear.
    applyTarget();
    glClearColor(0, 0, 0, 1);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

Vertex* Renderer::addQuads(std::size_t count, Texture& texture, BlendFunction blend, ShaderProgram& program)
{
    // Comparing addresses is enough: m_holds keeps both objects alive while vertices wait, so no
    // new object can take over an address. After a flush m_texture is null, so the next call
    // always starts a new batch.
    bool same = m_texture == &texture && m_program == &program && m_blend == blend;
    if (!same || m_used + count * 4 > m_vertices.size()) {
        flush();
        m_texture = &texture;
        m_program = &program;
        m_blend = blend;
        m_holds = { Ref<Object>(&texture), Ref<Object>(&program) };
        // A single request may exceed the usual room. For 20000 quads the array grows to 80000
        // vertices, which flush draws as 65536 and then 14464. Growing can move the array, so
        // pointers from earlier calls no longer count.
        if (count * 4 > m_vertices.size())
            m_vertices.resize(count * 4);
    }
    Vertex* room = &m_vertices[m_used];
    m_used += count * 4;
    return room;
}

void Renderer::flush()
{
    if (m_used == 0)
        return;
    prepareDraw(*m_texture, m_blend, *m_program);
    for (std::size_t first = 0; first < m_used; first += maxQuads * 4)
        draw(std::span(m_vertices).subspan(first, std::min(m_used - first, maxQuads * 4)), true);
    m_used = 0;
    m_texture = nullptr;
    m_holds.clear();
}

void Renderer::prepareDraw(Texture& texture, BlendFunction blend, ShaderProgram& program)
{
    bindTexture(texture.getName());
    setBlendFunction(blend);
    // The threshold program stands in for the one asked for. setUniform also makes it current and
    // gives it the matrix.
    if (m_alphaThreshold >= 0)
        thresholdProgram()->setUniform("threshold", m_alphaThreshold);
    else
        useProgram(program);
}

void Renderer::draw(std::span<const Vertex> vertices, bool quads)
{
    // Each upload replaces the buffer's whole contents, so indices start at vertex 0 again for
    // every part that flush sends. Four vertices take six indices.
    glBufferData(GL_ARRAY_BUFFER, vertices.size_bytes(), vertices.data(), GL_STREAM_DRAW);
    if (quads)
        glDrawElements(GL_TRIANGLES, static_cast<int>(vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    else
        glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(vertices.size()));
    ++m_drawCalls;
}

void Renderer::drawTriangles(std::span<const Vertex> vertices, Texture& texture, BlendFunction blend, ShaderProgram& program)
{
    flush();
    prepareDraw(texture, blend, program);
    draw(vertices, false);
}

void Renderer::drawCustom(const std::function<void()>& function)
{
    flush();
    // With no array buffer bound, the function can pass vertex pointers into its own memory.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    function();
    ++m_drawCalls;
    forgetState();
}

void Renderer::forgetState()
{
    // Zero stands for an unknown binding, so the next real texture or program is bound in any
    // case; m_stateKnown does the same for the blend function.
    m_stateKnown = false;
    m_boundTexture = 0;
    m_usedProgram = 0;
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    for (unsigned attribute = 0; attribute < 3; ++attribute)
        glEnableVertexAttribArray(attribute);
    pointAttributes(0);
}

void Renderer::bindTexture(unsigned name)
{
    if (m_boundTexture == name)
        return;
    m_boundTexture = name;
    glBindTexture(GL_TEXTURE_2D, name);
}

void Renderer::setBlendFunction(BlendFunction blend)
{
    if (m_stateKnown && m_setBlend == blend)
        return;
    m_stateKnown = true;
    m_setBlend = blend;
    // With GL_SRC_ALPHA for the alpha channel, too, alpha would be multiplied by itself, and a texture drawn so would
    // come out too transparent.
    if (blend.source == GL_SRC_ALPHA)
        glBlendFuncSeparate(blend.source, blend.destination, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    else
        glBlendFunc(blend.source, blend.destination);
}

void Renderer::useProgram(ShaderProgram& program)
{
    unsigned name = program.getName();
    if (m_usedProgram != name) {
        m_usedProgram = name;
        glUseProgram(name);
    }
    // Uniforms stay with their program even while another is in use, so the matrix is sent only if
    // it has changed since this program last got it. Versions start at 1 here and at 0 in a
    // program, so a new program gets it on first use.
    if (program.m_matrixVersion == m_matrixVersion)
        return;
    program.m_matrixVersion = m_matrixVersion;
    glUniformMatrix4fv(program.m_matrix, 1, GL_FALSE, m_matrix.data());
}

void Renderer::useProgram(ShaderProgram& program, const Transform& toWorld)
{
    useProgram(program);
    const auto& m = m_matrix; // m_matrix only scales and moves, so its other elements don't count
    // The product of m_matrix and toWorld, column by column: a point goes through the node's
    // transform first, then to the screen.
    std::array<float, 16> matrix { m[0] * toWorld.a, m[5] * toWorld.b, 0, 0, m[0] * toWorld.c, m[5] * toWorld.d, 0, 0, 0, 0, 1, 0,
        m[0] * toWorld.tx + m[12], m[5] * toWorld.ty + m[13], 0, 1 };
    glUniformMatrix4fv(program.m_matrix, 1, GL_FALSE, matrix.data());
    // Marks the program's matrix as outdated, so that the next plain useProgram sends the
    // renderer's own again.
    program.m_matrixVersion = 0;
}

void Renderer::pushTarget(unsigned framebuffer, Size pixels, const Rect& area)
{
    flush();
    // The stencil depth has to be saved before it is set to 0. The area becomes the innermost
    // clip, so that clips pushed later are cut to it and not to those of the outer target.
    m_targets.push_back({ framebuffer, pixels, area, m_stencilDepth });
    m_clips.push_back(area);
    setStencilDepth(0);
    applyTarget();
}

void Renderer::popTarget()
{
    flush();
    int stencilDepth = m_targets.back().outerStencilDepth;
    m_targets.pop_back();
    m_clips.pop_back();
    setStencilDepth(stencilDepth);
    applyTarget();
}

void Renderer::setAlphaThreshold(float threshold)
{
    flush();
    m_alphaThreshold = threshold;
}

void Renderer::setStencilDepth(int depth)
{
    flush();
    m_stencilDepth = depth;
    if (depth == 0) {
        glDisable(GL_STENCIL_TEST);
        glStencilMask(~0u); // glClear then clears all bits of the stencil buffer
        return;
    }
    // One bit for each stencil in force: depth 2 gives 3, so pixels show only where both bits are
    // set. The mask of 0 keeps ordinary drawing from changing the stencil buffer.
    int all = (1 << depth) - 1;
    glEnable(GL_STENCIL_TEST);
    glStencilMask(0);
    glStencilFunc(GL_EQUAL, all, static_cast<unsigned>(all));
}

void Renderer::applyTarget()
{
    if (m_targets.empty()) // outside of a frame there is nothing to draw on
        return;
    const Target& target = m_targets.back();
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(0, 0, static_cast<int>(target.pixels.width), static_cast<int>(target.pixels.height));
    // Textures are drawn upside down, since their first row is the top one and the screen's is the bottom one.
    float up = target.framebuffer ? -1 : 1;
    // OpenGL's visible range is -1 to 1. For an area 640 wide from 0, the factor is 2 / 640, so x
    // = 0 lands at -1 and x = 640 at 1. In a texture the area's bottom lands at 1 and its top at
    // -1.
    float width = 2 / target.area.size.width;
    float height = up * 2 / target.area.size.height;
    m_matrix = { width, 0, 0, 0, 0, height, 0, 0, 0, 0, 1, 0, -1 - target.area.left() * width, -up - target.area.bottom() * height, 0, 1 };
    ++m_matrixVersion;
    applyClip();
}

void Renderer::pushClip(const Rect& world)
{
    flush();
    const Rect& outer = getClip();
    Point low { std::max(outer.left(), world.left()), std::max(outer.bottom(), world.bottom()) };
    Point high { std::min(outer.right(), world.right()), std::min(outer.top(), world.top()) };
    // Rectangles that don't meet give an empty clip: 0 to 100 and 150 to 200 leave low at 150 and
    // high at 100, so the width becomes 0. glScissor refuses negative sizes.
    m_clips.push_back({ low, { std::max(high.x - low.x, 0.f), std::max(high.y - low.y, 0.f) } });
    applyClip();
}

void Renderer::popClip()
{
    flush();
    m_clips.pop_back();
    applyClip();
}

void Renderer::applyClip()
{
    const Target& target = m_targets.back();
    const Rect& clip = m_clips.back();
    if (clip == target.area) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    float scaleX = target.pixels.width / target.area.size.width;
    float scaleY = target.pixels.height / target.area.size.height;
    // Scissor boxes count pixels from the framebuffer's first row, which in a texture is the top.
    // In an area from 0 to 100, a clip from 20 to 50 starts at 20 on the screen, but at 100 - 50 =
    // 50 in a texture.
    float bottom = target.framebuffer ? target.area.top() - clip.top() : clip.bottom() - target.area.bottom();
    auto x = static_cast<int>(std::lround((clip.left() - target.area.left()) * scaleX));
    auto y = static_cast<int>(std::lround(bottom * scaleY));
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, static_cast<int>(std::lround(clip.size.width * scaleX)), static_cast<int>(std::lround(clip.size.height * scaleY)));
}

void Renderer::forgetTexture(unsigned name)
{
    // OpenGL may give a deleted name to a new texture, which would then wrongly pass for the bound
    // one.
    if (m_boundTexture == name)
        m_boundTexture = 0;
    glDeleteTextures(1, &name);
}

void Renderer::forgetProgram(unsigned name)
{
    if (m_usedProgram == name)
        m_usedProgram = 0;
    glDeleteProgram(name);
}

} // namespace engine
