#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

namespace engine::host {

// The desktop's window with its OpenGL context, mouse and keyboard.
//
// The left mouse button acts as a finger. While the right button is held too, a second finger mirrors the first about
// the place where the right button went down, for pinching. Escape is the device's back key; while the user types, it
// closes the keyboard.
class Window {
public:
    // Null, and a line in the log with the reason, if no window can be opened.
    static std::unique_ptr<Window> open(const std::string& title, Size pixels);
    ~Window();

    // Hands the window's waiting events on to the engine. Returns false once the window is to be closed.
    bool pollEvents();
    void swap();
    Size getPixels() const;
    bool isInUse() const; // whether keys go to this window, or the mouse is over it

private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    std::unique_ptr<State> m_state;
};

} // namespace engine::host
