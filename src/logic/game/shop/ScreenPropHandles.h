#pragma once

#include "game/shop/UserPropHandle.h"

// A horn, with which the player writes a message to the whole server.
class HornUseHandle : public UserPropHandle {
public:
    // The number of the horn, from 1; 0 for a prop that isn't a horn.
    static int kindOf(int sid);
    static bool isAllowed(); // whether the player's level and VIP level allow horns
    void use(PropHandler& handler, int count) override;
};

// A prop that stands for a real prize: using it asks the player for his address.
class ExchangeRealityPropHandler : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override;
};

// Opens the workshop, where props are made, or says that it isn't built yet.
void openWorkshop();

// A prop that is used on another screen, such as officers' search: using it in the bag opens that screen.
class JumpPagePropHandler : public UserPropHandle {
public:
    void use(PropHandler& handler, int count) override;
};
