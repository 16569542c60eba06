#pragma once

#include "game/shop/PropHandler.h"

// What happens when the player uses a prop. Each use makes an object of its own, which lives as long as something waits
// for it.
class UserPropHandle : public engine::Object {
public:
    virtual void use(PropHandler& handler, int count) = 0;
};

// The usual prop: asks the server to use it.
class DefaultUseHandle : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override { handler.useSend(count); }
};
