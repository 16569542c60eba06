#pragma once

#include "game/shop/PropHandler.h"

// What using a prop does. One object a use, which lives as long as something waits for it.
class UserPropHandle : public engine::Object {
public:
    virtual void use(PropHandler& handler, int count) = 0;
};

// It is used up, and the server does the rest.
class DefaultUseHandle : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override { handler.useSend(count); }
};
