#pragma once

namespace engine {

class Label;

// Collects labels whose text has changed on the screen, and paints them before the next frame begins. During a frame,
// the graphics card would first have to finish all that it has drawn from the same texture.
class ChangedTexts {
public:
    static void add(Label& label);
    static void paint();
};

} // namespace engine
