/*
 * Declares a popup that is opened with a map target, the island that stands for the monster, and a
 * buffer of further data.
 */
#pragma once

#include "sample/island/EliteMonsterIsland.h"
#include "scene/map/TargetPopup.h"

// An elite monster on the world map: its ships, and the rewards for beating it
class EliteMonsterScene : public TargetPopup {
public:
    static void open(const engine::Ref<TargetInfo>& target, const engine::Ref<EliteMonsterIsland>& island, client::IoBuffer& data);
    // The using line below keeps the base's own init overloads visible, which this declaration
    // would otherwise hide.
    bool init(const engine::Ref<TargetInfo>& target, const engine::Ref<EliteMonsterIsland>& island, client::IoBuffer* data);
    using GameScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    const char* fleetSetting() const override { return "EliteMonsterChallengeSetting"; }
    void parserEliteMonsterData(client::IoBuffer& data);
    void initShow();
    void attack();
    void colletPoint();

    // Counted, so the island stays alive as long as the popup holds it.
    engine::Ref<EliteMonsterIsland> m_island;
};
