/*
 * Compiles and links a pair of shaders on first need and remembers where their uniforms are. The
 * constructor only stores the sources, so it needs no OpenGL context; getName builds the program
 * once, and the renderer calls it whenever it uses the program. setUniform goes through the
 * renderer's useProgram, so the renderer's record of the current program and its matrix stays
 * right.
 */
#include "engine/draw/ShaderProgram.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>

namespace engine {

namespace {

constexpr const char* attributes[] = { "a_position", "a_color", "a_texCoord" };

unsigned compile(GLenum kind, std::string source)
{
    // OpenGL ES has no default float precision in fragment shaders, so without this line a plain
    // float wouldn't compile.
    if (kind == GL_FRAGMENT_SHADER && source.find("precision ") == std::string::npos)
        source = "precision mediump float;\n" + source;
    unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled)
        return shader;
    char reason[1024] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    logError("a shader can't be compiled: %s", reason);
    glDeleteShader(shader);
    return 0;
}

unsigned link(const std::string& vertexSource, const std::string& fragmentSource)
{
    // Both are compiled before either result is checked, so the log shows the errors of both.
    unsigned vertex = compile(GL_VERTEX_SHADER, vertexSource);
    unsigned fragment = compile(GL_FRAGMENT_SHADER, fragmentSource);
    unsigned program = 0;
    if (vertex && fragment) {
        program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        // Locations take effect only at linking, so they have to be bound before it. The renderer
        // relies on their order.
        for (unsigned i = 0; i < std::size(attributes); ++i)
            glBindAttribLocation(program, i, attributes[i]);
        glLinkProgram(program);
    }
    // OpenGL ignores the name 0, and shaders attached to a program live on until the program is
    // deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    int linked = 0;
    if (program)
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked || !program)
        return program;
    char reason[1024] = "";
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    logError("shaders can't be linked: %s", reason);
    glDeleteProgram(program);
    return 0;
}

} // namespace

ShaderProgram::ShaderProgram(std::string vertexSource, std::string fragmentSource)
    : m_vertexSource(std::move(vertexSource))
    , m_fragmentSource(std::move(fragmentSource))
{
}

ShaderProgram::~ShaderProgram()
{
    // Goes through the renderer, which also has to forget the name in case this program is the
    // current one.
    if (m_name)
        Director::instance().getRenderer().forgetProgram(m_name);
}

const std::string& ShaderProgram::defaultVertexSource()
{
    static const std::string source = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_matrix;
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
void main()
{
    gl_Position = u_matrix * a_position;
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
}
)";
    return source;
}

const std::string& ShaderProgram::defaultFragmentSource()
{
    static const std::string source = R"(
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
uniform sampler2D u_texture;
void main()
{
    gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord);
}
)";
    return source;
}

const Ref<ShaderProgram>& ShaderProgram::plain()
{
    // Never freed, so no destructor runs for it at exit.
    static auto* program = new Ref<ShaderProgram>(make<ShaderProgram>(defaultVertexSource(), defaultFragmentSource()));
    return *program;
}

unsigned ShaderProgram::getName()
{
    if (m_built)
        return m_name;
    // Set before the outcome is known, so a failed build isn't tried and logged again at each use.
    m_built = true;
    m_name = link(m_vertexSource, m_fragmentSource);
    if (m_name)
        m_matrix = glGetUniformLocation(m_name, "u_matrix");
    return m_name;
}

int ShaderProgram::getUniform(const std::string& name)
{
    auto found = m_uniforms.find(name);
    if (found != m_uniforms.end())
        return found->second;
    int location = getName() ? glGetUniformLocation(m_name, name.c_str()) : -1;
    // A location of -1 is stored as well. OpenGL silently ignores values set for it, so a uniform
    // that the shaders lack does no harm.
    m_uniforms.emplace(name, location);
    return location;
}

void ShaderProgram::setUniform(const std::string& name, float x)
{
    // glUniform calls act on the current program, so this one has to be made current first. The
    // value counts when quads are drawn, not when they are collected: call the renderer's flush
    // first if waiting quads of this program need the old value.
    Director::instance().getRenderer().useProgram(*this);
    glUniform1f(getUniform(name), x);
}

void ShaderProgram::setUniform(const std::string& name, float x, float y)
{
    Director::instance().getRenderer().useProgram(*this);
    glUniform2f(getUniform(name), x, y);
}

// An integer literal picks this overload, which suits samplers. OpenGL rejects it for a float
// uniform, so write 1.f there.
void ShaderProgram::setUniform(const std::string& name, int unit)
{
    Director::instance().getRenderer().useProgram(*this);
    glUniform1i(getUniform(name), unit);
}

} // namespace engine
