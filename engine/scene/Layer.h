#pragma once

#include "engine/scene/Node.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/Touch.h"

namespace engine {

enum class TouchMode { OneAtATime, AllAtOnce };

// A node as large as the design area that can hear touches and keys while it is on stage.
class Layer : public Node, public TouchHandler, public KeyHandler {
public:
    static Ref<Layer> create();
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Hears touches from now on, one at a time; the lowest priority is asked first.
    void takeTouches(int priority = 0);
    bool isTouchEnabled() const { return m_touchEnabled; }
    virtual void setTouchEnabled(bool enabled);
    int getTouchPriority() const { return m_touchPriority; }
    void setTouchPriority(int priority);
    void setTouchMode(TouchMode mode);
    void setTouchSwallowing(bool swallows);

    bool isKeypadEnabled() const { return m_keypadEnabled; }
    void setKeypadEnabled(bool enabled);

protected:
    // Called when a touch-enabled layer enters the stage. One-at-a-time layers swallow what they claim.
    virtual void registerWithTouchDispatcher();

private:
    void registerAnew();

    bool m_touchEnabled = false;
    bool m_keypadEnabled = false;
    bool m_swallows = true;
    int m_touchPriority = 0;
    TouchMode m_touchMode = TouchMode::AllAtOnce;
};

} // namespace engine
