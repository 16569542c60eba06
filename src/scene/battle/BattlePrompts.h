#pragma once

#include "engine/scene/Node.h"

#include <deque>
#include <string>

// Short notices that slide in at the edges of a battle: about skills that begin to work, and about an enemy's frenzy
class BattlePrompts : public engine::Node {
public:
    static constexpr int milliseconds = 3000; // how long the notice of a skill is shown

    // Notices of skills appear at this height. The notice of the air support says by how many percent it weakens the enemy.
    static engine::Ref<BattlePrompts> create(int skillHeight, int airSupport)
    {
        return engine::createNode<BattlePrompts>(skillHeight, airSupport);
    }
    using Node::init;
    bool init(int skillHeight, int airSupport);

    // Shows the notice of a skill after those that wait already. Returns false for a skill that has no notice.
    bool addSkillPrompt(int sid);
    void showFrenzyPrompt();
    void update(float seconds) override;

private:
    void showPropPrompt();
    void replace(const std::string& text, engine::Point from);

    int m_skillHeight = 0;
    int m_airSupport = 0;
    std::deque<int> m_skills;
    float m_left = 0; // seconds until the next notice can be shown
    engine::Ref<engine::Node> m_shown;
};
