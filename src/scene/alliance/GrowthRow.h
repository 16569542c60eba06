#pragma once

#include "scene/alliance/DonationTarget.h"

#include "engine/draw/ProgressBar.h"

// The player's alliance or one of its skills, and how far it is. The row keeps itself right. Its buttons explain it and
// open the donations for it.
class GrowthRow : public engine::Node {
public:
    static constexpr float height = 104;

    static engine::Ref<GrowthRow> create(int sid) { return engine::createNode<GrowthRow>(sid); } // 0 is the alliance
    using Node::init;
    bool init(int sid);

    // A bar for the way to the next level, in a place that is as large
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
