#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <array>
#include <functional>
#include <span>
#include <vector>

namespace engine {

class ShaderProgram;
class Texture;

// OpenGL's blend factors. The default suits textures whose colour is multiplied by alpha.
struct BlendFunction {
    unsigned source = 1; // GL_ONE
    unsigned destination = 0x0303; // GL_ONE_MINUS_SRC_ALPHA

    static constexpr BlendFunction additive() { return { 0x0302, 1 }; } // GL_SRC_ALPHA, GL_ONE
    static constexpr BlendFunction straight() { return { 0x0302, 0x0303 }; } // GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA
    friend bool operator==(BlendFunction, BlendFunction) = default;
};

struct Vertex {
    float x = 0, y = 0, z = 0;
    Color4 color;
    float u = 0, v = 0;
};
static_assert(sizeof(Vertex) == 24);

// The corners of a rectangle: lower left, lower right, upper left, upper right.
using Quad = std::array<Vertex, 4>;

// Collects what the nodes draw and hands it to OpenGL in as few calls as the order allows: neighbours
// with the same texture, blend function and program go together.
//
// Positions are in world space. A node that makes OpenGL calls of its own wraps them in drawCustom.
class Renderer {
public:
    Renderer();
    ~Renderer();

    void beginFrame(Size framePixels, Size designPoints);
    // Has to be called before anything is drawn into a texture outside of a frame.
    void prepare();
    void endFrame() { flush(); }

    // Returns room for the vertices of count quads, four each, which the caller has to fill at once.
    Vertex* addQuads(std::size_t count, Texture& texture, BlendFunction blend, ShaderProgram& program);
    void drawTriangles(std::span<const Vertex> vertices, Texture& texture, BlendFunction blend, ShaderProgram& program);
    // Draws what has been collected, calls the function, which may make OpenGL calls of its own, and then sets all
    // OpenGL state anew.
    void drawCustom(const std::function<void()>& function);
    void flush();

    // Functions given to drawCustom, and textures, set OpenGL's state through these functions, which change only what differs.
    void bindTexture(unsigned name);
    void useProgram(ShaderProgram& program);
    void setBlendFunction(BlendFunction blend);
    // Makes the program draw vertices whose positions are in a node's own space.
    void useProgram(ShaderProgram& program, const Transform& toWorld);
    void forgetState();

    // Until popClip, nothing is drawn outside this upright rectangle in world space, nor outside the rectangles pushed
    // before.
    void pushClip(const Rect& world);
    void popClip();
    const Rect& getClip() const { return m_clips.back(); }
    bool isClipped() const { return m_clips.size() > m_targets.size(); }

    // With a threshold of 0 or more, pixels whose alpha isn't above it aren't drawn, whatever the shader program.
    // Stencils are drawn so.
    void setAlphaThreshold(float threshold);
    // How many stencils are in force, one within the other. Each has its own bit in the stencil buffer, which is set
    // where the stencil lets things show.
    int getStencilDepth() const { return m_stencilDepth; }
    void setStencilDepth(int depth);

    // Draws into a texture until popTarget is called. The texture shows the given area of world space. Clips and
    // stencils set before don't count there.
    void pushTarget(unsigned framebuffer, Size pixels, const Rect& area);
    void popTarget();

    // How many draw calls OpenGL has got since the start of the frame.
    unsigned getDrawCalls() const { return m_drawCalls; }

    void forgetTexture(unsigned name);
    void forgetProgram(unsigned name);

private:
    struct Target {
        unsigned framebuffer;
        Size pixels;
        Rect area;
        int outerStencilDepth = 0;
    };
    void applyTarget();
    void applyClip();
    void prepareDraw(Texture& texture, BlendFunction blend, ShaderProgram& program);
    void draw(std::span<const Vertex> vertices, bool quads);

    std::vector<Vertex> m_vertices;
    std::size_t m_used = 0;
    Texture* m_texture = nullptr; // m_holds keeps the texture and the program alive while collected vertices wait
    ShaderProgram* m_program = nullptr;
    BlendFunction m_blend;
    std::vector<Ref<Object>> m_holds;

    std::array<float, 16> m_matrix {};
    unsigned m_matrixVersion = 1;
    std::vector<Target> m_targets;
    std::vector<Rect> m_clips;

    unsigned m_vertexBuffer = 0;
    unsigned m_indexBuffer = 0;
    unsigned m_boundTexture = 0;
    unsigned m_usedProgram = 0;
    BlendFunction m_setBlend;
    bool m_stateKnown = false;
    unsigned m_drawCalls = 0;
    float m_alphaThreshold = -1;
    int m_stencilDepth = 0;
};

} // namespace engine
