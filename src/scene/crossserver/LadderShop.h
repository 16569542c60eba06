/*
 * Declares the shop page, a node of a given size that also produces the rows of its own list.
 */
#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// What the tokens of the ladder buy
class LadderShop : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<LadderShop> create(engine::Size size) { return engine::createNode<LadderShop>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    void tick();
    // Static, so that the handler of a row's button needs no pointer to the page.
    static void buyServerWarPerShopProp(int prop);

    engine::Ref<engine::Node> m_foot;
    engine::Ref<BuildScrollView> m_list;
};
