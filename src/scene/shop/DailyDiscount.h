#pragma once

#include "scene/GameScreen.h"
#include "scene/shop/PropRow.h"

#include "engine/layout/SelectorResolver.h"

// A few props at a lower price, so many of each and until the day ends.
class DailyDiscount : public GameScreen<>, public engine::SelectorResolver, public PropRow {
public:
    static engine::Ref<DailyDiscount> create() { return engine::createNode<DailyDiscount>(); }
    bool init() override;
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    static ListItems items();
    void showTime();

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    bool m_isClosing = false;
};
