#pragma once

#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// A bar with a thumb that is dragged to choose a number. The slider is as wide as its background.
//
// Setting the value, or an end of its range, sends ControlEvent::ValueChanged.
class Slider : public Control {
public:
    static Ref<Slider> create(const Ref<Sprite>& background, const Ref<Sprite>& progress, const Ref<Sprite>& thumb);
    using Control::init;
    bool init(const Ref<Sprite>& background, const Ref<Sprite>& progress, const Ref<Sprite>& thumb);

    float getValue() const { return m_value; }
    void setValue(float value);
    float getMinimumValue() const { return m_minimum; }
    void setMinimumValue(float minimum);
    float getMaximumValue() const { return m_maximum; }
    void setMaximumValue(float maximum);

    Sprite* getThumb() const { return m_thumb.get(); }

protected:
    bool isHit(const Touch& touch) const override;
    void held(Touch& touch) override;
    void dragged(Touch& touch) override;
    void stateChanged() override;

private:
    void follow(const Touch& touch);
    void showValue();

    Ref<Sprite> m_progress;
    Ref<Sprite> m_thumb;
    Rect m_progressRect; // the progress picture's rectangle when the bar is full
    float m_value = 0;
    float m_minimum = 0;
    float m_maximum = 1;
    float m_before = 0; // the value before the touch
    bool m_isPulled = false; // whether the finger moves the slider for certain, and not the list that it lies on
};

} // namespace engine
