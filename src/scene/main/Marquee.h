#pragma once

#include "engine/scene/Node.h"

#include <string>

// The strip through which the server's news run, one text after the other and each to its end: below the quest of the
// main screen, or in the title bar of a screen that lies over it. During a battle there is no strip, and a text that
// the battle has cut short runs anew afterwards.
class Marquee : public engine::Node {
public:
    static engine::Ref<Marquee> create() { return engine::createNode<Marquee>(); }
    bool init() override;

private:
    void look();
    void run();
    void place();
    void end();

    engine::Ref<engine::Node> m_strip; // null while no text runs
    std::string m_text;
};
