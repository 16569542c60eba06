#pragma once

#include "scene/FourTabs.h"
#include "ui/BuildScrollView.h"

// The field guide: all kinds of officers by quality. Of those whom the player hasn't had yet it shows no more than a shape.
class OfficerFAQNode : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerFAQNode> create(engine::Size size) { return engine::createNode<OfficerFAQNode>(size); }
    using Node::init;
    bool init(engine::Size size);
    void rarity(int quality); // 1 to 4
    void flush() { rarity(m_quality); }

    // On an officer's card
    static void showKnown(const engine::Node& card, bool isKnown);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    int m_quality = 1;
    engine::Ref<FourTabs> m_tabs;
    engine::Ref<BuildScrollView> m_list;
};
