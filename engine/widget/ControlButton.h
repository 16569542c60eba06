#pragma once

#include "engine/widget/Control.h"

namespace engine {

class Label;

// A button that stands alone, with a text on a background that fits it. Its handlers listen to
// ControlEvent::TouchUpInside.
class ControlButton : public Control {
public:
    // The background is resized, so it is best a nine-slice.
    static Ref<ControlButton> create(const Ref<Label>& title, const Ref<Node>& background);
    using Control::init;
    bool init(const Ref<Label>& title, const Ref<Node>& background);

    void setTitle(const std::string& title);
    // Shows while the button is pressed. Without one the background darkens.
    void setSelectedBackground(const Ref<Node>& background);

protected:
    void stateChanged() override;

private:
    void fit();

    Ref<Label> m_title;
    Ref<Node> m_background;
    Ref<Node> m_selectedBackground;
    Size m_smallest; // that of the background picture
};

} // namespace engine
