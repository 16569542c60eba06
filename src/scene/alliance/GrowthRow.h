#pragma once

#include "scene/alliance/DonationTarget.h"

#include "engine/draw/ProgressBar.h"

// Shows the level of the player's alliance or of one of its skills, and keeps up with changes. Two buttons explain what
// a level brings, and open the donations.
class GrowthRow : public engine::Node {
public:
    static constexpr float height = 104;

    // The skill's sid; 0 for the alliance itself.
    static engine::Ref<GrowthRow> create(int sid) { return engine::createNode<GrowthRow>(sid); }
    using Node::init;
    bool init(int sid);

    static engine::Ref<engine::ProgressBar> addBar(engine::Node& place);

private:
    void explain(engine::Object* sender);
    void show();
    void showDonateButton(bool isOpen);

    int m_sid = 0;
    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_bar;
    bool m_isGolden = false;
};
