#pragma once

#include "sample/island/AttackEvent.h"
#include "ui/BuildScrollView.h"

// The page with the player's fleets away from home: where they are, how long they need and what they carry, with
// buttons to recall and hurry them.
class DispatchPage : public engine::Node, public ScrollViewContentProducer {
public:
    // `page` is the node of the screen's layout document that shows the fleets.
    static engine::Ref<DispatchPage> create(engine::Node* page);
    bool init(engine::Node* page);
    using Node::init;

    void setShown(bool shown);
    void flush();
    engine::Ref<engine::Node> createInfoNode(engine::Object* event) override;

private:
    void tick();
    void flushCell(engine::Node& cell, const AttackEvent& event);
    void back(int eventId);
    void speedUp(int eventId);

    engine::Weak<engine::Node> m_page;
    engine::Ref<BuildScrollView> m_list;
};
