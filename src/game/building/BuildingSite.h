#pragma once

#include "engine/base/Object.h"

// Which building a screen is to show: the site, and what stands there or may be built.
class BuildingSite : public engine::Object {
public:
    BuildingSite(int index, int type)
        : index(index)
        , type(type)
    {
    }
    const int index;
    const int type;
};
