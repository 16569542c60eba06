#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Raises one of the commander's skills.
class SkillHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventLevelUp = 1025;
    static constexpr int eventGuide = 1124; // fired when a skill was raised during the tutorial

    explicit SkillHandler(int sid)
        : m_sid(sid)
    {
    }
    void levelUpSkill();
    void action(client::ActionEvent& event) override;

private:
    int m_sid = 0;
};
