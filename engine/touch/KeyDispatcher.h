#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine {

// Hears the device's back key.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    virtual void keyBackClicked() { }
};

// Tells every handler that listens, the latest first.
class KeyDispatcher {
public:
    void add(KeyHandler* handler);
    void remove(KeyHandler* handler);
    void back();

private:
    std::vector<Weak<KeyHandler>> m_handlers;
};

} // namespace engine
