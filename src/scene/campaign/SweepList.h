#pragma once

#include "game/campaign/CampaignHandler.h"
#include "ui/BuildScrollView.h"

#include <set>

// What sweeps have brought, as a list that grows with each order
class SweepList : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<SweepList> create(engine::Size size) { return engine::createNode<SweepList>(size); }
    bool init(engine::Size size);
    using Node::init;

    void add(const SweepResult& result); // adds the result and scrolls to it
    bool isEmpty() const { return m_rows.empty(); }
    engine::Ref<engine::Node> createInfoNode(engine::Object* row) override;

private:
    void scrollTo(std::size_t row);

    ListItems m_rows; // captions and rewards
    std::set<const engine::Object*> m_doubled; // the rewards in m_rows that a spy has doubled
    engine::Ref<BuildScrollView> m_list;
};
