#pragma once

#include "engine/scene/Node.h"

class spyInfo;
class spySkill;

// What a spy can do, with the buttons for it
class SpySkillRow {
public:
    static engine::Ref<engine::Node> create(const spyInfo& spy, const spySkill& skill, engine::Node& screen);
    // The next thing that he can learn; null once he has all.
    static engine::Ref<engine::Node> createFree(const spyInfo& spy);
};
