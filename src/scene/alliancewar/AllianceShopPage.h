#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// Props that the alliance gives its members for the points that their donations bring.
class AllianceShopPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceShopPage> create(engine::Size size) { return engine::createNode<AllianceShopPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void show();

    engine::Ref<engine::Node> m_head;
    engine::Ref<BuildScrollView> m_list;
};
