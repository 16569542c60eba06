#pragma once

#include "engine/base/Object.h"

// Which building a screen is to show: the site, and what stands there or may be built.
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
    const bool wantsProducts; // begins with what the building makes
};
