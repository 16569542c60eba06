#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/scene/Node.h"

// The archive that spies fill, and what it brings once it is full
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
