#pragma once

#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

class Label;

// An on-off switch. The on and the off picture lie side by side and show where the mask has something; the
// thumb lies over the place where they meet. A tap turns the switch, or the thumb is dragged.
class Switch : public Control {
public:
    static Ref<Switch> create(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb,
        const Ref<Label>& onLabel = nullptr, const Ref<Label>& offLabel = nullptr);
    using Control::init;
    bool init(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb, const Ref<Label>& onLabel,
        const Ref<Label>& offLabel);

    bool isOn() const { return m_on; }
    // Raises ControlEvent::ValueChanged where it changes.
    void setOn(bool on, bool animated = false);

protected:
    void held(Touch&) override { m_dragged = m_passed = false; }
    void dragged(Touch& touch) override;
    void released(Touch& touch, bool inside) override;
    void stateChanged() override;

private:
    float seamFor(bool on) const;
    void moveSeam(float x, bool animated);

    Ref<Node> m_pictures; // its origin is where on and off meet
    Ref<Sprite> m_thumb;
    bool m_on = false;
    bool m_dragged = false;
    bool m_passed = false; // by a finger on its way up or down
};

} // namespace engine
