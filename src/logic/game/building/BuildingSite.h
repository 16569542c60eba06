#pragma once

#include "game/core/Openable.h"

// Tells a building screen what to show: the site, and the type of the building that stands there or may be built.
class BuildingSite : public engine::Object {
public:
    BuildingSite(int index, int type, bool wantsProducts = false)
        : index(index)
        , type(type)
        , wantsProducts(wantsProducts)
    {
    }
    const int index;
    const int type;
    const bool wantsProducts; // whether the screen begins with what the building produces
};

// Opens a building's screen by its name. Returns false if there is no such screen.
inline bool openBuilding(const char* screen, int site, int type, bool wantsProducts = false)
{
    auto which = engine::make<BuildingSite>(site, type, wantsProducts);
    return openScreen(screen, which.get());
}
