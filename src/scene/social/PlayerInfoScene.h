#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

// The player himself: his rank, command and honour, what he has learnt, and his friends.
class PlayerInfoScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    enum Start { Commander, Skills, Social, Commended }; // the last one shows new faces among the friends

    static engine::Ref<PlayerInfoScene> create() { return engine::createNode<PlayerInfoScene>(); }
    // How much of the way to his next level he has come, in percent; all of it at the last one
    static float getExpShare();
    // On the page of his skills
    static engine::Ref<PlayerInfoScene> createWithSkills();
    // Gets where it begins, as an Integer.
    void open(engine::Object* start) override;
    bool init() override;

    void choicePlayer() { choose(FirstPage); }
    void choiceSkill() { choose(SecondPage); }
    void choiceBuilding() { choose(ThirdPage); } // friends

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<engine::Node> makeFoot(Page page) const;
    void flushRows();

    Start m_start = Commander;
    engine::Weak<engine::Node> m_head; // the row of the player himself
    std::vector<engine::Weak<engine::Node>> m_rows; // the others, of all pages
};
