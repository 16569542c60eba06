/*
 * Serves both as the page of kill rewards and as the producer of its list's rows, which change()
 * has rebuilt when the player's state changes.
 */
#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The list of rewards for sinking giant ships
class The_ship_of_war_skill_award_node : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<The_ship_of_war_skill_award_node> create(engine::Size size)
    {
        return engine::createNode<The_ship_of_war_skill_award_node>(size);
    }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    engine::Ref<BuildScrollView> m_list;
};
