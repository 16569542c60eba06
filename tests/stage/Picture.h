#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Image.h"

#include <string>

namespace engine::host {
class Window;
}

// Opens a window without a display for the director to draw in. A program has only one such window and never closes it,
// since the leak checker would report what the unloaded driver has left behind.
engine::host::Window& openHiddenWindow(engine::Size pixels);

engine::Image currentPicture();

// Writes a PNG file, so that a person can look at it.
void savePicture(const engine::Image& image, const std::string& path);
