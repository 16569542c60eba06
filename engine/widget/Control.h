#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// The events that a control sends to its handlers. Their numbers have to stay.
enum class ControlEvent : unsigned { TouchDown = 1, TouchUpInside = 32, ValueChanged = 256 };

// A node to touch that isn't an item of a menu: a slider, a switch, a button that stands alone. It takes one touch at a
// time and keeps this touch from all nodes below.
class Control : public Layer {
public:
    static constexpr int defaultTouchPriority = 0;

    // A handler gets the control and the event: slider->addHandler(ControlEvent::ValueChanged, { this,
    // &Shop::countChanged });
    using Handler = Callback<Object*, ControlEvent>;

    bool init() override;

    void addHandler(ControlEvent event, Handler handler);

    bool isEnabled() const { return m_enabled; }
    void setEnabled(bool enabled);
    void setTouchEnabled(bool enabled) override;
    bool isHeld() const { return m_touch; }

    bool ccTouchBegan(Touch& touch) override;
    void ccTouchMoved(Touch& touch) override;
    void ccTouchEnded(Touch& touch) override;
    void ccTouchCancelled(Touch& touch) override;
    void onExit() override;

protected:
    virtual bool isHit(const Touch& touch) const;
    void send(ControlEvent event);

    // Subclasses override these to follow a touch that the control has claimed. For a cancelled touch, released gets
    // inside = false.
    virtual void held(Touch&) { }
    virtual void dragged(Touch&) { }
    virtual void released(Touch&, bool /*inside*/) { }
    // Called when the control was enabled, disabled, touched or released.
    virtual void stateChanged() { }

private:
    void letGo(Touch& touch, bool inside);
    void cancelPress();

    std::vector<std::pair<ControlEvent, Handler>> m_handlers;
    Ref<Touch> m_touch;
    bool m_enabled = true;
};

} // namespace engine
