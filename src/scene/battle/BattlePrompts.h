#pragma once

#include "engine/scene/Node.h"

#include <deque>
#include <string>

// Short notices that slide in at the edges of a battle: skills that begin to work, and a frenzy.
class BattlePrompts : public engine::Node {
public:
    static constexpr int milliseconds = 3000; // for which each skill is shown

    // Skills appear at this height. Air support tells how much it takes from the enemy, in percent.
    static engine::Ref<BattlePrompts> create(int skillHeight, int airSupport)
    {
        return engine::createNode<BattlePrompts>(skillHeight, airSupport);
    }
    using Node::init;
    bool init(int skillHeight, int airSupport);

    // One after the other. False for skills that need no notice, or that the data doesn't know.
    bool addSkillPrompt(int sid);
    void showFrenzyPrompt();
    void update(float seconds) override;

private:
    void showPropPrompt();
    void replace(const std::string& text, engine::Point from);

    int m_skillHeight = 0;
    int m_airSupport = 0;
    std::deque<int> m_skills;
    float m_left = 0; // seconds until the next one
    engine::Ref<engine::Node> m_shown;
};
