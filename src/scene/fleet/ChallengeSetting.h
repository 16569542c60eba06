#pragma once

#include "game/fleet/FightOrder.h"
#include "scene/fleet/FleetSetting.h"

// Sends a fleet to a stage that all members of the alliance fight down together, with the props that the player has
// chosen.
class ChallengeSetting : public FleetSetting {
public:
    static engine::Ref<ChallengeSetting> create(int challenge, const std::vector<int>& props, const FightOrder::Answered& answered)
    {
        return engine::createNode<ChallengeSetting>(challenge, props, answered);
    }
    bool init(int challenge, const std::vector<int>& props, const FightOrder::Answered& answered);
    using FleetSetting::init;
    void change(engine::Object* source, int code) override;

protected:
    const char* titleKey() const override { return "goFighting"; }
    void go() override;

private:
    int m_challenge = 0;
    std::vector<int> m_props;
    FightOrder::Answered m_answered;
};
