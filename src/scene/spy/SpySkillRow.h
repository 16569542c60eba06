#pragma once

#include "engine/scene/Node.h"

class spyInfo;
class spySkill;

// A row for one of a spy's skills, with the buttons to use or change it
class SpySkillRow {
public:
    static engine::Ref<engine::Node> create(const spyInfo& spy, const spySkill& skill);
    // A row for the next skill that the spy doesn't have yet; null if he has all.
    static engine::Ref<engine::Node> createFree(const spyInfo& spy);
};
