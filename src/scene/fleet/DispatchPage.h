#pragma once

#include "sample/island/AttackEvent.h"
#include "ui/BuildScrollView.h"

// The player's fleets away from home: where they are, how long they need, what they carry. They can be called back and
// hurried.
class DispatchPage : public engine::Node, public ScrollViewContentProducer {
public:
    // The page of the screen's layout that it fills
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
