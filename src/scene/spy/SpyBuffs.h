#pragma once

#include "engine/scene/Node.h"
#include "sample/service/Service.h"
#include "sample/spy/spySkill.h"

#include <vector>

// What spies are doing for their player: a service, and the skill that brought it
struct SpyBuff : engine::Object {
    SpyBuff(const engine::Ref<spySkill>& skill, const engine::Ref<Service>& service)
        : skill(skill)
        , service(service)
    {
    }
    static std::vector<engine::Ref<SpyBuff>> running();
    // Seconds, or uses where the skill isn't one for a time
    int getLeft() const;

    engine::Ref<spySkill> skill;
    engine::Ref<Service> service;
};

// All of them in one row, up to date by itself. A tap opens the list.
class SpyBuffStrip : public engine::Node {
public:
    static engine::Ref<SpyBuffStrip> create() { return engine::createNode<SpyBuffStrip>(); }
    bool init() override;

private:
    void flush();

    engine::Ref<engine::Node> m_root;
    std::vector<int> m_shown; // skills
};
