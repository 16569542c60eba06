#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

// The player himself: his rank, command and honour, and what he has learnt.
class PlayerInfoScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    static engine::Ref<PlayerInfoScene> create() { return engine::createNode<PlayerInfoScene>(); }
    // On the page of his skills
    static engine::Ref<PlayerInfoScene> createWithSkills();
    void open(engine::Object* parameter) override;
    bool init() override;

    void choicePlayer() { choose(FirstPage); }
    void choiceSkill() { choose(SecondPage); }

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
