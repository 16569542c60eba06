#pragma once

#include "engine/base/Object.h"

// A spy's id, and the sid of the skill or training that he is to use. For an exchange of skills, `skill` is their colour.
class SpyOrder : public engine::Object {
public:
    SpyOrder(int spyId, int skill)
        : spyId(spyId)
        , skill(skill)
    {
    }
    // Lets the spy use the skill, at once or after the question that it needs.
    void ask();

    const int spyId;
    const int skill;
};
