#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/scene/Node.h"

// The page of the archive that spies fill by their work. The player can exchange a full archive for spy gear.
class SpyEnergyPage : public engine::Node {
public:
    static engine::Ref<SpyEnergyPage> create(engine::Size size) { return engine::createNode<SpyEnergyPage>(size); }
    using Node::init;
    bool init(engine::Size size);
    void flush();

private:
    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_bar;
};
