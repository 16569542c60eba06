#pragma once

#include "engine/scene/Node.h"

// Tells whether donations count double, and for how long. Officers can begin it here.
class DoubleDonationBar : public engine::Node {
public:
    static constexpr float height = 100;

    static engine::Ref<DoubleDonationBar> create() { return engine::createNode<DoubleDonationBar>(); }
    bool init() override;

private:
    void flushDoubleDonateView() const;
    static void openDoubleDonate();

    engine::Ref<engine::Node> m_root;
};
