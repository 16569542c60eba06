#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>
#include <dlfcn.h>

#include <cstring>
#include <functional>
#include <vector>

// Takes down the vertices that a frame submits and submits them again: what a frame costs at least.
class PlainLoop {
public:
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
        for (const std::vector<char>& call : m_calls) {
            m_vertices.resize(call.size());
            std::memcpy(m_vertices.data(), call.data(), call.size());
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_vertices.size()), m_vertices.data(), GL_STREAM_DRAW);
            glDrawElements(
                GL_TRIANGLES, static_cast<GLsizei>(m_vertices.size() / sizeof(engine::Vertex) / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
        }
        glFinish();
    }
    std::size_t countCalls() const { return m_calls.size(); }

    static std::vector<std::vector<char>>*& recording()
    {
        static std::vector<std::vector<char>>* calls = nullptr;
        return calls;
    }

private:
    std::vector<std::vector<char>> m_calls;
    std::vector<char> m_vertices;
};

// Stands before the library's own.
extern "C" inline __attribute__((used)) void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage)
{
    using BufferData = void (*)(GLenum, GLsizeiptr, const void*, GLenum);
    static const auto submit = reinterpret_cast<BufferData>(dlsym(RTLD_NEXT, "glBufferData"));
    if (PlainLoop::recording() && data && target == GL_ARRAY_BUFFER)
        PlainLoop::recording()->emplace_back(static_cast<const char*>(data), static_cast<const char*>(data) + size);
    submit(target, size, data, usage);
}
