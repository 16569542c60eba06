#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/alliancebattle/IslandChart.h"

class AllianceIsland;

// The battle over the islands: who holds them, and which ships and yards the player's alliance has for the battle
class AllianceFightScene : public SlidingScreen, public Openable {
public:
    static engine::Ref<AllianceFightScene> create() { return engine::createNode<AllianceFightScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flushBuff();
    void flushBonus();
    static void openDonateBorder(engine::Object*);
    static void openFightReportBorder(engine::Object*);
    static void showStrength(engine::Object*);
    static void showBonus(engine::Object*);

    engine::Ref<IslandChart> m_chart;
};
