#pragma once

#include "scene/activity/ActivityPage.h"
#include "scene/shop/PropRow.h"

// A few props that are cheaper until the day ends. The player can buy only a limited number of each.
class DailyDiscount : public ActivityPage, public PropRow {
public:
    static engine::Ref<DailyDiscount> create() { return engine::createNode<DailyDiscount>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

private:
    void showProps();
};
