#pragma once

#include "engine/base/Object.h"

// Which spy, and which of his skills: by its sid, or by its colour where it may become another one
class SpyOrder : public engine::Object {
public:
    SpyOrder(int spyId, int skill)
        : spyId(spyId)
        , skill(skill)
    {
    }
    // Lets him do it: at once, or after the question that it takes.
    void ask();

    const int spyId;
    const int skill;
};
