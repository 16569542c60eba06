#pragma once

#include "scene/SlidingScreen.h"
#include "scene/shop/PropRow.h"

// A few props at a lower price, so many of each and until the day ends.
class DailyDiscount : public SlidingScreen, public PropRow {
public:
    static engine::Ref<DailyDiscount> create() { return engine::createNode<DailyDiscount>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    static ListItems items();
    void showTime();

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
};
