#pragma once

#include "scene/reward/RewardPage.h"

// The page on which the player takes the energy that the galley serves at certain hours
class EnergyPage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<EnergyPage>(size); }
    bool init(engine::Size size) override;
    void flush() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object*) override { return nullptr; }

private:
    void gather();
    void glow();

    engine::Ref<engine::Node> m_root;
};
