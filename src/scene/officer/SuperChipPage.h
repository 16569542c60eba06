#pragma once

#include "sample/officer/OfficerInfo.h"
#include "ui/BuildScrollView.h"

// The page with the officers who can carry super chips, and the six slots of the chosen officer
class SuperChipPage : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<SuperChipPage> create(engine::Size size) { return engine::createNode<SuperChipPage>(size); }
    using Node::init;
    bool init(engine::Size size);
    void flush();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    OfficerInfo* chosen() const;
    void choose(int officerId);
    void flushChipNode();

    int m_officer = 0; // id of the chosen officer
    engine::Ref<engine::Node> m_board;
    engine::Ref<BuildScrollView> m_list;
};
