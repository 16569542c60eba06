#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"

// An officer cuts in: his portrait and the name of his skill sweep over the battle for a moment.
class FightBigSkill : public engine::Layer {
public:
    static constexpr int milliseconds = 1500;
    static engine::Ref<FightBigSkill> create() { return engine::createNode<FightBigSkill>(); }

    // On the side of that team. The style is the officer's rank.
    void startAnim(int skillSid, int side, int officerStyle);
    void update(float seconds) override;

private:
    engine::Ref<engine::Node> makeBanner(int skillSid, int side, int officerStyle) const;
    void createMoveLine();

    engine::Ref<engine::Sprite> m_lines[2][2]; // an endless band above, moving left, and one below, moving right
};
