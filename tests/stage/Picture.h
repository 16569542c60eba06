#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Image.h"

#include <string>

namespace engine::host {
class Window;
}

// Gives the director something to draw on, without a display. One window serves the whole program: it is
// never closed, since the leak checker can't tell what an unloaded driver has left behind.
engine::host::Window& openHiddenWindow(engine::Size pixels);

// The running scene as it looks now.
engine::Image currentPicture();

// Writes a PNG file, so that a person can look at it.
void savePicture(const engine::Image& image, const std::string& path);
