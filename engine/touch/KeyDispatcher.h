#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine {

// Hears the device's back and menu keys.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    virtual void keyBackClicked() { }
    virtual void keyMenuClicked() { }
};

// Tells every handler that listens, the latest first.
class KeyDispatcher {
public:
    void add(KeyHandler* handler);
    void remove(KeyHandler* handler);
    void back() { tell(&KeyHandler::keyBackClicked); }
    void menu() { tell(&KeyHandler::keyMenuClicked); }

private:
    void tell(void (KeyHandler::*key)());

    std::vector<Weak<KeyHandler>> m_handlers;
};

} // namespace engine
