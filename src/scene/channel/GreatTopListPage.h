#pragma once

#include "scene/GameScreen.h"
#include "scene/channel/GreatDegreeTurner.h"
#include "ui/BuildScrollView.h"

// The page with the best fight at each point of a degree of the great channel. The player can watch each of these fights.
class GreatTopListPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<GreatTopListPage> create() { return engine::createNode<GreatTopListPage>(); }
    bool init() override;
    // Asks for the list of the degree on the screen if that list is empty.
    void load();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void turned();
    void flushRankTop();

    engine::Ref<GreatDegreeTurner> m_degree;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
};
