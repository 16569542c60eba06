#pragma once

#include "engine/scene/Node.h"
#include "sample/service/Service.h"
#include "sample/spy/spySkill.h"

#include <vector>

// A spy's skill that works for the player, and the service that it brings
struct SpyBuff : engine::Object {
    SpyBuff(const engine::Ref<spySkill>& skill, const engine::Ref<Service>& service)
        : skill(skill)
        , service(service)
    {
    }
    static std::vector<engine::Ref<SpyBuff>> running();
    // Seconds until the skill ends. For a skill that is counted, how many times it still helps.
    int getLeft() const;

    engine::Ref<spySkill> skill;
    engine::Ref<Service> service;
};

// The spies' skills that work for the player, in one row that keeps itself up to date. A tap opens the list of them.
class SpyBuffStrip : public engine::Node {
public:
    static engine::Ref<SpyBuffStrip> create() { return engine::createNode<SpyBuffStrip>(); }
    bool init() override;

private:
    void flush();

    engine::Ref<engine::Node> m_root;
    std::vector<int> m_shown; // sids of the skills in the row
};
