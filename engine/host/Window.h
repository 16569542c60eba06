#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

namespace engine::host {

// The desktop's window with its OpenGL context, mouse and keyboard.
//
// The left button is a finger. While the right button is held too, a second finger mirrors the first
// about the place where the right button went down, for pinching. Escape is the device's back key;
// while the player types, it closes the keyboard.
class Window {
public:
    // Null, and a log line with the reason, where there is no display.
    static std::unique_ptr<Window> open(const std::string& title, Size pixels);
    ~Window();

    // Hands waiting events to the director. Returns false once the window is to be closed.
    bool pollEvents();
    // Shows what was drawn.
    void swap();
    Size getPixels() const;

private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    std::unique_ptr<State> m_state;
};

} // namespace engine::host
