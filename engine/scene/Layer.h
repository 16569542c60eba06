#pragma once

#include "engine/scene/Node.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/Touch.h"

namespace engine {

// A node as large as the design area that can receive touches and keys while it is on stage.
class Layer : public Node, public TouchHandler, public KeyHandler {
public:
    static Ref<Layer> create();
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Makes the layer receive touches. Handlers with a lower priority number are asked first.
    void takeTouches(int priority = 0);
    bool isTouchEnabled() const { return m_touchEnabled; }
    virtual void setTouchEnabled(bool enabled);
    int getTouchPriority() const { return m_touchPriority; }
    virtual void setTouchPriority(int priority);
    // Whether a touch that the layer claims is kept from later handlers, which is the default.
    void setTouchSwallowing(bool swallows);

    void setKeypadEnabled(bool enabled);

private:
    bool m_touchEnabled = false;
    bool m_keypadEnabled = false;
    bool m_swallows = true;
    int m_touchPriority = 0;
};

} // namespace engine
