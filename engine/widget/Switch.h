#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Control.h"

namespace engine {

// An on-off switch. The pictures for on and off lie side by side, seen through a mask, and the thumb lies where they
// meet. The switch is turned by a tap, or by dragging the thumb.
class Switch : public Control {
public:
    static Ref<Switch> create(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb,
        const Ref<Label>& onLabel = nullptr, const Ref<Label>& offLabel = nullptr);
    using Control::init;
    bool init(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb, const Ref<Label>& onLabel,
        const Ref<Label>& offLabel);

    bool isOn() const { return m_on; }
    // Turns the switch. If this changes it, the switch sends ControlEvent::ValueChanged.
    void setOn(bool on, bool animated = false);

protected:
    void held(Touch&) override { m_dragged = m_passed = false; }
    void dragged(Touch& touch) override;
    void released(Touch& touch, bool inside) override;
    void stateChanged() override;

private:
    float seamFor(bool on) const;
    void moveSeam(float x, bool animated);

    Ref<Node> m_pictures; // holds the pictures for on and off, which meet at its origin
    Ref<Sprite> m_thumb;
    bool m_on = false;
    bool m_dragged = false;
    bool m_passed = false; // the finger moved up or down across the switch, so it doesn't mean to turn it
};

} // namespace engine
