#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"

// Shows an officer's great skill: his portrait and the skill's name sweep over the battle for a moment.
class FightBigSkill : public engine::Layer {
public:
    static constexpr int milliseconds = 1500;
    static engine::Ref<FightBigSkill> create() { return engine::createNode<FightBigSkill>(); }

    // Shows the skill on the side of this team. officerStyle is the officer's rank.
    void startAnim(int skillSid, int side, int officerStyle);
    void update(float seconds) override;

private:
    engine::Ref<engine::Node> makeBanner(int skillSid, int side, int officerStyle) const;
    void createMoveLine();

    // two sprites for each of two endless bands: the upper band moves left, the lower one right
    engine::Ref<engine::Sprite> m_lines[2][2];
};
