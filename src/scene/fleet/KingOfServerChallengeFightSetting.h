#pragma once

#include "game/fleet/FightOrder.h"
#include "scene/fleet/FleetSetting.h"

#include <string>

// Sends a fleet against the king of the seas, with air support if the player wants it.
class KingOfServerChallengeFightSetting : public FleetSetting {
public:
    static engine::Ref<KingOfServerChallengeFightSetting> create(const FightOrder::Answered& answered)
    {
        return engine::createNode<KingOfServerChallengeFightSetting>(answered);
    }
    bool init(const FightOrder::Answered& answered);
    using FleetSetting::init;

protected:
    const char* titleKey() const override { return "king_of_server"; }
    const char* sendKey() const override { return "challenge"; }
    void go() override;

private:
    void makeSupportPanel();
    void useAirSupport();
    void sureUseAirSupport();
    void showSupport();

    engine::Ref<engine::Node> m_panel;
    FightOrder::Answered m_answered;
    std::string m_king; // the king whose fleet the player has seen
    bool m_hasAirSupport = false;
};
