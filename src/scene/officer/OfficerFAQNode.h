#pragma once

#include "scene/FourTabs.h"
#include "ui/BuildScrollView.h"

// The page with the field guide, which shows all kinds of officers by quality. A kind that the player has never had
// is only a dark shape.
class OfficerFAQNode : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerFAQNode> create(engine::Size size) { return engine::createNode<OfficerFAQNode>(size); }
    using Node::init;
    bool init(engine::Size size);
    void rarity(int quality); // shows the officers of this quality, 1 to 4
    void flush();

    // Shows an officer's card normally if the player knows the officer, else as a dark shape.
    static void showKnown(const engine::Node& card, bool isKnown);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    int m_quality = 1;
    engine::Ref<FourTabs> m_tabs;
    engine::Ref<BuildScrollView> m_list;
};
