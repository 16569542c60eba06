#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>
#include <dlfcn.h>

#include <cstring>
#include <functional>
#include <vector>

// Records the vertices that a frame submits and their textures, and submits them again: no frame can take less time.
// The textures are needed, since the time would otherwise depend on the texture that the frame used last, by a factor
// of two.
class PlainLoop {
public:
    struct Call {
        GLuint texture;
        std::vector<char> vertices;
    };

    void record(const std::function<void()>& frame)
    {
        m_calls.clear();
        recording() = &m_calls;
        frame();
        recording() = nullptr;
    }
    void run()
    {
        engine::Director& director = engine::Director::instance();
        director.getRenderer().beginFrame(director.getFrameSize(), director.getDesignSize());
        for (const auto& [texture, vertices] : m_calls) {
            m_vertices.resize(vertices.size());
            std::memcpy(m_vertices.data(), vertices.data(), vertices.size());
            glBindTexture(GL_TEXTURE_2D, texture);
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_vertices.size()), m_vertices.data(), GL_STREAM_DRAW);
            glDrawElements(
                GL_TRIANGLES, static_cast<GLsizei>(m_vertices.size() / sizeof(engine::Vertex) / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
        }
        glFinish();
    }
    std::size_t countCalls() const { return m_calls.size(); }

    static std::vector<Call>*& recording()
    {
        static std::vector<Call>* calls = nullptr;
        return calls;
    }

private:
    std::vector<Call> m_calls;
    std::vector<char> m_vertices;
};

// Is called instead of the OpenGL library's function of this name, so that PlainLoop can record the vertices.
extern "C" inline __attribute__((used)) void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage)
{
    using BufferData = void (*)(GLenum, GLsizeiptr, const void*, GLenum);
    static const auto submit = reinterpret_cast<BufferData>(dlsym(RTLD_NEXT, "glBufferData"));
    if (PlainLoop::recording() && data && target == GL_ARRAY_BUFFER) {
        GLint texture = 0;
        glGetIntegerv(GL_TEXTURE_BINDING_2D, &texture);
        const char* vertices = static_cast<const char*>(data);
        PlainLoop::recording()->push_back({ static_cast<GLuint>(texture), { vertices, vertices + size } });
    }
    submit(target, size, data, usage);
}
