#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

// The player himself: his rank, command and honour, his skills, and his friends.
class PlayerInfoScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    enum Start { Commander, Skills, Social, Commended }; // `Commended` opens the recommended players on the page of friends

    static engine::Ref<PlayerInfoScene> create() { return engine::createNode<PlayerInfoScene>(); }
    // The player's experience in percent of what the next level needs; 100 at the highest level
    static float getExpShare();
    static engine::Ref<PlayerInfoScene> createWithSkills();
    // `start` is an Integer with a Start.
    void open(engine::Object* start) override;
    bool init() override;

    void choicePlayer() { choose(FirstPage); }
    void choiceSkill() { choose(SecondPage); }
    void choiceBuilding() { choose(ThirdPage); } // opens the page of friends

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<engine::Node> makeFoot(Page page) const;
    void flushRows();

    Start m_start = Commander;
    engine::Weak<engine::Node> m_head; // the row that shows the player himself
    std::vector<engine::Weak<engine::Node>> m_rows; // all other rows, of all pages
};
