#pragma once

#include "game/shop/UserPropHandle.h"

// Props whose use begins on a screen of their own, which orders the rest.

// Tells something to the whole server.
class HornUseHandle : public UserPropHandle {
public:
    // Which horn a prop is; 0 for none
    static int kindOf(int sid);
    static bool isAllowed(); // to this player
    void use(PropHandler& handler, int count) override;
};

// A real prize: asks where to send it.
class ExchangeRealityPropHandler : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override;
};

// Where props are made; says so where it isn't built yet.
void openWorkshop();

// Leads to where the prop is needed.
class JumpPagePropHandler : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override;
};
