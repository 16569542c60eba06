#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <map>
#include <string>

namespace engine {

// A linked pair of shaders. Every program gets its vertices as "a_position", "a_color" and "a_texCoord",
// the matrix from those positions to the screen as "u_matrix", and the picture as "u_texture".
//
// Sources are written for OpenGL ES; a fragment shader without a precision gets medium precision.
class ShaderProgram : public Object {
public:
    ShaderProgram(std::string vertexSource, std::string fragmentSource);
    ~ShaderProgram() override;

    static const std::string& defaultVertexSource();
    static const std::string& defaultFragmentSource();
    // The program that draws plain sprites.
    static const Ref<ShaderProgram>& plain();

    // The program's OpenGL name; 0 if it couldn't be built, and the log says why. Needs an OpenGL context.
    unsigned getName();
    int getUniform(const std::string& name);
    void setUniform(const std::string& name, float x);
    void setUniform(const std::string& name, float x, float y);
    void setUniform(const std::string& name, int unit);

private:
    friend class Renderer;

    std::string m_vertexSource;
    std::string m_fragmentSource;
    std::map<std::string, int, std::less<>> m_uniforms;
    unsigned m_name = 0;
    bool m_built = false;
    int m_matrix = -1;
    unsigned m_matrixVersion = 0; // the version of the renderer's matrix that the program got last
};

} // namespace engine
