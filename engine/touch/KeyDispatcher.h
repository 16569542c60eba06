#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine {

// Is told when the device's back key is pressed.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    virtual void keyBackClicked() { }
};

// Tells every key handler of the back key, the one added last first.
class KeyDispatcher {
public:
    void add(KeyHandler* handler);
    void remove(KeyHandler* handler);
    void back();

private:
    std::vector<Weak<KeyHandler>> m_handlers;
};

} // namespace engine
