#pragma once

namespace engine {

class Label;

// Texts that change while they are on the screen are painted before the next frame begins. Within the frame, the graphics
// card would first have to finish what it has drawn from the same page.
class ChangedTexts {
public:
    static void add(Label& label);
    static void paint();
};

} // namespace engine
