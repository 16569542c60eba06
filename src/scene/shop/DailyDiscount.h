#pragma once

#include "scene/activity/ActivityPage.h"
#include "scene/shop/PropRow.h"

// A few props at a lower price, so many of each and until the day ends.
class DailyDiscount : public ActivityPage, public PropRow {
public:
    static engine::Ref<DailyDiscount> create() { return engine::createNode<DailyDiscount>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

private:
    void showProps();
};
